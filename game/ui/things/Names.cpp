#include "game/ui/things/Names.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "game/config/Locations.h"
#include "game/model/items/Gear.h"
#include "game/model/items/Stackable.h"
#include "game/presentation/texts/LKeys.h"

namespace ui {

using engine::Translate;
using presentation::LKeys::KeyOf;

std::string NameOf(const model::Item& thing) {
  if (const auto* gear = dynamic_cast<const model::Gear*>(&thing)) return Translate(gear->Tier.LocaleID);
  if (const auto* gem = dynamic_cast<const model::Gem*>(&thing)) return Translate(KeyOf(gem->GemType));
  return Translate(thing.TypeID());
}

std::string KindOf(const model::Item& thing) {
  if (const auto* gear = dynamic_cast<const model::Gear*>(&thing))
    return fmt::format("{} · {}", Translate(KeyOf(gear->Rarity())), Translate(KeyOf(gear->Slot)));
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
  return Translate("uilabel_menuview_floorformat", floor);
}

}  // namespace ui
