// The cost of sending analytics reports.
#include "bench/Limits.h"
#include "engine/core/Time.h"
#include "engine/data/Files.h"
#include "game/app/App.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "tests/bots/ExploringBot.h"

int main() {
  const TempFolder folder;
  const engine::Files files(folder.path);
  files.Replace("services.xml", R"(<services><Reports address="http://localhost:1/"/></services>)");
  GameDriver game({.offscreen = true, .seed = 1, .data = folder.path});

  // Report an event every now and then, as in normal play. In a tight loop, each would only take a quarter of the time.
  constexpr int linesPerEvent = 2;
  double time = 0;
  int measuredLines = 0;
  game.onFrame = [&] {
    auto* savedGame = app::App::Services().Find<model::SavedGame>();
    if (!savedGame || !savedGame->Account().IsHeroSelected() || engine::Time::Frame() % 200 != 0) return;
    const online::Analytics& analytics = savedGame->Context().analytics;
    time += TimeOf([&] { analytics.ReportEvent("boss_lost", {{"boss_id", "king"}, {"boss_type", "Special"}}); });
    measuredLines += linesPerEvent;
  };
  constexpr double hours = 1;
  ExploringBot(game).Play(hours);
  const auto lines = std::ranges::count(files.Read("eventsbuffer.log"), '\n');
  const auto linesOfTheGame = static_cast<double>(lines - measuredLines);

  Limits limits;
  limits.AtMost("reports for an hour of play, main thread", time / measuredLines * linesOfTheGame, 10, "ms");
  return limits.ExitCode();
}
