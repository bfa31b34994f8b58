#pragma once
#include <memory>
#include <span>

#include "engine/core/Vector.h"

namespace engine {

// A moving character on the ground plane.
struct Walker {
  Vector2 position, velocity;
  float radius = 0.5f;
};

// Local collision avoidance. Finds the velocity closest to the desired one that doesn't lead into other walkers.
class Avoidance {
 public:
  Avoidance();
  ~Avoidance();

  // `horizon` is how many seconds ahead collisions are considered.
  Vector2 Steer(const Walker& walker, Vector2 desired, float topSpeed, float horizon, std::span<const Walker> others);

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;
};

}  // namespace engine
