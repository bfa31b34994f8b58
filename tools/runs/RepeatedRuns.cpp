#include "tools/runs/RepeatedRuns.h"

#include <fmt/format.h>
#include <malloc.h>

#include <stdexcept>

#include "engine/core/Time.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/States.h"
#include "game/config/StuffTables.h"
#include "game/creatures/navigation/NavData.h"
#include "game/flow/StartHero.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/ui/screens/results/LevelUpView.h"
#include "tests/support/FightingBot.h"
#include "tests/support/GameDriver.h"
#include "tests/support/UpgradingBot.h"

namespace runs {

namespace {

constexpr double timeout = 15 * 60;
// Factor by which memory may grow once all pools are filled and all windows were shown.
constexpr double maxGrowth = 1.02;

struct MemoryUse {
  double megabytes = 0;
  int active = 0, all = 0;  // objects
  size_t agents = 0;
};

MemoryUse MeasureMemory() {
  MemoryUse memory;
  for (const auto& scene : engine::World::Current().Scenes()) {
    for (const auto& root : scene->Roots()) {
      root->Walk([&](engine::Object& object) {
        ++memory.all;
        memory.active += object.Active();
      });
    }
  }
  memory.agents = creatures::NavData::Instance()->AgentCount();
  memory.megabytes = static_cast<double>(mallinfo2().uordblks) / 1e6;
  return memory;
}

// Counts what is in memory at the start of each run. After `baseRun`, memory use must hardly grow any more.
class MemoryCheck {
 public:
  explicit MemoryCheck(int baseRun) : baseRun(baseRun) {}

  void Check(int run) {
    const MemoryUse memory = MeasureMemory();
    report += fmt::format("\n  run {:>3}: {:.2f} MB, {} objects, {} of them active, {} agents", run, memory.megabytes,
                          memory.all, memory.active, memory.agents);
    if (run == baseRun) base = memory;
    if (run > baseRun && memory.megabytes > maxGrowth * base.megabytes)
      throw std::runtime_error("memory grows:" + report);
  }
  std::string report;

 private:
  const int baseRun;
  MemoryUse base;
};

// Ends with the result of the run.
void PlayUntilResult(GameDriver& game) {
  FightingBot bot;
  const double start = engine::Time::Now();
  while (app::App::FSM().StateName() == "GameState") {
    bot.Update();
    game.Frame();
    if (engine::Time::Now() - start > timeout) throw std::runtime_error("the run does not end");
  }
  game.Play(5);  // the result is shown
}

void PlayToTheEnd(GameDriver& game) {
  constexpr const char* getUpAgain = "DefeatedInterface/Content/Resurrect";  // once in each fight against a boss
  PlayUntilResult(game);
  if (!engine::FindShown(getUpAgain)) return;
  game.Tap(getUpAgain);
  game.WaitForState("GameState");
  PlayUntilResult(game);
}

// Goes shopping after a run, and ends in the hall.
void Shop(GameDriver& game) {
  game.Play(1);
  if (dynamic_cast<ui::LevelUpView*>(GameDriver::TopWindow())) game.Press(engine::Key::Enter);
  game.Play(1);
  if (app::App::FSM().StateName() == "BossVictoryState")
    app::App::FSM().Event(app::Event::VictoryBack);
  else
    app::App::FSM().ChangeState(app::State::Menu);
  game.Play(1);
  UpgradingBot(game).UpgradeHero();
  if (GameDriver::State() == "MenuState") return;
  app::App::FSM().Event(app::Event::Back);
  game.WaitForState("MenuState");
}

}  // namespace

std::string PlayRepeatedly(int runs) {
  GameDriver game({.offscreen = true, .seed = 1, .start = {.dungeon = 1}});
  MemoryCheck memoryCheck(5);
  for (int run = 1; run <= runs; ++run) {
    game.EnterLocation();
    app::App::Data().Hero().Inventory.Capacity = 0;  // new gear would mean new models, which take memory
    memoryCheck.Check(run);
    PlayToTheEnd(game);
    app::App::Data().Hero().SetCurrentLocation(0);
    app::App::FSM().Event(app::Event::LoadLocation);
  }
  return memoryCheck.report;
}

std::string PlayModesRepeatedly(int fights) {
  constexpr app::StartOptions kinds[] = {{.tower = 1}, {.maze = 1}, {.portal = 1}};
  GameDriver game({.offscreen = true, .seed = 1, .start = kinds[0]});
  MemoryCheck memoryCheck(10);
  for (int fight = 1; fight <= fights; ++fight) {
    game.EnterLocation();
    app::App::Data().Hero().Inventory.Capacity = 0;
    if (fight % static_cast<int>(std::size(kinds)) == 1) memoryCheck.Check(fight);  // only those in the tower
    PlayToTheEnd(game);
    const app::StartOptions& next = kinds[static_cast<size_t>(fight) % std::size(kinds)];
    app::App::Game().CustomLocation = flow::RequestedFight(app::App::Service<config::StuffTables>(), next);
    app::App::FSM().Event(app::Event::LoadLocation);
  }
  return memoryCheck.report;
}

static double PlayCampaign(int seed, config::PlayerClass playerClass, int dungeons, std::string& report) {
  GameDriver game({.offscreen = true, .seed = seed, .start = {.hero = playerClass}});  // with a new account
  double minutes = 0;
  for (int run = 1, won = 0; won < dungeons; ++run) {
    game.EnterLocation();
    const int dungeon = app::App::Game().Location()->LevelToDisplay();
    const double start = engine::Time::Now();
    PlayToTheEnd(game);
    minutes += (engine::Time::Now() - start) / 60;
    const std::string end = app::App::FSM().StateName();
    if (end == "BossVictoryState") won = dungeon;
    const int earned = app::App::Data().Hero().Soft;
    Shop(game);
    const model::Character& hero = app::App::Data().Hero();
    report += fmt::format("\n  run {:>2}: dungeon {:>2}, {:<20} {:>5.1f} min, level {:>2}, {:>5} of {:>5} gold left",
                          run, dungeon, end, minutes, hero.Level(), hero.Soft.Value(), earned);
    constexpr double stuck = 600;  // minutes
    if (minutes > stuck) throw std::runtime_error("the hero makes no progress:" + report);
  }
  return minutes;
}

std::string PlayCampaigns(int seeds, config::PlayerClass playerClass, int dungeons, double hours) {
  double minutes = 0;
  std::string report;
  for (int seed = 1; seed <= seeds; ++seed) {
    report += fmt::format("\n seed {}:", seed);
    minutes += PlayCampaign(seed, playerClass, dungeons, report) / seeds;
  }
  report = fmt::format("{}: {} dungeons take {:.0f} minutes on average{}", engine::NameOf(playerClass), dungeons,
                       minutes, report);
  if (minutes > 60 * hours) throw std::runtime_error(report);
  return report;
}

}  // namespace runs
