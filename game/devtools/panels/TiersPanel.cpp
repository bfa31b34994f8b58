/*
 * Shows a grid of buttons with one column per gear slot, and changes the hero's equipment when one
 * is pressed. The first row empties slots, the next rows put on a model of a given tier and
 * subtier, and the last ones put on gear of a given rarity that suits the hero's level. Both kinds
 * of gear go through Wear, which rolls the attributes.
 */
#include "game/devtools/panels/TiersPanel.h"

#include <fmt/format.h>

#include <map>
#include <tuple>

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/ui/DeveloperGui.h"
#include "game/app/App.h"
#include "game/config/ItemRecords.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/ItemFactory.h"
#include "game/presentation/RarityLook.h"

namespace devtools {

namespace {

using config::GearTypeEnum;
using config::RarityEnum;
using engine::DeveloperGui;

constexpr int tiers = 5;
constexpr std::pair<GearTypeEnum, const char*> slots[] = {
    {GearTypeEnum::Helmet, "helm"}, {GearTypeEnum::BodyArmor, "body"}, {GearTypeEnum::Armguard, "armg"},
    {GearTypeEnum::Pants, "pnts"},  {GearTypeEnum::Weapon, "weap"},    {GearTypeEnum::Offhand, "hand"},
    {GearTypeEnum::Amulet, "amul"}, {GearTypeEnum::Ring, "ring"}};

using Look = std::tuple<int, config::SubTierEnum, GearTypeEnum>;
using Looks = std::map<Look, const config::EquipmentTiersRow*>;

// The first model for each combination of tier and slot that this hero can wear.
Looks LooksOf(const model::Hero& hero) {
  Looks looks;
  for (const auto& [id, row] : hero.Context().tables.equipments) {
    // The table can hold several rows for one combination. try_emplace keeps the entry that is
    // already there, so the first matching row wins. The map points into the tables and copies
    // nothing.
    if (config::Includes(row.PlayerClass, hero.playerClass) && config::Includes(row.PlayerSex, hero.sex))
      looks.try_emplace({row.Tier, row.Subtier, row.Type}, &row);
  }
  return looks;
}

void Wear(model::Hero& hero, const config::EquipmentTiersRow& gear, RarityEnum rarity) {
  const model::ItemFactory items(hero.Context().tables);
  // The attributes are drawn at random, so pressing the same button twice can give different gear.
  auto attributes = items.GetRandomAttributes(gear.Type, rarity, gear.ItemLvl, hero.Context().random);
  hero.equipment.PutOn(items.GetGear(gear, rarity, std::move(attributes)));
}

// A row of buttons, one per slot. `press` is called with the slot whose button was pressed.
template <class ColourOf, class Press>
void ShowSlots(const std::string& title, ColourOf colourOf, Press press) {
  // Pads the title to ten characters, so that the buttons of all rows start at the same column:
  // "nothing" gets three spaces.
  DeveloperGui::Text(fmt::format("{:<10}", title));
  for (const auto& [slot, caption] : slots) {
    DeveloperGui::SameLine();
    // The title is part of the label to tell apart buttons with the same caption in different
    // rows, such as helm##nothing and the helm of a tier.
    if (DeveloperGui::Button(fmt::format("{}##{}", caption, title), colourOf(slot))) press(slot);
  }
}

}  // namespace

void TiersPanel::Show() {
  model::Hero& hero = app::App::SavedGame().Hero();
  ShowSlots(
      "nothing", [](GearTypeEnum) { return engine::colours::gray; },
      [&](GearTypeEnum slot) {
        if (hero.equipment.At(slot).Held()) hero.equipment.At(slot).PlaceItem(nullptr);
      });

  const Looks looks = LooksOf(hero);
  for (int tier = 1; tier <= tiers; ++tier) {
    for (const auto& [name, subtier] : engine::Members<config::SubTierEnum>()) {
      // Gives null for a combination that this hero has no model for. The colour and the press
      // both ask it, so a red button does nothing.
      const auto row = [&](GearTypeEnum slot) -> const config::EquipmentTiersRow* {
        const auto found = looks.find({tier, subtier, slot});
        return found == looks.end() ? nullptr : found->second;
      };
      ShowSlots(
          fmt::format("{}{}", tier, engine::Lowered(name)),
          [&](GearTypeEnum slot) { return row(slot) ? engine::colours::blue * 0.6f : engine::colours::red * 0.6f; },
          [&](GearTypeEnum slot) {
            if (const auto* model = row(slot)) Wear(hero, *model, RarityEnum::Legendary);
          });
    }
  }
  for (const RarityEnum rarity : config::Rarity::GetRarities()) {
    ShowSlots(
        std::string(engine::NameOf(rarity)), [&](GearTypeEnum) { return presentation::LookOf(rarity).bottom; },
        [&](GearTypeEnum slot) {
          const model::ItemFactory items(hero.Context().tables);
          // Here the hero's level picks the model instead of a tier, and the row decides just the
          // rarity.
          Wear(hero, items.FindGear(slot, hero.Level(), {hero.playerClass, hero.sex}), rarity);
        });
  }
}

}  // namespace devtools
