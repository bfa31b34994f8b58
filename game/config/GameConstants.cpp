/*
 * Maps each attribute to a fixed power multiplier and throws std::invalid_argument for a number
 * that is none of the four, such as a bad cast.
 */
#include "game/config/GameConstants.h"

#include <stdexcept>

namespace config {

float GameConstants::GetAttributePowerMultiplier(AttributeEnum type) {
  switch (type) {
    case AttributeEnum::Strength:
      return 1.375f;
    case AttributeEnum::Dexterity:
      return 0.9f;
    case AttributeEnum::Intelligence:
      return 1.2f;
    case AttributeEnum::Endurance:
      return 0.825f;
  }
  throw std::invalid_argument(fmt::format("There is no attribute {}", static_cast<int>(type)));
}

}  // namespace config
