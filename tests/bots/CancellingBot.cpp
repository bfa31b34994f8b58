#include "tests/bots/CancellingBot.h"

#include <fmt/format.h>

#include "engine/core/Time.h"
#include "engine/render/device/Screen.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/ItemFactory.h"
#include "game/ui/windows/Window.h"
#include "tests/bots/Possessions.h"

using app::App;
using engine::Object;
using engine::Vector2;

namespace {

// Whether a click there does nothing but dismiss the window.
bool IsOutside(const Object& window, Vector2 point) {
  const Object* receiver = engine::Interface::Current().HitTest(point);
  if (!receiver || receiver == window.Find("Shade")) return true;
  return !receiver->IsWithin(window) && !receiver->GetInAncestors<engine::ClickHandler>();
}

std::optional<Vector2> FindPointOutside(const Object& window) {
  constexpr float step = 40;
  const Vector2 size = engine::Screen::Size();
  for (float x = step / 2; x < size.x; x += step) {
    for (float y = step / 2; y < size.y; y += step)
      if (IsOutside(window, {x, y})) return Vector2{x, y};
  }
  return {};
}

// Adds loot, as a run in the background may do at any moment.
void AddLoot(model::Hero& hero) {
  const model::ItemFactory items(hero.Context().tables);
  for (const config::RarityEnum rarity : config::Rarity::GetRarities())
    hero.Gain(items.GetRandomGear(config::GearTypeEnum::Weapon, rarity, hero.Level(), {hero.playerClass, hero.sex},
                                  hero.Context().random),
              "found");
}

}  // namespace

// Where to click to dismiss the window without answering it. Empty if the window needs an answer.
std::vector<ClickEverythingBot::Control> CancellingBot::Exits() {
  std::vector<Control> exits;
  const ui::Window& window = *GameDriver::TopWindow();
  const std::string content = window.Owner().Path() + "/Content/";
  for (const Control& control : VisibleControls()) {
    // In the control's name, a space follows its path.
    const bool isInWindow = control.name.find(content) != std::string::npos;
    const bool isExit = isInWindow && (control.name.find("/Close ") != std::string::npos ||
                                       control.name.find("/Buttons/Cancel ") != std::string::npos);
    if (isExit) exits.push_back({control.name, control.point});
  }
  const auto outside = exits.empty() ? std::nullopt : FindPointOutside(window.Owner());
  if (outside) exits.push_back({"a click beside " + CurrentScreen(), *outside});
  return exits;
}

void CancellingBot::OnOpened(const Control& control) {
  if (hasPaid) return;  // opening it again would cost the same again
  CloseInEveryWay(control);
  FindNewControls();
}

void CancellingBot::CloseInEveryWay(const Control& control) {
  const std::string opened = CurrentScreen();
  const std::vector<Control> exits = Exits();
  const auto expectClosed = [&](const std::string& exit) {
    game.Play(0.5);
    if (CurrentScreen() == opened && !exits.empty()) faults.insert(exit + " doesn't close the window");
  };
  PressKey(engine::Key::Escape);
  expectClosed("Escape at " + opened);
  for (const Control& exit : exits) {
    if (!Reopen(control, opened)) return;
    Tap(exit);
    expectClosed(exit.name);
  }
  Reopen(control, opened);
}

bool CancellingBot::Reopen(const Control& control, const std::string& opened) {
  if (CurrentScreen() == opened) return true;
  const auto controls = VisibleControls();
  const auto found = std::ranges::find(controls, control.name, &Control::name);
  if (found == controls.end()) return false;
  PressAndExpectReaction(*found);
  game.Play(0.5);
  return CurrentScreen() == opened;
}

// An answer must not affect loot that the hero has found since the question appeared.
void CancellingBot::Tap(const Control& control) {
  if (!control.isDangerous) return ClickEverythingBot::Tap(control);
  const auto possessions = [] { return PossessionsOf(App::SavedGame().Account()); };
  auto whenAsked = possessions();
  const double start = engine::Time::Now();
  game.Play(1);
  const bool isPaused = engine::Time::Now() < start + 0.5;  // some windows stop the clock of the run
  if (!isPaused) AddLoot(App::SavedGame().Hero());

  const auto beforeAnswer = possessions();
  ClickEverythingBot::Tap(control);
  auto afterAnswer = possessions();
  for (const auto& [kind, amount] : beforeAnswer)
    if (afterAnswer[kind] < amount - whenAsked[kind])
      faults.insert(fmt::format("{} also takes a {} that was found after the question appeared", control.name, kind));
}
