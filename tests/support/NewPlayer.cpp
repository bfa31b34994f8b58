#include "tests/support/NewPlayer.h"

#include <fmt/format.h>

#include "engine/core/Time.h"
#include "engine/render/device/Screen.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/StuffStorage.h"
#include "game/model/account/Data.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Workshop.h"
#include "game/tutorial/Tutorial.h"
#include "game/tutorial/TutorialCanvas.h"
#include "game/ui/windows/Window.h"

using tutorial::Kind;

namespace {

void WearWhatIsBetter(model::Character& hero) {
  for (const auto& [type, slot] : hero.Equipment.Cells()) {
    const auto best = hero.Inventory.GetBestGearOfSlotType(type);
    if (best && hero.Equipment.IsBeatenBy(*best)) model::Workshop(hero).Wear(best);
  }
}

}  // namespace

const tutorial::Step& NewPlayer::Now() {
  return app::App::Service<tutorial::Tutorial>().Now();
}

const engine::Object* NewPlayer::Target() {
  const auto* lessons = app::App::Services().Find<tutorial::Tutorial>();
  if (!lessons || lessons->Now().control.empty()) return nullptr;  // spares the search through the world
  const auto canvases = engine::World::Current().All<tutorial::TutorialCanvas>();
  return canvases.empty() ? nullptr : canvases.front()->Target();
}

void NewPlayer::ChooseHero(config::PlayerClass hero) {
  game.WaitForState("CharacterSelectionState");
  game.Play(1);
  Look();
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
    if (isThere()) return;
    Act();
  }
}

void NewPlayer::PressAnything(engine::Random& taste) {
  using engine::Key;
  constexpr Key keys[] = {Key::Enter, Key::Escape, Key::Space,  Key::Tab,    Key::Left, Key::Right, Key::I,
                          Key::C,     Key::K,      Key::Digit1, Key::Digit2, Key::Q,    Key::E};
  const auto buttons = game.Buttons();
  const engine::Vector2 size = engine::Screen::Size();
  const int kind = taste.Next(4);
  if (kind == 0)
    game.Press(keys[taste.Next(static_cast<int>(std::size(keys)))]);
  else if (kind == 1 || buttons.empty())
    game.Tap(engine::Vector2{taste.Range(0, size.x), taste.Range(0, size.y)});
  else
    game.Tap(*buttons[static_cast<size_t>(taste.Next(static_cast<int>(buttons.size())))]);
  if (game.IsOver()) ComeBack();
}

void NewPlayer::ComeBack() {
  game.StartAgain();
  game.PlayUntil("session", 60, [] { return app::App::HasGame(); });
}

// No lesson tells him how to fight.
void NewPlayer::Wait() {
  for (int frame = 0; frame < 30; ++frame) {
    if (app::App::HasGame() && Now().name.ends_with("DefeatTheBoss")) fighter.Play();
    game.Frame();
  }
  Look();
}

void NewPlayer::Look() {
  if (std::exchange(step, Now().id) != Now().id) {
    since = engine::Time::RealNow();
    wasShown = false;
  }
  const bool isShown = Target() || (Now().control.empty() && !Now().text.empty());
  if (isShown && !std::exchange(wasShown, true)) OnShown();
}

void NewPlayer::ExpectProgress() {
  if (Now().kind == Kind::Waits || engine::Time::RealNow() < since + Patience) return;
  const ui::Window* top = game.TopWindow();
  throw std::runtime_error(fmt::format("{} {} doesn't end; the game is in {} {}", Now().id, Now().name, game.State(),
                                       top ? top->Owner().Name() : ""));
}

void NewPlayer::Act() {
  if (const engine::Object* target = Target()) return game.Tap(*target);
  if (Now().kind == Kind::Summary) return;
  if (game.State() == "CharacterSelectionState") game.Type("Helga");
  if (game.TopWindow()) return LeaveWindow();
  if (Now().kind != Kind::Waits || !app::App::HasGame()) return;
  if (app::App::Data().Hero().Level() < Now().level) Reach(Now().level);
}

// By its main button. Where that leads nowhere, he goes back.
void NewPlayer::LeaveWindow() {
  constexpr double soon = 5;
  const bool isStuck = engine::Time::RealNow() > since + soon && ++tries % 3 != 0;
  game.Press(isStuck ? engine::Key::Escape : engine::Key::Enter);
}

// With what he has found on his way.
void NewPlayer::Reach(int level) {
  constexpr int firstWithGear = 10;  // before, the lessons see to it
  model::Character& hero = app::App::Data().Hero();
  const auto& stuff = app::App::Service<config::StuffStorage>();
  for (const auto& [slot, worn] : hero.Equipment.Cells()) {
    if (level < firstWithGear) break;
    hero.Gain(model::ItemFactory(stuff).GetRandomGear(slot, config::RarityEnum::Unique, level, {hero.Class, hero.Sex},
                                                      hero.Context().random),
              "found");
  }
  WearWhatIsBetter(hero);
  hero.SetExperience(static_cast<int>(stuff.LevelingExperience.At(level)));
}
