#pragma once
#include "engine/assets/Assets.h"
#include "engine/ui/Popup.h"

namespace engine {

// Windows by name: "LevelUp" is the template Popups/LevelUp. Whoever asks gets the object at once and can fill it.
class Popups {
 public:
  Popups(World& world, Assets& assets);
  ~Popups();
  static Popups& Current();

  Popup& Take(std::string_view name);                        // not shown yet
  Popup& Show(std::string_view name, bool animated = true);  // over whatever is shown

  // Those in the queue are shown one at a time, each some moments after the last was closed.
  Popup& Enqueue(std::string_view name);
  void Enqueue(Popup& popup);
  void Withdraw(Popup& popup);  // destroys one that still waits
  void ShowNext();              // at once, unless one is on show

 private:
  bool IsBusy() const;  // one of them is on show
  void GoOn();

  Assets& assets;
  std::vector<Ref<Popup>> waiting;
  Ref<Popup> shown;
  double closedAt = 0;
  Connection onLayout;
};

}  // namespace engine
