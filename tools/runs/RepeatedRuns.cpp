#include "tools/runs/RepeatedRuns.h"

#include <fmt/format.h>
#include <malloc.h>

#include <stdexcept>

#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/config/Tables.h"
#include "game/creatures/navigation/NavData.h"
#include "game/flow/StartHero.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "tests/bots/GameDriver.h"
#include "tools/runs/OneRun.h"

namespace runs {

namespace {

// How much memory may grow once all pools are filled and all windows were shown: the rooms differ a little.
constexpr double maxGrowth = 0.6;  // MB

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
    if (run > baseRun && memory.megabytes > base.megabytes + maxGrowth)
      throw std::runtime_error("memory grows:" + report);
  }
  std::string report;

 private:
  const int baseRun;
  MemoryUse base;
};

}  // namespace

std::string PlayRepeatedly(int runs) {
  GameDriver game({.offscreen = true, .seed = 1, .start = {.dungeon = 1}});
  MemoryCheck memoryCheck(5);
  for (int run = 1; run <= runs; ++run) {
    game.EnterLocation();
    app::App::SavedGame().Hero().inventory.capacity = 0;  // new gear would mean new models, which take memory
    memoryCheck.Check(run);
    PlayToTheEnd(game);
    app::App::SavedGame().Hero().SetCurrentDungeon(0);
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
    app::App::SavedGame().Hero().inventory.capacity = 0;
    if (fight % static_cast<int>(std::size(kinds)) == 1) memoryCheck.Check(fight);  // only those in the tower
    PlayToTheEnd(game);
    const app::StartOptions& next = kinds[static_cast<size_t>(fight) % std::size(kinds)];
    app::App::Game().nextLocation = flow::RequestedFight(app::App::Service<config::Tables>(), next);
    app::App::FSM().Event(app::Event::LoadLocation);
  }
  return memoryCheck.report;
}

}  // namespace runs
