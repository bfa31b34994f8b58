#pragma once
#include <memory>
#include <span>

#include "engine/core/Vector.h"

namespace engine {

// One who walks, on the ground plane.
struct Walker {
  Vector2 position, velocity;
  float radius = 0.5f;
};

// Keeps those who walk apart: gives the velocity nearest to the wanted one that leads into nobody.
class Avoidance {
 public:
  Avoidance();
  ~Avoidance();

  // `horizon`: how many seconds ahead a meeting counts.
  Vector2 Steer(const Walker& walker, Vector2 wanted, float topSpeed, float horizon, std::span<const Walker> others);

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;
};

}  // namespace engine
