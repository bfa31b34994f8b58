/*
 * Maps items, gear slots, heroes, currencies and rewards to icon names. The overload for items
 * finds out the concrete type with dynamic_cast, and passes resources on to the private overloads,
 * which go by the type stored in the resource. Gems and frames need a second type for that. Fixed
 * names are views of string literals, so they stay valid; the overload for items returns a string,
 * because it builds the names for gear.
 */
#include "game/ui/common/Icons.h"

#include "engine/core/TypeName.h"
#include "game/config/CurrencyItems.h"
#include "game/config/RewardChestItem.h"
#include "game/foundation/Log.h"
#include "game/model/items/Gear.h"
#include "game/model/items/Stackable.h"

namespace ui {

using model::Gem;
using model::Resource;

namespace {

// Each attribute has its stone, and a gem with two attributes names both: VitalityStrength joins
// the ruby of Strength and the topaz of Vitality.
std::string_view IconOf(Gem::GemTypeEnum type) {
  switch (type) {
    case Gem::GemTypeEnum::Strength:
      return "gem-ruby";
    case Gem::GemTypeEnum::Intelligence:
      return "gem-sapphire";
    case Gem::GemTypeEnum::Dexterity:
      return "gem-emerald";
    case Gem::GemTypeEnum::Vitality:
      return "gem-topaz";
    case Gem::GemTypeEnum::VitalityStrength:
      return "gem-ruby-topaz";
    case Gem::GemTypeEnum::VitalityIntelligence:
      return "gem-sapphire-topaz";
    case Gem::GemTypeEnum::VitalityDexterity:
      return "gem-emerald-topaz";
  }
  // Without a default case, a compiler can warn about a type that has no icon here. At run time,
  // such a type gets an empty name.
  return {};
}

std::string_view IconOf(config::FrameEnum type) {
  switch (type) {
    case config::FrameEnum::Armor:
      return "frame-armor";
    case config::FrameEnum::Clothes:
      return "frame-clothes";
    case config::FrameEnum::Weapon:
      return "frame-weapon";
    case config::FrameEnum::Jewel:
      return "frame-jewel";
  }
  return {};
}

std::string_view IconOf(const Resource& resource) {
  switch (resource.resourceType) {
    case Resource::ResourceEnum::Clothes:
      return "cloth";
    case Resource::ResourceEnum::Leather:
      return "leather";
    case Resource::ResourceEnum::Wood:
      return "wood";
    case Resource::ResourceEnum::Metal:
      return "metal";
    case Resource::ResourceEnum::Soul:
      return "soul";
    case Resource::ResourceEnum::Gem:
      // The stored type has to match the class: if a resource marked as Gem isn't a model::Gem,
      // this cast throws std::bad_cast.
      return IconOf(dynamic_cast<const Gem&>(resource).gemType);
    case Resource::ResourceEnum::Frame:
      return IconOf(dynamic_cast<const model::Frame&>(resource).frameType);
  }
  return {};
}

}  // namespace

std::string IconOf(const config::ICellContent& item) {
  if (const auto* gear = dynamic_cast<const model::Gear*>(&item)) {
    return fmt::format("{}_{}", gear->tier.resourceID, gear->tier.Look());  // the naming scheme of tools/icons
  }
  if (const auto* resource = dynamic_cast<const Resource*>(&item)) return std::string(IconOf(*resource));
  if (const auto* token = dynamic_cast<const model::Token*>(&item)) {
    // Every token type other than Maze gets the icon for the tower.
    return token->tokenType == config::TokenTypesEnum::Maze ? "token-maze" : "token-tower";
  }
  if (dynamic_cast<const config::GoldItem*>(&item)) return "gold";
  if (dynamic_cast<const config::CrystalsItem*>(&item)) return "crystal";
  if (dynamic_cast<const config::RewardChestItem*>(&item)) return "chest";
  // For a polymorphic item, typeid gives the type of the object itself, so the log names the class
  // that needs a case here.
  LOG_ERROR("No icon for type {}", engine::TypeName(typeid(item)));
  return {};
}

// Only helmet, weapon and offhand depend on the wearer: a Drow gets circlet, bow and quiver, while
// other classes, Technomage included, get helmet, axe and shield.
std::string_view IconOf(config::GearTypeEnum slot, config::PlayerClass wearer) {
  const bool isDrow = wearer == config::PlayerClass::Drow;
  switch (slot) {
    case config::GearTypeEnum::Helmet:
      return isDrow ? "circlet" : "helmet";
    case config::GearTypeEnum::BodyArmor:
      return "armor";
    case config::GearTypeEnum::Armguard:
      return "gloves";
    case config::GearTypeEnum::Pants:
      return "trousers";
    case config::GearTypeEnum::Weapon:
      return isDrow ? "bow" : "axe";
    case config::GearTypeEnum::Offhand:
      return isDrow ? "quiver" : "shield";
    case config::GearTypeEnum::Amulet:
      return "amulet";
    case config::GearTypeEnum::Ring:
      return "ring";
  }
  return {};
}

std::string_view IconOf(config::PlayerClass hero) {
  switch (hero) {
    case config::PlayerClass::Drow:
      return "hero-drow";
    case config::PlayerClass::Technomage:
      return "hero-technomage";
    default:
      return "hero-dwarf";
  }
}

std::string_view IconOf(config::CurrencyEnum currency) {
  switch (currency) {
    case config::CurrencyEnum::Soft:
      return "gold";
    case config::CurrencyEnum::Hard:
      return "crystal";
    default:
      // PriceLabel relies on the empty name to hide its icon and disable the key.
      return {};
  }
}

std::string_view IconOf(config::TaskRewardType reward) {
  switch (reward) {
    case config::TaskRewardType::Crystals:
      return "crystal";
    case config::TaskRewardType::ShardsOfSouls:
      return "soul";
    default:
      // Rewards without a case of their own show gold.
      return "gold";
  }
}

}  // namespace ui
