/*
 * Gives gear its text forms for file names, text keys and analytics, and duplicates a piece.
 */
#include "game/model/items/Gear.h"

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"

namespace model {

std::string Tier::Look() const {
  return fmt::format("{}{}", level, engine::Lowered(engine::NameOf(subTier)));
}

// A common helmet gives equipment_common_helmet, so renaming an enum value changes the key.
std::string Gear::TypeID() const {
  return engine::Lowered(fmt::format("equipment_{}_{}", engine::NameOf(Rarity()), engine::NameOf(slot)));
}

online::Details Gear::Details() const {
  return {{"resource_type", "gear"},
          {"id_item", id},
          {"slots", engine::NameOf(slot)},
          {"level_item", Level()},
          {"rarity", engine::NameOf(Rarity())},
          {"stats", implicit.value}};
}

// The copy has its own attributes but the same id, and it starts as not viewed, since that mark
// isn't copied.
std::shared_ptr<Gear> Gear::Copy() const {
  auto copy = std::make_shared<Gear>();
  copy->slot = slot;
  copy->id = id;
  copy->implicit = implicit;
  copy->attributes = attributes;
  copy->tier = tier;
  copy->SetLevel(Level());
  copy->SetRarity(Rarity());
  return copy;
}

}  // namespace model
