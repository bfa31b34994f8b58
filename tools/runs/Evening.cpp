#include "tools/runs/Evening.h"

#include <fmt/format.h>

#include "game/app/App.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "tests/support/CuriousPlayer.h"
#include "tests/support/NewPlayer.h"
#include "tools/runs/Pace.h"

namespace runs {

static void Begin(PlayedGame& game, config::PlayerClass hero, const std::string& language) {
  game.AcceptPapers(false);
  game.TakeLessons();
  game.WaitForState("CharacterSelectionState");
  app::App::Service<presentation::LocalizationModel>().ChangeLanguage(language);
  game.WaitFor("GDPRWindow/Content/Accept");
  game.Tap("GDPRWindow/Content/Accept");
  NewPlayer(game).ChooseHero(hero);
}

std::string PlayEvening(const Evening& evening) {
  const auto hero = evening.seed % 2 ? config::PlayerClass::Dwarf : config::PlayerClass::Drow;
  const bool isNew = evening.level == 1;
  PlayedGame game(
      {.offscreen = true, .seed = evening.seed, .start = {.hero = isNew ? std::nullopt : std::optional(hero)}});
  isNew ? Begin(game, hero, evening.language) : game.Reach(evening.level);

  CuriousPlayer player(game, evening.seed);
  Pace pace;
  game.OnFrame = [&] { pace.Look(); };
  std::string faults;
  const auto draw = [&](const std::string& name) {
    try {
      game.SavePicture(fmt::format("evenings/{} {} {}", evening.language, evening.seed, name));
    } catch (const std::exception& error) {
      faults += fmt::format("\n  {}", error.what());
    }
  };
  player.OnNewWindow = draw;
  player.OnLook = [&] { draw(fmt::format("{:05.0f}", player.Seconds())); };
  player.OnFault = [&](const std::string& fault) {
    const std::string time = fmt::format("{:05.0f} fault", player.Seconds());
    faults += fmt::format("\n  {}: {}", time, fault);
    draw(time);
  };
  player.Play(evening.hours);
  return player.Report() + pace.Table() + faults;
}

}  // namespace runs
