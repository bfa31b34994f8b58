#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Vector.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include "game/assets/PoolableBehaviour.h"

namespace assets {
class ResourceManager;
}
namespace engine {
class Random;
}

namespace level {

// What the loading of a location's content depends on.
struct LocationContext {
  assets::ResourceManager& resources;
  engine::Random& gameRnd;
  bool isArena = false;
};

// Holds the templates of a location's rooms, items or monsters. The pool on the same object copies them.
class ResourceHolder : public engine::Component {
 public:
  void Init(const LocationContext& value) { context.emplace(value); }
  engine::Random& GameRnd() const { return context->gameRnd; }

 protected:
  using Templates = std::vector<engine::Ref<assets::PoolableBehaviour>>;

  // Loads all templates with this address, which takes several frames. Throws if there are none, or if one can't be
  // loaded. `kind` and `description` are for the error messages, such as "room asset" and "the rooms of the level theme
  // \"Sewers\"".
  engine::Routine LoadTemplates(std::string address, std::string kind, std::string description);
  Templates loaded;  // by the last call of LoadTemplates

  std::optional<LocationContext> context;
};

}  // namespace level
