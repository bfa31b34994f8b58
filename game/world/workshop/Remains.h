#pragma once
#include "engine/render/shapes/Mesh.h"
#include "game/config/LevelClass.h"

namespace world {

// What the years have left on the floor of one kind of location.
class Remains {
 public:
  explicit Remains(config::LevelClass theme) : theme(theme) {}

  engine::Mesh Patch(int variant) const;  // in the open, so flat that one walks over it

  // At the foot of a wall towards +z, no deeper than whoever walks keeps away from it.
  engine::Mesh Drift(int variant) const;  // has gathered there
  engine::Mesh Store(int variant) const;  // somebody has put it there, and often left a light burning

 private:
  config::LevelClass theme;
};

}  // namespace world
