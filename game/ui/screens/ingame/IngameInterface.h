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

// What lies over the dungeon during a run. Its views show by themselves what lasts; of moments they are told here, also
// while nobody sees them.
class IngameInterface : public engine::Component {
 public:
  static void Describe(engine::Description<IngameInterface>& d);

  template <class T>
  T& View() const {
    return *Owner().GetBelow<T>();
  }

  void Follow(app::Game& session);

  void Activate();
  void Deactivate();
  void Refresh();                    // what depends on where the hero is
  void SetInteractable(bool value);  // the buttons; it holds until it is set anew
  bool Leave();                      // as its button does; false where it is shut, or there is no hall yet
  void ShowSettings();               // until then, over the run, which stands still
  void OnUpdate() override;

 private:
  void ShowWayOut();

  engine::Ref<engine::Group> header, corner;
  engine::Ref<engine::Button> bag, leave, settings;
  engine::Ref<engine::Label> place;
  std::vector<engine::Ref<engine::Object>> purse;  // gives way to the boss's name
  bool isInteractable = true;
};

}  // namespace ui
