#pragma once
#include <map>

#include "engine/core/Random.h"
#include "engine/scene/Object.h"
#include "game/config/Theme.h"

namespace assets {
class Templates;
}

namespace run {

enum class EnvironmentLight { Static, Walking };

// The lights of a run: a static one for the location and a walking one for the hero. The two lights of a pair have the
// same number; number 0 replaces a missing walking light.
class EnvironmentLights {
 public:
  EnvironmentLights(assets::Templates& templates, engine::Random& random) : templates(templates), random(random) {}
  void LoadEnvironments(config::Theme theme);

  // Call it once for each light of a pair. The first call picks a pair at random, the second uses the same one.
  engine::Object& InstantiateEnvironmentLight(EnvironmentLight light, engine::Object& target);

 private:
  using Lights = std::map<int, engine::Object*>;  // templates by number

  assets::Templates& templates;
  engine::Random& random;
  Lights staticObjects, walkingObjects;
  int pair = 0;  // number of the current pair
  bool isPairComplete = true;
};

}  // namespace run
