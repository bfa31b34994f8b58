/*
 * Builds the terms for the names of game values, mostly from a prefix and the member's text in
 * lower case. Where that text comes from StringFromEnum, LoadJSON must have run before.
 */
#include "game/presentation/texts/TermKeys.h"

#include "game/presentation/texts/StringFromEnum.h"

namespace presentation::LKeys {

std::string KeyOf(config::AttributeEnum attribute) {
  const bool isEndurance = attribute == config::AttributeEnum::Endurance;
  return "attributes_" + (isEndurance ? "vitality" : StringFromEnum::GetText(attribute));
}

std::string KeyOf(config::ParameterEnum parameter) {
  return "creatureparams_" + StringFromEnum::GetText(parameter);
}

std::string KeyOf(config::RarityEnum rarity) {
  return "rarity_" + StringFromEnum::GetText(rarity);
}

std::string KeyOf(config::GearTypeEnum slot) {
  return "slot_" + StringFromEnum::GetText(slot);
}

std::string KeyOf(config::PackCurrency currency) {
  return currency == config::PackCurrency::Gold ? "soft" : "hard";
}

// Doesn't go through StringFromEnum, so it doesn't depend on LoadJSON.
std::string KeyOf(model::Gem::GemTypeEnum gem) {
  return "resources_gem_" + engine::Lowered(engine::NameOf(gem));
}

}  // namespace presentation::LKeys
