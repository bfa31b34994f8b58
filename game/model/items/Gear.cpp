#include "game/model/items/Gear.h"

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "game/config/GameConstants.h"

namespace model {

std::string Tier::Look() const {
  return fmt::format("{}{}", Level, engine::Lowered(engine::NameOf(SubTier)));
}

float PowerOf(const std::vector<Attribute>& attributes) {
  float power = 0;
  for (const Attribute& attribute : attributes) {
    power += attribute.Value * config::GameConstants::GetAttributePowerMultiplier(attribute.Type);
  }
  return power;
}

std::string Gear::TypeID() const {
  return engine::Lowered(fmt::format("equipment_{}_{}", engine::NameOf(Rarity()), engine::NameOf(Slot)));
}

online::Details Gear::Details() const {
  return {{"resource_type", "gear"},
          {"id_item", ID},
          {"slots", engine::NameOf(Slot)},
          {"level_item", Level()},
          {"rarity", engine::NameOf(Rarity())},
          {"stats", Implicit.Value}};
}

std::shared_ptr<Gear> Gear::Copy() const {
  auto copy = std::make_shared<Gear>();
  copy->Slot = Slot;
  copy->ID = ID;
  copy->Implicit = Implicit;
  copy->Attributes = Attributes;
  copy->Tier = Tier;
  copy->SetLevel(Level());
  copy->SetRarity(Rarity());
  return copy;
}

}  // namespace model
