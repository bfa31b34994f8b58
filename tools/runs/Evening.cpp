/*
 * Lets a bot play the game for some hours and returns its report, a table of the pace, and the
 * faults. A new player goes through Begin first, while others are raised to their level. The bot's
 * callbacks then take screenshots and collect faults while it plays.
 */
#include "tools/runs/Evening.h"

#include <fmt/format.h>

#include "game/app/App.h"
#include "game/presentation/texts/Localisation.h"
#include "tests/bots/ExploringBot.h"
#include "tests/bots/TutorialBot.h"
#include "tools/runs/Pace.h"

namespace runs {

static void Begin(GameDriver& game, config::PlayerClass hero, const std::string& language) {
  game.AcceptLegalDocuments(false);
  game.EnableTutorial();
  game.WaitForState("CharacterSelectionState");
  // Comes before the window is accepted and the hero is chosen, so that these steps run in the
  // chosen language.
  app::App::Service<presentation::Localisation>().ChangeLanguage(language);
  game.WaitFor("GDPRWindow/Content/Accept");
  game.Tap("GDPRWindow/Content/Accept");
  TutorialBot(game).ChooseHero(hero);
}

std::string PlayEvening(const Evening& evening) {
  // Odd seeds play a dwarf and even ones a drow, so a row of seeds covers both.
  const auto hero = evening.seed % 2 ? config::PlayerClass::Dwarf : config::PlayerClass::Drow;
  const bool isNew = evening.level == 1;
  GameDriver game(
      {.offscreen = true, .seed = evening.seed, .start = {.hero = isNew ? std::nullopt : std::optional(hero)}});
  if (isNew)
    Begin(game, hero, evening.language);
  else
    game.LevelUpTo(evening.level);

  ExploringBot bot(game, evening.seed);
  Pace pace;
  game.onFrame = [&] { pace.Update(); };
  std::string faults;
  const auto takeScreenshot = [&](const std::string& name) {
    // A failed screenshot is only noted, so it doesn't end the evening.
    try {
      game.TakeScreenshot(fmt::format("evenings/{} {} {}", evening.language, evening.seed, name));
    } catch (const std::exception& error) {
      faults += fmt::format("\n  {}", error.what());
    }
  };
  bot.onNewWindow = takeScreenshot;
  bot.onSample = [&] { takeScreenshot(fmt::format("{:05.0f}", bot.Seconds())); };
  bot.onFault = [&](const std::string& fault) {
    // Five digits keep the files in order: 75 seconds become "00075 fault". The report and the
    // screenshot share this text, so they can be matched.
    const std::string time = fmt::format("{:05.0f} fault", bot.Seconds());
    faults += fmt::format("\n  {}: {}", time, fault);
    takeScreenshot(time);
  };
  bot.Play(evening.hours);
  return bot.Report() + pace.Table() + faults;
}

}  // namespace runs
