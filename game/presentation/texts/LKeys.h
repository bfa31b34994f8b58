#pragma once
#include <string>

#include "game/config/Currency.h"
#include "game/model/items/Stackable.h"

// The terms that name a thing. Beside most there are texts with "_short" or "_description" behind the term.
namespace presentation::LKeys {

std::string KeyOf(config::AttributeEnum attribute);
std::string KeyOf(config::ParameterEnum parameter);
std::string KeyOf(config::RarityEnum rarity);
std::string KeyOf(config::GearTypeEnum slot);
std::string KeyOf(config::ShopItemMapType currency);
std::string KeyOf(model::Gem::GemTypeEnum gem);

}  // namespace presentation::LKeys
