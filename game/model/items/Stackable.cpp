#include "game/model/items/Stackable.h"

#include "engine/core/Text.h"

namespace model {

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

}  // namespace model
