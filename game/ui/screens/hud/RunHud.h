#pragma once
#include <vector>

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"

namespace app {
class Game;
}

namespace ui {

// The HUD of a run. Its views keep track of lasting state themselves. One-off events are forwarded to them from here,
// even while the HUD is hidden.
class RunHud : public engine::Component {
 public:
  static void Describe(engine::Description<RunHud>& d);

  template <class T>
  T& View() const {
    return *Owner().GetInSubtree<T>();
  }

  void ListenTo(app::Game& game);

  void Show();
  void Hide();
  void Refresh();       // updates everything that depends on the hero's location
  bool Leave();         // presses the exit button; false if the hero can't leave here
  void ShowSettings();  // pauses the run; only needed until the hall is unlocked
  void OnLateUpdate() override;

 private:
  void UpdateExitButton();       // which only exists once the hall is open
  void UpdateDisabledReasons();  // of all buttons at the top

  engine::Ref<engine::Group> header, corner;  // the next three buttons are in the corner
  engine::Ref<engine::Button> bag, leave, settings;
  engine::Ref<engine::Label> place;
  std::vector<engine::Ref<engine::Object>> purse;  // hidden near a boss, to make room for its name
};

}  // namespace ui
