/*
 * Lets scripted players go through the game many times in one process. PlayAgain and
 * PlayModesAgain repeat fights and throw if memory keeps growing, while PlayRoad follows a hero
 * with shopping in between and throws if progress takes too long. In each, a location is entered,
 * played until the game state ends, and followed by the next one. The text they return has a line
 * for each run looked at, and it is also part of the exceptions about memory and progress.
 */
#include "tools/runs/Again.h"

#include <fmt/format.h>
#include <malloc.h>

#include <stdexcept>

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/config/StuffTables.h"
#include "game/creatures/navigation/NavData.h"
#include "game/flow/StartHero.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/ui/screens/results/LevelUpView.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/ScriptedPlayer.h"
#include "tests/support/ThriftyPlayer.h"

namespace runs {

namespace {

// In seconds, so 15 minutes for a single run.
constexpr double longest = 15 * 60;
constexpr double growth = 1.02;  // how much memory may grow once all pools are filled and all windows were shown

struct Stock {
  double megabytes = 0;
  int active = 0, all = 0;  // objects
  size_t agents = 0;
};

Stock Take() {
  Stock stock;
  for (const auto& scene : engine::World::Current().Scenes()) {
    for (const auto& root : scene->Roots()) {
      root->Walk([&](engine::Object& object) {
        ++stock.all;
        // Active() adds 1 or 0, so inactive objects show up only in the total.
        stock.active += object.Active();
      });
    }
  }
  stock.agents = creatures::NavData::Instance()->AgentCount();
  // The bytes in use in malloc's arenas. Memory that was freed but is still held by the allocator
  // doesn't count, so it can't look like growth.
  stock.megabytes = static_cast<double>(mallinfo2().uordblks) / 1e6;
  return stock;
}

// Counts what is in memory at the start of each run.
class Stocks {
 public:
  explicit Stocks(int settled) : settled(settled) {}

  void Look(int run) {
    const Stock stock = Take();
    // Added before the comparison, so the exception also shows the run that failed.
    told += fmt::format("\n  run {:>3}: {:.2f} MB, {} objects, {} of them active, {} agents", run, stock.megabytes,
                        stock.all, stock.active, stock.agents);
    // Earlier runs are only listed. If run 5 is the settled one and takes 200 MB, each run from 6
    // on may take up to 204 MB.
    if (run == settled) first = stock;
    if (run > settled && stock.megabytes > growth * first.megabytes) throw std::runtime_error("memory grows:" + told);
  }
  std::string told;

 private:
  const int settled;  // the run that later ones are compared with
  Stock first;
};

void PlayToTheEnd(PlayedGame& game) {
  ScriptedPlayer player;
  const double began = engine::Time::Now();
  // The game must already be in this state; otherwise the loop ends at once and nothing is played.
  while (app::App::FSM().StateName() == "GameState") {
    player.Play();
    game.Frame();
    if (engine::Time::Now() - began > longest) throw std::runtime_error("the run does not end");
  }
  game.Play(5);  // the result is shown
}

// Goes shopping after a run, and ends in the hall.
void Shop(PlayedGame& game) {
  game.Play(1);
  if (dynamic_cast<ui::LevelUpView*>(PlayedGame::TopWindow())) game.Press(engine::Key::Enter);
  game.Play(1);
  // The state after a victory is left through its own event, any other result by changing the
  // state directly.
  if (app::App::FSM().StateName() == "BossVictoryState")
    app::App::FSM().Event(app::events::VictoryBack);
  else
    app::App::FSM().ChangeState("MenuState");
  game.Play(1);
  ThriftyPlayer(game).Shop();
  if (PlayedGame::State() == "MenuState") return;
  app::App::FSM().Event(app::events::Back);
  game.WaitForState("MenuState");
}

}  // namespace

std::string PlayAgain(int runs) {
  PlayedGame game({.offscreen = true, .seed = 1, .start = {.dungeon = 1}});
  Stocks stocks(5);
  for (int run = 1; run <= runs; ++run) {
    game.EnterLocation();
    app::App::Data().Hero().Inventory.Capacity = 0;  // new gear would mean new models, which take memory
    // Taken at the same point of each run, before any fighting, so that the numbers can be
    // compared.
    stocks.Look(run);
    PlayToTheEnd(game);
    app::App::Data().Hero().SetCurrentLocation(0);
    app::App::FSM().Event(app::events::LoadLocation);
  }
  return stocks.told;
}

std::string PlayModesAgain(int fights) {
  constexpr app::StartOptions kinds[] = {{.tower = 1}, {.maze = 1}, {.portal = 1}};
  PlayedGame game({.offscreen = true, .seed = 1, .start = kinds[0]});
  // Must be a fight that is looked at, which are 1, 4, 7, 10 and so on. With 11 the stock to
  // compare with would stay at 0 MB, and fight 13 would fail.
  Stocks stocks(10);
  for (int fight = 1; fight <= fights; ++fight) {
    game.EnterLocation();
    app::App::Data().Hero().Inventory.Capacity = 0;
    if (fight % static_cast<int>(std::size(kinds)) == 1) stocks.Look(fight);  // only those in the tower
    PlayToTheEnd(game);
    // Fight 1 was started with the first kind, so fight 2 gets kinds[1], and after fight 3 the
    // remainder 0 leads back to the tower.
    const app::StartOptions& next = kinds[static_cast<size_t>(fight) % std::size(kinds)];
    // Has to be set before the event that loads the location.
    app::App::Game().CustomLocation = flow::StartFight(app::App::Service<config::StuffTables>(), next);
    app::App::FSM().Event(app::events::LoadLocation);
  }
  return stocks.told;
}

std::string PlayRoad(int seed, config::PlayerClass playerClass, int dungeons, double hours) {
  PlayedGame game({.offscreen = true, .seed = seed, .start = {.hero = playerClass}});  // with an account
  double minutes = 0;
  std::string told;
  // Holds the number of the dungeon won last, not a count of victories. A lost run leaves it
  // unchanged and is followed by another attempt.
  for (int run = 1, won = 0; won < dungeons; ++run) {
    game.EnterLocation();
    const int dungeon = app::App::Game().Location()->LevelToDisplay();
    const double began = engine::Time::Now();
    PlayToTheEnd(game);
    minutes += (engine::Time::Now() - began) / 60;
    // State and gold are read before Shop, which changes both.
    const std::string end = app::App::FSM().StateName();
    if (end == "BossVictoryState") won = dungeon;
    const int earned = app::App::Data().Hero().Soft;
    Shop(game);
    const model::Character& hero = app::App::Data().Hero();
    told += fmt::format("\n  run {:>2}: dungeon {:>2}, {:<20} {:>5.1f} min, level {:>2}, {:>5} of {:>5} gold left", run,
                        dungeon, end, minutes, hero.Level(), hero.Soft.Value(), earned);
    // The minutes add up over all runs but leave out the shopping. With 2 hours the limit is 120,
    // tested only between runs, so the last one may go beyond it.
    if (minutes > 60 * hours)
      throw std::runtime_error(fmt::format("only {} dungeons in {} hours:{}", won, hours, told));
  }
  return told;
}

}  // namespace runs
