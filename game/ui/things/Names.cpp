/*
 * Turns things into translated text by testing their concrete type with casts, from the most
 * specific to the most general. CellView joins NameOf and KindOf, so a piece of gear reads as name
 * · rarity · slot.
 */
#include "game/ui/things/Names.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/data/Localisation.h"
#include "game/config/CurrencyItems.h"
#include "game/config/Locations.h"
#include "game/config/RewardChestItem.h"
#include "game/model/items/Gear.h"
#include "game/model/items/Stackable.h"
#include "game/presentation/texts/LKeys.h"

namespace ui {

using engine::Translate;
using presentation::LKeys::KeyOf;

std::string NameOf(const config::ICellItemView& thing) {
  if (const auto* gear = dynamic_cast<const model::Gear*>(&thing)) return Translate(gear->Tier.LocaleID);
  if (const auto* gem = dynamic_cast<const model::Gem*>(&thing)) return Translate(KeyOf(gem->GemType));
  // Has to come after gear and gems: they are items too, and would get the name of their TypeID
  // instead of their tier or gem type.
  if (const auto* item = dynamic_cast<const model::Item*>(&thing)) return Translate(item->TypeID());
  if (const auto* chest = dynamic_cast<const config::RewardChestItem*>(&thing))
    return Translate("chest_" + engine::Lowered(engine::NameOf(chest->Map.Type)));
  // Whatever matched none of the casts and isn't gold gets the name of hard currency, so a new
  // kind of thing needs its own case above.
  return Translate(dynamic_cast<const config::GoldItem*>(&thing) ? "soft" : "hard");
}

std::string KindOf(const model::Item& thing) {
  if (const auto* gear = dynamic_cast<const model::Gear*>(&thing))
    return fmt::format("{} · {}", Translate(KeyOf(gear->Rarity())), Translate(KeyOf(gear->Slot)));
  // A gem is described by its level alone, without its rarity.
  if (const auto* gem = dynamic_cast<const model::Gem*>(&thing)) return LevelText(gem->Level());
  return Translate(KeyOf(thing.Rarity()));
}

std::string NameOf(const config::DungeonLocation& place) {
  return fmt::format("{} {}", Translate(place.LocaleID), place.LevelToDisplay());
}

std::string LevelText(int level) {
  return fmt::format("{} {}", Translate("uilabel_global_lvl"), level);
}

std::string FloorText(int floor) {
  // The number goes into the translation, which decides where it stands; LevelText puts it last in
  // each language.
  return Translate("uilabel_menuview_floorformat", floor);
}

}  // namespace ui
