#pragma once
#include <map>

#include "engine/core/Random.h"
#include "engine/scene/Object.h"
#include "game/config/LevelClass.h"

namespace assets {
class ResourceManager;
}

namespace world {

// The light of a run: a static one for the place and a walking one for the hero, which belong together by their number.
class EnvironmentLights {
 public:
  EnvironmentLights(assets::ResourceManager& resources, engine::Random& random)
      : resources(resources), random(random) {}
  void LoadEnvironments(config::LevelClass levelClass);

  // Called twice in turn, for the two lights of a pair: the first call draws the number.
  engine::Object& InstantiateEnvironmentLight(bool isStatic, engine::Object& target);

 private:
  using Lights = std::map<int, engine::Object*>;  // templates by number

  assets::ResourceManager& resources;
  engine::Random& random;
  Lights staticObjects, walkingObjects;
  int index = -1;
  bool indexUsed = false;
};

}  // namespace world
