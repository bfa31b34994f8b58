#pragma once
#include <tuple>

#include "engine/scene/Component.h"
#include "game/ui/screens/ingame/ActiveItemView.h"
#include "game/ui/screens/ingame/ActiveSkillsPanel.h"
#include "game/ui/screens/ingame/BossConditionView.h"
#include "game/ui/screens/ingame/KillingSpreeView.h"
#include "game/ui/screens/ingame/NotificationsView.h"
#include "game/ui/screens/ingame/PortalCurrencyView.h"

namespace app {
class Game;
}

namespace ui {

// What lies over the dungeon during a run. Its views are told what happens; they are shown by their screen.
class IngameInterface : public engine::Component {
 public:
  template <class T>
  T& View() {
    return std::get<T>(views);
  }

  void Follow(app::Game& session);

  void Activate();
  void Deactivate();
  void Refresh();                    // what depends on where the hero is
  void SetInteractable(bool value);  // the buttons; it holds until it is set anew

 private:
  std::tuple<ActiveItemView, ActiveSkillsPanel, BossConditionView, KillingSpreeView, NotificationsView,
             PortalCurrencyView>
      views;
};

}  // namespace ui
