#pragma once
#include <string>

#include "game/config/Currency.h"
#include "game/model/items/Stackable.h"

// Terms for the names of things. Most have related texts, whose terms end in "_short" or "_description".
namespace presentation::LKeys {

std::string KeyOf(config::AttributeEnum attribute);
std::string KeyOf(config::ParameterEnum parameter);
std::string KeyOf(config::RarityEnum rarity);
std::string KeyOf(config::GearTypeEnum slot);
std::string KeyOf(config::PackCurrency currency);
std::string KeyOf(model::Gem::GemTypeEnum gem);

}  // namespace presentation::LKeys
