/*
 * Draws a row per currency, number or material with buttons that raise it or clear it, then
 * applies the difference to the hero or the account. ShowNumber hands a changed total to a setter,
 * while ShowStock compares it with the bag and spends or gains the gap. Both get the new total
 * from ShowAmounts. Nothing is remembered between frames: each Show reads the current values
 * again, so a change appears when the row is next drawn.
 */
#include "game/devtools/panels/CraftPanel.h"

#include <fmt/format.h>

#include <cstdlib>

#include "engine/core/Enumeration.h"
#include "engine/ui/DeveloperGui.h"
#include "game/app/App.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/ItemFactory.h"

namespace devtools {

namespace {

using engine::DeveloperGui;
using Amounts = std::initializer_list<int>;
constexpr const char* reason = "developer";

// Buttons that add an amount, and one that sets the value to 0. Returns the new value.
int ShowAmounts(int value, Amounts amounts) {
  for (const int amount : amounts) {
    DeveloperGui::SameLine();
    if (DeveloperGui::Button(fmt::format("+{}", amount))) value += amount;
  }
  DeveloperGui::SameLine();
  return DeveloperGui::Button("Clear") ? 0 : value;
}

// Calls `set` with the new total only if it changed. With 120 gold, "+10" gives 130, so the setter
// for gold passes 10 on to ChangeGold.
template <class Set>
void ShowNumber(const char* name, int value, Amounts amounts, Set set) {
  const DeveloperGui::IdScope scope(name);
  int newValue = value;
  DeveloperGui::Field(name, newValue);
  newValue = ShowAmounts(std::abs(newValue), amounts);  // ignores a minus sign
  if (newValue != value) set(newValue);
}

// `kind` only says what to count; its own amount doesn't matter.
void ShowStock(model::Hero& hero, const model::Stackable& kind, std::string_view name) {
  const model::Bag& bag = kind.Type() == model::Item::TypeEnum::Resources ? hero.resources : hero.consumables;
  const int amount = bag.Peek(kind);
  // The button labels are the same in each row, so the row's name keeps them apart.
  const DeveloperGui::IdScope scope(name.data());
  DeveloperGui::Text(fmt::format("{:<22}{:>6}", name, amount));
  const int newAmount = ShowAmounts(amount, {1, 10, 100});
  // With 7 in the bag, "Clear" gives 0 and spends 7; "+10" gives 17 and gains a stack of 10.
  if (newAmount < amount) hero.Spend(kind, amount - newAmount, reason);
  if (newAmount <= amount) return;
  const auto added = kind.GetEmptyStack();
  added->SetQuantity(newAmount - amount);
  hero.Gain(*added, reason);
}

// Adds one point of experience, so that rounding never puts the hero below the level.
void SetLevel(model::Hero& hero, int level) {
  const auto& levels = hero.Context().tables.levelingExperience;
  if (level > 0 && !levels.Contains(level)) return;
  // For a threshold of 250.7 the cast gives 250, and adding one makes 251. Level 0 needs no table
  // row and means no experience at all.
  const int experience = level == 0 ? 0 : static_cast<int>(levels.At(level)) + 1;
  if (experience > hero.Experience()) return hero.SetExperience(experience);
  // Equal or lower experience takes this path, where the level event is raised by hand afterwards.
  hero.OverrideExperience(experience);
  hero.onLevelChanged.Raise();
}

}  // namespace

void CraftPanel::Show() {
  model::Account& account = app::App::SavedGame().Account();
  model::Hero& hero = account.SelectedHero();
  const model::ItemFactory items(hero.Context().tables);

  DeveloperGui::Text("Player sources");
  // These lists don't own their numbers; the arrays behind them live as long as the two variables.
  const Amounts coins = {1000, 5000, 50000}, points = {1, 3, 5};
  ShowNumber("Gold", hero.Gold(), coins, [&](int value) { hero.ChangeGold(value - hero.Gold(), reason); });
  ShowNumber("Hard", account.Crystals(), coins,
             [&](int value) { account.ChangeCrystals(value - account.Crystals(), reason); });
  ShowNumber("Points", hero.SkillPoints(), points, [&](int value) { hero.OverrideSkillPoints(value); });
  ShowNumber("Level", hero.Level(), points, [&](int value) { SetLevel(hero, value); });

  using enum model::Resource::ResourceEnum;
  DeveloperGui::Text("Resources");
  for (const auto type : {Clothes, Leather, Wood, Metal, Soul})
    ShowStock(hero, *items.GetResource(type, config::RarityEnum::Common, 0), engine::NameOf(type));
  DeveloperGui::Text("Frames");
  for (const auto& [name, type] : engine::Members<config::FrameEnum>()) ShowStock(hero, model::Frame(type), name);
  DeveloperGui::Text("Tokens");
  for (const auto& [name, type] : engine::Members<config::TokenTypesEnum>())
    ShowStock(hero, *items.GetToken(type, 0), name);
  DeveloperGui::Text("Gems");
  for (const auto& [name, type] : engine::Members<model::Gem::GemTypeEnum>())
    ShowStock(hero, *items.GetGem(type, 1), name);  // of level 1
}

}  // namespace devtools
