#include "game/model/items/Stackable.h"

#include "engine/core/Text.h"

namespace model {

std::shared_ptr<Stackable> Stackable::CopyPropertiesTo(std::shared_ptr<Stackable> stack) const {
  stack->Max = Max;
  stack->SetRarity(Rarity());
  return stack;
}

std::shared_ptr<Stackable> Stackable::Copy() const {
  auto copy = GetEmptyStack();
  copy->SetQuantity(Quantity());
  return copy;
}

std::shared_ptr<Stackable> Resource::GetEmptyStack() const {
  return CopyPropertiesTo(std::make_shared<Resource>(ResourceType));
}
std::shared_ptr<Stackable> Gem::GetEmptyStack() const {
  auto gem = std::make_shared<Gem>(GemType, Level());
  gem->Attributes = Attributes;
  return CopyPropertiesTo(std::move(gem));
}
std::shared_ptr<Stackable> Frame::GetEmptyStack() const {
  return CopyPropertiesTo(std::make_shared<Frame>(FrameType));
}
std::shared_ptr<Stackable> Token::GetEmptyStack() const {
  return CopyPropertiesTo(std::make_shared<Token>(TokenType));
}

StackKind Resource::Kind() const {
  return {Type(), static_cast<int>(ResourceType), static_cast<int>(Rarity())};
}
StackKind Gem::Kind() const {
  return {Type(), static_cast<int>(ResourceType), Level(), static_cast<int>(GemType)};
}
StackKind Frame::Kind() const {
  return {Type(), static_cast<int>(ResourceType), static_cast<int>(Rarity()), static_cast<int>(FrameType)};
}
StackKind Token::Kind() const {
  return {Type(), static_cast<int>(TokenType)};
}

std::string Resource::TypeID() const {
  return engine::Lowered(fmt::format("resources_{}_{}", engine::NameOf(Rarity()), engine::NameOf(ResourceType)));
}

std::string Gem::TypeID() const {
  return engine::Lowered(fmt::format("resources_gem_{}_{}", Level(), engine::NameOf(GemType)));
}

std::string Frame::TypeID() const {
  return Resource::TypeID() + "_" + engine::Lowered(engine::NameOf(FrameType));
}

std::string Token::TypeID() const {
  return "consumables_token_" + engine::Lowered(engine::NameOf(TokenType));
}

online::Details Resource::Details() const {
  return {{"resource_type", ResourceType == ResourceEnum::Soul ? "soul" : "resource"},
          {"rarity", engine::NameOf(Rarity())},
          {"resource_class", engine::NameOf(ResourceType)}};
}

online::Details Gem::Details() const {
  return {{"resource_type", "gem"}, {"gem_type", engine::NameOf(GemType)}, {"gem_level", Level()}};
}

online::Details Token::Details() const {
  return {{"resource_type", "token"}, {"token_type", engine::NameOf(TokenType)}};
}

}  // namespace model
