#include "game/flow/EndOfFight.h"

#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/flow/LoadingWatch.h"
#include "game/flow/Modes.h"
#include "game/foundation/StateMachine.h"

namespace flow {

using app::App;
namespace events = app::events;

namespace {

void BookResult(const config::DungeonLocation& location, app::FightEnd end) {
  ApplyFightResult(location, end);  // before the event, because the next state shows the rewards
  if (end == app::FightEnd::Won) App::FSM().Event(events::BossDefeated);
}

// The fight isn't lost yet: the player may resurrect the hero.
void HandleHeroDeath() {
  const bool isBossFight = App::Game().Player()->IsInBossRoom();
  App::FSM().Event(isBossFight ? events::DefeatedByBoss : events::PlayerDeath);
}

// The opponents can't be loaded, so the fight would never end.
void HandleMissingOpponents(const std::string& error) {
  const ModeRow& mode = RowOf(*App::Game().Location());
  // A game that was started directly in this fight has nowhere else to go.
  const bool canCancel = mode.cancelFight != nullptr && !App::StartOptions().StartsInFight();
  if (canCancel)
    mode.cancelFight();
  else
    App::Service<LoadingWatch>().HandleError(error);
}

}  // namespace

void ListenToFights(app::Game& game) {
  game.Listen(game.Fight.OnEnded, BookResult);
  game.Listen(game.Fight.OnHeroDied, HandleHeroDeath);
  game.Listen(game.OnFightFailed, HandleMissingOpponents);
}

const char* AfterVictory() {
  return RowOf(*App::Game().Location()).afterVictory;
}
const char* AfterDefeat() {
  return RowOf(*App::Game().Location()).afterDefeat;
}
const char* AfterDeath() {
  return RowOf(*App::Game().Location()).afterDeath;
}

}  // namespace flow
