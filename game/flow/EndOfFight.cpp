#include "game/flow/EndOfFight.h"

#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/flow/ErrorHandler.h"
#include "game/flow/Modes.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;
using app::Event;

namespace {

// A lost fight needs no event: the player has already seen the result when the hero died.
void HandleEnd(app::FightEnd end) {
  ApplyFightResult(*App::Game().Location(), end);  // before the event, because the result shows the rewards
  if (end == app::FightEnd::Won) App::FSM().Event(Event::BossDefeated);
}

void HandleHeroDeath() {
  const app::Game& game = App::Game();
  const bool isInDungeon = game.Location()->mode == config::Mode::Dungeons;
  const bool isOnWayToBoss = isInDungeon && !app::Session<creatures::HeroBody>().IsInBossRoom();
  if (!isOnWayToBoss) return App::FSM().Event(Event::DefeatedByBoss);

  const bool areForExperience = App::Service<app::Gates>().Applies(app::LessonRule::ScrollsForExperience);
  if (!areForExperience) App::SavedGame().Hero().SetScrolls(0);
  App::SavedGame().SaveInUpdate();  // or players could get the scrolls back by ending the program quickly
  App::FSM().Event(Event::PlayerDeath);
  // On other screens, this event has no effect. Players who begin another fight there don't see the dead hero either.
  if (!game.isRunVisible) app::Session<ui::GuiManager>().Notify("uilabel_deathview_away", "info");
}

// In the arena, the hero gets the token back and chooses another opponent.
void HandleMissingOpponents(const std::string& error) {
  auto& arena = app::Session<arena::Arena>();
  if (!arena.IsFighting()) return App::Service<ErrorHandler>().Handle(error);
  arena.End(online::noResult);
  App::FSM().Event(Event::ShowArena);
}

}  // namespace

void ListenToFights(app::Game& game) {
  game.Listen(game.fight.onEnded, HandleEnd);
  game.Listen(game.fight.onHeroDied, HandleHeroDeath);
  game.Listen(game.onFightFailed, HandleMissingOpponents);
}

}  // namespace flow
