/*
 * Defines how stacks are copied, compared and named. Each class makes an empty stack of its own
 * type, and the base class adds the limit, the rarity and, for a full copy, the quantity. Kind
 * decides what may share a stack, while TypeID and Details describe it to the outside as text.
 */
#include "game/model/items/Stackable.h"

#include "engine/core/Text.h"

namespace model {

std::shared_ptr<Stackable> Stackable::CopyPropertiesTo(std::shared_ptr<Stackable> stack) const {
  // The constructors don't take these two, so a copy would lose them. The quantity stays 0 until
  // the caller sets it.
  stack->max = max;
  stack->SetRarity(Rarity());
  return stack;
}

std::shared_ptr<Stackable> Stackable::Copy() const {
  auto copy = GetEmptyStack();
  copy->SetQuantity(Quantity());
  return copy;
}

std::shared_ptr<Stackable> Resource::GetEmptyStack() const {
  return CopyPropertiesTo(std::make_shared<Resource>(resourceType));
}
std::shared_ptr<Stackable> Gem::GetEmptyStack() const {
  auto gem = std::make_shared<Gem>(gemType, Level());
  // The constructor leaves the attributes empty, so they are copied as well.
  gem->attributes = attributes;
  return CopyPropertiesTo(std::move(gem));
}
std::shared_ptr<Stackable> Frame::GetEmptyStack() const {
  return CopyPropertiesTo(std::make_shared<Frame>(frameType));
}
std::shared_ptr<Stackable> Token::GetEmptyStack() const {
  return CopyPropertiesTo(std::make_shared<Token>(tokenType));
}

StackKind Resource::Kind() const {
  return {Type(), static_cast<int>(resourceType), static_cast<int>(Rarity())};
}
StackKind Gem::Kind() const {
  // The level takes the place of the rarity, so gems of the same type and level stack whatever
  // their rarity.
  return {Type(), static_cast<int>(resourceType), Level(), static_cast<int>(gemType)};
}
StackKind Frame::Kind() const {
  return {Type(), static_cast<int>(resourceType), static_cast<int>(Rarity()), static_cast<int>(frameType)};
}
StackKind Token::Kind() const {
  return {Type(), static_cast<int>(tokenType)};
}

std::string Resource::TypeID() const {
  // Metal of Common rarity, for example, becomes "resources_common_metal".
  return engine::Lowered(fmt::format("resources_{}_{}", engine::NameOf(Rarity()), engine::NameOf(resourceType)));
}

std::string Gem::TypeID() const {
  return engine::Lowered(fmt::format("resources_gem_{}_{}", Level(), engine::NameOf(gemType)));
}

std::string Frame::TypeID() const {
  // The base part already ends in "frame", so the type of frame follows it.
  return Resource::TypeID() + "_" + engine::Lowered(engine::NameOf(frameType));
}

std::string Token::TypeID() const {
  return "consumables_token_" + engine::Lowered(engine::NameOf(tokenType));
}

online::Details Resource::Details() const {
  return {{"resource_type", resourceType == ResourceEnum::Soul ? "soul" : "resource"},
          {"rarity", engine::NameOf(Rarity())},
          {"resource_class", engine::NameOf(resourceType)}};
}

online::Details Gem::Details() const {
  return {{"resource_type", "gem"}, {"gem_type", engine::NameOf(gemType)}, {"gem_level", Level()}};
}

online::Details Token::Details() const {
  return {{"resource_type", "token"}, {"token_type", engine::NameOf(tokenType)}};
}

}  // namespace model
