#pragma once
#include <vector>

#include "engine/core/Enumeration.h"

namespace config {

// Special marks rarities outside the normal four. The only one is Gold, which is used to display currency.
// Saves contain these numbers, so don't change the order.
enum class RarityEnum { Common, Rare, Unique, Legendary, Special = 0x40000000, Gold };

struct Rarity {
  static RarityEnum Increase(RarityEnum source, bool includeSpecial = false);  // the highest rarity stays as it is
  static bool CanIncrease(RarityEnum source, bool includeSpecial = false);
  static RarityEnum Decrease(RarityEnum source);  // Common stays as it is
  static bool CanDecrease(RarityEnum source);
  static std::vector<RarityEnum> GetRarities(bool includeSpecial = false);  // ascending
};

}  // namespace config

template <>
struct engine::MemberTable<config::RarityEnum> {
  using enum config::RarityEnum;
  static constexpr Member<config::RarityEnum> members[] = {{"Common", Common},   {"Rare", Rare},
                                                           {"Unique", Unique},   {"Legendary", Legendary},
                                                           {"Special", Special}, {"Gold", Gold}};
};
