/*
 * Plays through the tutorial by pressing whatever it points at, and fails if a step takes too long
 * or leaves nothing to press. LearnUntil is the main loop: it waits half a second, looks at the
 * screen, gives the test its turn and then acts. Look keeps the record of the current step that
 * the timeout and the callbacks depend on. Stray and its helpers press other things at random, to
 * see whether the tutorial recovers.
 */
#include "tests/support/NewPlayer.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/render/device/Screen.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/config/StuffTables.h"
#include "game/model/account/Data.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Workshop.h"
#include "game/tutorial/Tutorial.h"
#include "game/tutorial/TutorialCanvas.h"
#include "game/ui/windows/Window.h"

using engine::Key;
using tutorial::Kind;

namespace {

void WearWhatIsBetter(model::Character& hero) {
  for (const auto& [type, slot] : hero.Equipment.Cells()) {
    const auto best = hero.Inventory.GetBestGearOfSlotType(type);
    if (best && hero.Equipment.IsBeatenBy(*best)) model::Workshop(hero).Wear(best);
  }
}

bool LeadsElsewhere(const engine::Object& button) {
  constexpr std::string_view places[] = {"Header/",          "Corner", "Footer/", "MenuView/",
                                         "PlayerInterface/", "Tabs/",  "Row/Go"};
  const std::string path = button.Path();
  // Matches anywhere in the path, so a button counts if any of its parents has such a name.
  return std::ranges::any_of(places, [&path](auto place) { return path.find(place) != std::string::npos; });
}

}  // namespace

const tutorial::Step& NewPlayer::Now() {
  return app::App::Service<tutorial::Tutorial>().Now();
}

const engine::Object* NewPlayer::Target() {
  const auto* lessons = app::App::Services().Find<tutorial::Tutorial>();
  if (!lessons || lessons->Now().control.empty()) return nullptr;  // saves searching the whole world
  const auto canvases = engine::World::Current().All<tutorial::TutorialCanvas>();
  return canvases.empty() ? nullptr : canvases.front()->Target();
}

void NewPlayer::ChooseHero(config::PlayerClass hero) {
  game.WaitForState("CharacterSelectionState");
  game.Play(1);
  Look();
  // The dwarf needs no key press, and any other class is taken to be one step to the right.
  if (hero != config::PlayerClass::Dwarf) game.Press(engine::Key::Right);
  game.Press(engine::Key::Enter);
  game.Play(1);
  game.Type("Helga");
  game.Tap("InputFieldWindow/Content/Buttons/Continue");
}

void NewPlayer::LearnUntil(std::string_view name) {
  const auto isThere = [name] { return Now().name == name; };
  while (true) {
    Wait();
    if (game.IsOver()) ComeBack();
    ExpectProgress();
    if (!isThere()) OnTurn();
    // Asked again because OnTurn may itself have moved the tutorial on. The step that was waited
    // for is left untouched.
    if (isThere()) return;
    Act();
  }
}

void NewPlayer::Stray(engine::Random& taste) {
  // Straying is limited to moments when the tutorial points at something or waits for a level.
  if (!Target() && Now().kind != Kind::Waits) return;
  switch (taste.Next(3)) {
    case 0:
      return TakeHisTime(taste);
    case 1:
      for (int press = 0; press < 20; ++press) PressAnything(taste);
      return;
    case 2:
      for (int way = 0; way < 4; ++way) TakeAnotherWay(taste);
  }
}

// Waits for a random time. Meanwhile the hero may reach a level, or the game may be paused until the next day.
void NewPlayer::TakeHisTime(engine::Random& taste) {
  constexpr int longest = 100;  // looks, half a second apart
  for (int looks = taste.Next(longest); looks > 0; --looks) Wait();
  if (!app::App::HasGame()) return;
  // One time in six the hero gains a level, and one time in six a day passes. Otherwise only the
  // waiting counts.
  const int event = taste.Next(6);
  if (event == 0) Reach(app::App::Data().Hero().Level() + 1);
  if (event != 1) return;
  engine::Application::Pause(true);
  // The calendar moves while the game is paused, so the game finds the new day when it resumes.
  engine::Time::MoveCalendar(engine::TotalSeconds(std::chrono::days(1)));
  engine::Application::Pause(false);
}

void NewPlayer::PressAnything(engine::Random& taste) {
  constexpr Key keys[] = {Key::Enter, Key::Escape, Key::Space,  Key::Tab,    Key::Left, Key::Right, Key::I,
                          Key::C,     Key::K,      Key::Digit1, Key::Digit2, Key::Q,    Key::E};
  const auto buttons = game.Buttons();
  const engine::Vector2 size = engine::Screen::Size();
  // Half of the presses go to a real button, a quarter to a key and a quarter to a random point.
  // Without buttons, their share goes to random points too.
  const int kind = taste.Next(4);
  if (kind == 0)
    game.Press(keys[taste.Next(static_cast<int>(std::size(keys)))]);
  else if (kind == 1 || buttons.empty())
    game.Tap(engine::Vector2{taste.Range(0, size.x), taste.Range(0, size.y)});
  else
    game.Tap(*buttons[static_cast<size_t>(taste.Next(static_cast<int>(buttons.size())))]);
  if (game.IsOver()) ComeBack();
}

// Goes to another screen by the header, a key, the settings or a quest's link, wherever the tutorial points.
void NewPlayer::TakeAnotherWay(engine::Random& taste) {
  constexpr Key keys[] = {Key::H, Key::C, Key::I, Key::K, Key::Escape};
  auto ways = game.Buttons();
  std::erase_if(ways, [](const engine::Object* button) { return !LeadsElsewhere(*button); });
  const auto way = static_cast<size_t>(taste.Next(static_cast<int>(std::size(keys) + ways.size())));
  // Numbers below 5 choose a key and the rest a button: with 3 buttons, 6 means the second one.
  // The keys ensure that there is always a choice.
  way < std::size(keys) ? game.Press(keys[way]) : game.Tap(*ways[way - std::size(keys)]);
  game.Play(taste.Range(0, 1));
}

void NewPlayer::ComeBack() {
  game.StartAgain();
  // Callers go on to read the hero's data, which needs a session.
  game.PlayUntil("session", 60, [] { return app::App::HasGame(); });
}

// The tutorial doesn't teach fighting, so the scripted player takes over for the boss.
void NewPlayer::Wait() {
  for (int frame = 0; frame < 30; ++frame) {
    // Checked in every frame, because the step can change and the session can end between two
    // looks.
    if (app::App::HasGame() && Now().name.ends_with("DefeatTheBoss")) fighter.Play();
    game.Frame();
  }
  Look();
}

void NewPlayer::Look() {
  // A new step restarts the timeout and lets OnShown run again. The count of dark looks carries
  // on, so a dead end that spans several steps is still found.
  if (std::exchange(step, Now().id) != Now().id) {
    since = engine::Time::RealNow();
    wasShown = false;
  }
  darkLooks = CanGoOn() ? 0 : darkLooks + 1;
  constexpr int patience = 16;  // 8 seconds: results take 3 to appear, summaries disappear after 5
  if (darkLooks > patience) Fail("leaves the player with nothing to press");
  const bool isShown = Target() || (Now().control.empty() && !Now().text.empty());
  // The exchange runs only if something is shown, so a step that shows its text late still gets
  // its one call.
  if (isShown && !std::exchange(wasShown, true)) OnShown();
}

// Loading ends on its own, and a run continues on its own unless the tutorial has darkened the screen.
bool NewPlayer::CanGoOn() const {
  const std::string state = game.State();
  if (!app::App::HasGame() || state.find("Loading") != std::string::npos) return true;
  const bool isDark = app::App::Service<app::Gates>().IsOpen(app::Gate::IsScreenDark);
  return (state == "GameState" && !isDark) || Target() || !game.Buttons().empty();
}

void NewPlayer::ExpectProgress() const {
  if (Now().kind != Kind::Waits && engine::Time::RealNow() > since + Patience) Fail("doesn't end");
}

void NewPlayer::Fail(std::string_view fault) const {
  const ui::Window* top = game.TopWindow();
  throw std::runtime_error(fmt::format("Step {} {} {}. Game state: {} {}", Now().id, Now().name, fault, game.State(),
                                       top ? top->Owner().Name() : ""));
}

void NewPlayer::Act() {
  if (const engine::Object* target = Target()) return game.Tap(*target);
  // Summaries disappear on their own.
  if (Now().kind == Kind::Summary) return;
  if (game.State() == "CharacterSelectionState") game.Type("Helga");
  if (game.TopWindow()) return LeaveWindow();
  if (Now().kind != Kind::Waits || !app::App::HasGame()) return;
  // The step waits for a level, so the hero gets it at once instead of playing for it.
  if (app::App::Data().Hero().Level() < Now().level) Reach(Now().level);
}

// Presses the main button, or the back key if that leads nowhere.
void NewPlayer::LeaveWindow() {
  constexpr double soon = 5;
  // Attempts are counted only after 5 seconds in a step. From then on, two of three use Escape and
  // the third uses Enter again, in case the window needs an answer after all.
  const bool isStuck = engine::Time::RealNow() > since + soon && ++tries % 3 != 0;
  game.Press(isStuck ? Key::Escape : Key::Enter);
  const bool isAsked = game.TopWindow() && game.TopWindow()->Owner().Name() == "MessageWindowView";
  if (isStuck && isAsked) game.Press(Key::Escape);  // declines to quit the game
}

// Includes the gear that the hero would have found by then.
void NewPlayer::Reach(int level) {
  constexpr int firstWithGear = 10;  // before that, the tutorial provides gear
  model::Character& hero = app::App::Data().Hero();
  const auto& stuff = app::App::Service<config::StuffTables>();
  for (const auto& [slot, worn] : hero.Equipment.Cells()) {
    // Lower levels gain no gear here, but the hero still puts on the best of what the inventory
    // holds.
    if (level < firstWithGear) break;
    hero.Gain(model::ItemFactory(stuff).GetRandomGear(slot, config::RarityEnum::Unique, level, {hero.Class, hero.Sex},
                                                      hero.Context().random),
              "found");
  }
  WearWhatIsBetter(hero);
  hero.SetExperience(static_cast<int>(stuff.LevelingExperience.At(level)));
}
