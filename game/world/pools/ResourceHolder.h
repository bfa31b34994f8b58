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

namespace world {

// What the content of a location needs from outside.
struct LocationContext {
  assets::ResourceManager& resources;
  engine::Random& gameRnd;
  bool isArena = false;
};

// Keeps the templates of a location's rooms, things or monsters, from which the pool beside it makes copies. It finds
// them by address; where one is missing, the location cannot be played.
class ResourceHolder : public engine::Component {
 public:
  void Init(const LocationContext& value) { context.emplace(value); }
  engine::Random& GameRnd() const { return context->gameRnd; }

 protected:
  using Templates = std::vector<engine::Ref<assets::PoolableBehaviour>>;

  // Takes several frames. `kind` and `description` name them in errors: "room", "the rooms of the level theme
  // \"Sewers\"".
  engine::Routine LoadTemplates(std::string address, std::string kind, std::string description);
  Templates loaded;  // by the last call

  std::optional<LocationContext> context;
};

}  // namespace world
