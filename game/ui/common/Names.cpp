/*
 * Builds translated names for display, mostly by testing the concrete type of an item. A discarded
 * item takes the name of the piece inside. CellView joins NameOf and KindOf into one line for
 * items of the inventory.
 */
#include "game/ui/common/Names.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/data/Localisation.h"
#include "game/config/CurrencyItems.h"
#include "game/config/Locations.h"
#include "game/config/RewardChestItem.h"
#include "game/model/items/Gear.h"
#include "game/model/items/Stackable.h"
#include "game/model/loot/LootPiece.h"
#include "game/presentation/texts/TermKeys.h"

namespace ui {

using engine::Translate;
using presentation::LKeys::KeyOf;

std::string NameOf(const config::ICellContent& item) {
  if (const auto* discarded = dynamic_cast<const model::DiscardedItem*>(&item)) return NameOf(*discarded->item);
  // Gear and gems are tested before model::Item, because they can match that test too, and would
  // then be named by their TypeID.
  if (const auto* gear = dynamic_cast<const model::Gear*>(&item)) return Translate(gear->tier.localeID);
  if (const auto* gem = dynamic_cast<const model::Gem*>(&item)) return Translate(KeyOf(gem->gemType));
  if (const auto* inventoryItem = dynamic_cast<const model::Item*>(&item)) return Translate(inventoryItem->TypeID());
  if (const auto* chest = dynamic_cast<const config::RewardChestItem*>(&item))
    return Translate("chest_" + engine::Lowered(engine::NameOf(chest->row.Type)));
  // Whatever gets this far and isn't gold is named as hard currency.
  return Translate(dynamic_cast<const config::GoldItem*>(&item) ? "soft" : "hard");
}

// The result for gear has two parts, so CellView shows its name, rarity and slot in a row.
std::string KindOf(const model::Item& item) {
  if (const auto* gear = dynamic_cast<const model::Gear*>(&item))
    return fmt::format("{} · {}", Translate(KeyOf(gear->Rarity())), Translate(KeyOf(gear->slot)));
  if (const auto* gem = dynamic_cast<const model::Gem*>(&item)) return LevelText(gem->Level());
  return Translate(KeyOf(item.Rarity()));
}

std::string NameOf(const config::Location& location) {
  return fmt::format("{} {}", Translate(location.localeID), location.LevelToDisplay());
}

std::string LevelText(int level) {
  return fmt::format("{} {}", Translate("uilabel_global_lvl"), level);
}

std::string FloorText(int floor) {
  // The translation decides where the number goes, unlike in LevelText, where it follows the word.
  return Translate("uilabel_menuview_floorformat", floor);
}

}  // namespace ui
