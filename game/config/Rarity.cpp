/*
 * Moves a rarity one step along Common, Rare, Unique, Legendary, Gold by explicit cases, because
 * Gold's number doesn't directly follow Legendary's. The Can methods take the same step and
 * compare the result with the source, so the ends of the scale are defined only in Increase and
 * Decrease.
 */
#include "game/config/Rarity.h"

#include <fmt/format.h>

namespace config {

static std::logic_error Unknown(RarityEnum rarity) {
  return std::logic_error(fmt::format("There is no rarity {}", static_cast<int>(rarity)));
}

RarityEnum Rarity::Increase(RarityEnum source, bool includeSpecial) {
  switch (source) {
    case RarityEnum::Common:
      return RarityEnum::Rare;
    case RarityEnum::Rare:
      return RarityEnum::Unique;
    case RarityEnum::Unique:
      return RarityEnum::Legendary;
    case RarityEnum::Legendary:
      // Without includeSpecial, Legendary returns itself, which makes CanIncrease false.
      return includeSpecial ? RarityEnum::Gold : RarityEnum::Legendary;
    case RarityEnum::Gold:
      return RarityEnum::Gold;
    // Special itself ends up here, like a number outside the enumeration, so CanIncrease throws
    // for it too.
    default:
      throw Unknown(source);
  }
}

bool Rarity::CanIncrease(RarityEnum source, bool includeSpecial) {
  return Increase(source, includeSpecial) != source;
}

RarityEnum Rarity::Decrease(RarityEnum source) {
  switch (source) {
    case RarityEnum::Common:
      return RarityEnum::Common;
    case RarityEnum::Rare:
      return RarityEnum::Common;
    case RarityEnum::Unique:
      return RarityEnum::Rare;
    case RarityEnum::Legendary:
      return RarityEnum::Unique;
    case RarityEnum::Gold:
      return RarityEnum::Legendary;
    default:
      throw Unknown(source);
  }
}

bool Rarity::CanDecrease(RarityEnum source) {
  return Decrease(source) != source;
}

std::vector<RarityEnum> Rarity::GetRarities(bool includeSpecial) {
  std::vector rarities{RarityEnum::Common, RarityEnum::Rare, RarityEnum::Unique, RarityEnum::Legendary};
  if (includeSpecial) rarities.push_back(RarityEnum::Gold);
  return rarities;
}

}  // namespace config
