/*
 * Passes a kill on to the killing spree display and, for a boss or a cleared tower floor, to the
 * state machine of the app.
 */
#include "game/creatures/KillReward.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/OfflineState.h"
#include "game/app/StateMachine.h"
#include "game/config/Locations.h"
#include "game/creatures/BaseMonster.h"
#include "game/creatures/Player.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/ingame/IngameInterface.h"

namespace creatures {

void RewardKill(BaseMonster& monster) {
  app::Game& game = monster.Game();
  // Returns before everything else, so such a boss doesn't clear a tower floor either.
  if (monster.IsBoss && !game.Player()->IsAlive()) return;
  if (ui::GuiManager* gui = game.Gui()) gui->Ingame().View<ui::KillingSpreeView>().AddKill();

  if (monster.IsBoss) app::App::FSM().Event(app::OfflineState::ON_BOSS_DEFEATED);
  const bool isTower = dynamic_cast<const config::TowerLocation*>(game.Location()) != nullptr;
  // Checked at every kill in a tower, but only true once the room has no available monsters left.
  if (isTower && !monster.CurrentRoom()->HasAvailableMonsters())
    app::App::FSM().Event(app::OfflineState::ON_TOWER_FLOOR_CLEARED);
}

}  // namespace creatures
