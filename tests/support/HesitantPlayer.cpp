/*
 * Closes each newly opened window by Escape and by every exit it offers, reopening it in between,
 * and reports exits that don't work as faults. Before a dangerous answer it waits, lets the hero
 * find gear, and then checks that the answer left this gear alone. Windows are recognised by their
 * place and reopened through the plate that first led to them.
 */
#include "tests/support/HesitantPlayer.h"

#include <fmt/format.h>

#include "engine/core/Time.h"
#include "engine/render/device/Screen.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/items/ItemFactory.h"
#include "game/ui/windows/Screen.h"
#include "tests/support/Things.h"

using app::App;
using engine::Object;
using engine::Vector2;

namespace {

// Whether a click there does nothing but dismiss the window.
bool IsBeside(const Object& window, Vector2 point) {
  // The topmost object gets the click. The shade is tested first, because it counts as beside even
  // if it lies within the window.
  const auto under = engine::Interface::Current().Under(point);
  const Object* taker = under.empty() ? nullptr : under.front().Get();
  if (!taker || taker == window.Find("Shade")) return true;
  return !taker->IsWithin(window) && !taker->GetAbove<engine::ClickHandler>();
}

std::optional<Vector2> FindBeside(const Object& window) {
  constexpr float step = 40;
  const Vector2 size = engine::Screen::Size();
  // Tries the centres of 40-unit squares, column by column: 20, 60, 100 and so on.
  for (float x = step / 2; x < size.x; x += step) {
    for (float y = step / 2; y < size.y; y += step)
      if (IsBeside(window, {x, y})) return Vector2{x, y};
  }
  return {};
}

// Adds loot, as a run in the background may do at any moment.
void FindGear(model::Character& hero) {
  const model::ItemFactory items(hero.Context().stuff);
  for (const config::RarityEnum rarity : config::Rarity::GetRarities(false))
    hero.Gain(items.GetRandomGear(config::GearTypeEnum::Weapon, rarity, hero.Level(), {hero.Class, hero.Sex},
                                  hero.Context().random),
              "found");
}

}  // namespace

// Where to click to dismiss a window without answering it. Windows that need an answer have no such place.
std::vector<ThoroughPlayer::Plate> HesitantPlayer::Exits() {
  std::vector<Plate> exits;
  const ui::Window& window = *PlayedGame::TopWindow();
  const std::string content = window.Owner().Path() + "/Content/";
  for (const Plate& plate : Plates()) {
    // The space after the name ends the path, so a longer name that merely starts with "Close"
    // doesn't match.
    const bool isExit = plate.name.find(content + "Close ") != std::string::npos ||
                        plate.name.find(content + "Buttons/Cancel ") != std::string::npos;
    if (isExit) exits.push_back({plate.name, plate.point});
  }
  const bool fillsAll = dynamic_cast<const ui::Screen*>(&window);
  const auto beside = exits.empty() || fillsAll ? std::nullopt : FindBeside(window.Owner());
  if (beside) exits.push_back({"a click beside " + Place(), *beside});
  return exits;
}

void HesitantPlayer::OnOpened(const Plate& plate) {
  TurnAway(plate);
  Look();
}

void HesitantPlayer::TurnAway(const Plate& plate) {
  const std::string opened = Place();
  const std::vector<Plate> exits = Exits();
  const auto expectToLeave = [&](const std::string& exit) {
    game.Play(0.5);
    // A window without exits may ignore Escape, since it needs an answer.
    if (Place() == opened && !exits.empty()) Faults.insert(exit + " doesn't close the window");
  };
  PressKey(engine::Key::Escape);
  expectToLeave("Escape at " + opened);
  for (const Plate& exit : exits) {
    if (!OpenAgain(plate, opened)) return;
    Tap(exit);
    expectToLeave(exit.name);
  }
  // Leaves the window open again, as the caller found it.
  OpenAgain(plate, opened);
}

bool HesitantPlayer::OpenAgain(const Plate& plate, const std::string& opened) {
  if (Place() == opened) return true;
  const auto plates = Plates();
  // Searches the current plates by name, because the old plate may have moved or gone since.
  const auto way = std::ranges::find(plates, plate.name, &Plate::name);
  if (way == plates.end()) return false;
  Ask(*way);
  game.Play(0.5);
  return Place() == opened;
}

// An answer must not affect loot that the hero has found since the question appeared.
void HesitantPlayer::Tap(const Plate& plate) {
  if (!plate.isDangerous) return ThoroughPlayer::Tap(plate);
  const auto things = [] { return ThingsOf(App::Data().Player()); };
  auto asked = things();
  const double then = engine::Time::Now();
  game.Play(1);
  // If game time stood still during that second, the game is paused and no loot could appear.
  const bool goesOn = engine::Time::Now() > then + 0.5;
  if (goesOn) FindGear(App::Data().Hero());

  const auto read = things();
  ThoroughPlayer::Tap(plate);
  auto kept = things();
  for (const auto& [kind, amount] : read)
    if (kept[kind] < amount - asked[kind])
      Faults.insert(fmt::format("{} also takes a {} found since", plate.name, kind));
}
