#include "tests/bots/TutorialBot.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/render/device/Screen.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/config/Tables.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/BetterGear.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Workshop.h"
#include "game/tutorial/StepIds.h"
#include "game/tutorial/Tutorial.h"
#include "game/tutorial/TutorialCanvas.h"
#include "game/ui/windows/Window.h"

using engine::Key;

namespace {

void GiveGear(model::Hero& hero, int level) {
  const model::ItemFactory items(hero.Context().tables);
  for (const auto& [type, slot] : hero.equipment.Cells())
    hero.Gain(items.GetRandomGear(type, config::RarityEnum::Unique, level, {hero.playerClass, hero.sex},
                                  hero.Context().random),
              "found");
}

void EquipBetterGear(model::Hero& hero) {
  for (const auto& [type, slot] : hero.equipment.Cells()) {
    if (const auto best = model::BetterGear(hero.inventory, hero.equipment).Find(type))
      model::Workshop(hero).Wear(best);
  }
}

bool OpensAnotherScreen(const engine::Object& button) {
  constexpr std::string_view paths[] = {"Header/",      "Corner", "Footer/", "HallScreen/",
                                        "ScreenFrame/", "Tabs/",  "Row/Go"};
  const std::string path = button.Path();
  return std::ranges::any_of(paths, [&path](auto part) { return path.find(part) != std::string::npos; });
}

}  // namespace

const tutorial::Step& TutorialBot::CurrentStep() {
  return app::App::Service<tutorial::Tutorial>().CurrentStep();
}

const engine::Object* TutorialBot::Target() {
  const auto* running = app::App::Services().Find<tutorial::Tutorial>();
  if (!running || running->CurrentStep().control.path.empty()) return nullptr;  // saves searching the whole world
  const auto canvases = engine::World::Current().All<tutorial::TutorialCanvas>();
  return canvases.empty() ? nullptr : canvases.front()->Target();
}

void TutorialBot::ChooseHero(config::PlayerClass hero) {
  game.WaitForState("CharacterSelectionState");
  game.Play(1);
  CheckStep();
  if (hero != config::PlayerClass::Dwarf) game.Press(Key::Right);
  game.Press(Key::Enter);
  game.Play(1);
  game.Type("Helga");
  game.Tap("HeroNameWindow/Content/Buttons/Continue");
}

void TutorialBot::PlayUntilStep(std::string_view name) {
  const auto isThere = [name] { return CurrentStep().id.name == name; };
  while (true) {
    Wait();
    if (game.HasQuit()) RestartGame();
    CheckTimeout();
    if (!isThere()) beforeAction();  // this may lead to the step
    if (isThere()) return;
    Act();
  }
}

void TutorialBot::DoSomethingElse(engine::Random& random) {
  // The other steps are fights and reports.
  if (!Target() && !CurrentStep().IsWaiting()) return;
  switch (random.Next(3)) {
    case 0:
      return WaitRandomTime(random);
    case 1:
      for (int i = 0; i < 20; ++i) PressAnything(random);
      return;
    case 2:
      for (int i = 0; i < 4; ++i) GoToAnotherScreen(random);
  }
}

// Waits for a random time. Then the hero may gain a level, or the game may be paused until the next day.
void TutorialBot::WaitRandomTime(engine::Random& random) {
  constexpr int maxWaits = 100;  // of half a second each
  for (int waits = random.Next(maxWaits); waits > 0; --waits) Wait();
  if (!app::App::HasGame()) return;
  const int event = random.Next(6);
  if (event == 0) LevelUpTo(app::App::SavedGame().Hero().Level() + 1);
  if (event == 1) {
    engine::Application::Pause(true);
    engine::Time::ShiftUnixTime(engine::TotalSeconds(std::chrono::days(1)));
    engine::Application::Pause(false);
  }
}

void TutorialBot::PressAnything(engine::Random& random) {
  constexpr Key keys[] = {Key::Enter, Key::Escape, Key::Space,  Key::Tab,    Key::Left, Key::Right, Key::I,
                          Key::C,     Key::K,      Key::Digit1, Key::Digit2, Key::Q,    Key::E};
  const auto buttons = game.Buttons();
  const engine::Vector2 size = engine::Screen::Size();
  const int kind = random.Next(4);
  if (kind == 0)
    game.Press(keys[random.Next(static_cast<int>(std::size(keys)))]);
  else if (kind == 1 || buttons.empty())
    game.Tap(engine::Vector2{random.Range(0, size.x), random.Range(0, size.y)});
  else
    game.Tap(*buttons[static_cast<size_t>(random.Next(static_cast<int>(buttons.size())))]);
  if (game.HasQuit()) RestartGame();
}

// Goes to another screen by the header, a key, the settings or a quest's link, whatever the tutorial points at.
void TutorialBot::GoToAnotherScreen(engine::Random& random) {
  constexpr Key keys[] = {Key::H, Key::C, Key::I, Key::K, Key::Escape};
  auto buttons = game.Buttons();
  std::erase_if(buttons, [](const engine::Object* button) { return !OpensAnotherScreen(*button); });
  const auto choice = static_cast<size_t>(random.Next(static_cast<int>(std::size(keys) + buttons.size())));
  if (choice < std::size(keys))
    game.Press(keys[choice]);
  else
    game.Tap(*buttons[choice - std::size(keys)]);
  game.Play(random.Range(0, 1));
}

void TutorialBot::RestartGame() {
  game.Restart();
  game.PlayUntil("session", 60, [] { return app::App::HasGame(); });
}

// The tutorial doesn't teach fighting, so the fighting bot takes over for the boss.
void TutorialBot::Wait() {
  for (int frame = 0; frame < 30; ++frame) {
    if (app::App::HasGame() && CurrentStep().id.name.ends_with("DefeatTheBoss")) fighter.Update();
    game.Frame();
  }
  CheckStep();
}

void TutorialBot::CheckStep() {
  if (step != CurrentStep().id.number) {
    step = CurrentStep().id.number;
    stepStart = engine::Time::RealNow();
    wasShown = false;
  }
  stuckChecks = CanContinue() ? 0 : stuckChecks + 1;
  constexpr int timeout = 16;  // 8 seconds: results take 3 to appear, summaries disappear after 5
  if (stuckChecks > timeout) Fail("leaves the player with nothing to press");
  const bool isShown = Target() || (CurrentStep().control.path.empty() && !CurrentStep().text.empty());
  if (!isShown || wasShown) return;
  wasShown = true;
  onStepShown();
}

// Loading ends on its own, and a run continues on its own unless the tutorial has darkened the screen.
bool TutorialBot::CanContinue() const {
  const std::string state = game.State();
  if (!app::App::HasGame() || state.find("Loading") != std::string::npos) return true;
  const bool isDark = app::App::Service<app::Gates>().Applies(app::LessonRule::ScreenIsDark);
  return (state == "GameState" && !isDark) || Target() || !game.Buttons().empty();
}

void TutorialBot::CheckTimeout() const {
  if (!CurrentStep().IsWaiting() && engine::Time::RealNow() > stepStart + stepTimeout) Fail("doesn't end");
}

void TutorialBot::Fail(std::string_view fault) const {
  const ui::Window* top = game.TopWindow();
  throw std::runtime_error(fmt::format("Step {} {} {}. Game state: {} {}", CurrentStep().id.number,
                                       CurrentStep().id.name, fault, game.State(), top ? top->Owner().Name() : ""));
}

void TutorialBot::Act() {
  game.Frame();  // a screen that has just changed moves the control before the light around it follows
  if (Target() && CurrentStep().isDark && usesKeys) return PressShownKey();
  if (const engine::Object* target = Target()) return game.Tap(*target);
  if (game.State() == "CharacterSelectionState") game.Type("Helga");
  if (game.TopWindow()) return LeaveWindow();
  if (!CurrentStep().IsWaiting() || !app::App::HasGame()) return;
  if (app::App::SavedGame().Hero().Level() < CurrentStep().untilLevel) LevelUpTo(CurrentStep().untilLevel);
}

// The hand at the control shows which key presses it.
void TutorialBot::PressShownKey() const {
  const engine::Object* letter = engine::FindShown("Finger/Key/Key");
  if (!letter) Fail("can't be done with keys");
  game.Press(engine::Parse<Key>(letter->Need<engine::Label>().Text()));
}

// Presses the main button. If that leads nowhere, two of three tries use the back key.
void TutorialBot::LeaveWindow() {
  constexpr double soon = 5;
  const bool isStuck = engine::Time::RealNow() > stepStart + soon;
  if (isStuck) ++tries;
  const bool goesBack = isStuck && tries % 3 != 0;
  game.Press(goesBack ? Key::Escape : Key::Enter);
  const bool isAsked = game.TopWindow() && game.TopWindow()->Owner().Name() == "MessageWindow";
  if (goesBack && isAsked) game.Press(Key::Escape);  // declines to quit the game
}

// Includes the gear that the hero would have found by then.
void TutorialBot::LevelUpTo(int level) {
  constexpr int firstWithGear = 10;  // before that, the tutorial provides gear
  model::Hero& hero = app::App::SavedGame().Hero();
  const auto& tables = app::App::Service<config::Tables>();
  if (level >= firstWithGear) GiveGear(hero, level);
  EquipBetterGear(hero);
  hero.SetExperience(static_cast<int>(tables.levelingExperience.At(level)));
}
