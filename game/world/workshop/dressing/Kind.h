#pragma once
#include "game/world/workshop/dressing/Dressing.h"

namespace world {

// The functions that build the pieces of a dressing for one level theme. Each theme has a file of its own. They use the
// mason's random generator.
struct Dressing::Kind {
  using Piece = void (*)(Mason&);
  using Litter = void (*)(Mason&, engine::Vector3 middle);

  void (*way)(Mason&, float from) = nullptr;
  Piece crossing = nullptr, end = nullptr;
  Piece patch = nullptr, drift = nullptr, store = nullptr;
  Litter litter = nullptr, besideFire = nullptr;

  static const Kind mineshaft, catacomb, sewers, iceCave, plains;
  static const Kind& Of(config::LevelClass theme);
};

}  // namespace world
