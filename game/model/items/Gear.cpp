#include "game/model/items/Gear.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "game/config/StuffMock.h"

namespace model {

float ValueOf(const std::vector<Attribute>& attributes, config::AttributeEnum type) {
  const auto first = std::ranges::find(attributes, type, &Attribute::Type);
  return first == attributes.end() ? 0 : first->Value;
}

float PowerOf(const std::vector<Attribute>& attributes) {
  float power = 0;
  for (const Attribute& attribute : attributes) {
    power += attribute.Value * config::StuffMock::GetAttributePowerMultiplier(attribute.Type);
  }
  return power;
}

std::string Gear::TypeID() const {
  return engine::Lowered(fmt::format("equipment_{}_{}", engine::NameOf(Rarity()), engine::NameOf(Slot)));
}

}  // namespace model
