#pragma once
#include "game/world/scenery/dressing/Dressing.h"

namespace world {

// The functions that build the pieces of a dressing for one level theme. Each theme has a file of its own. They use the
// builder's random generator.
struct Dressing::ThemePieces {
  using Piece = void (*)(PieceBuilder&);
  using Litter = void (*)(PieceBuilder&, engine::Vector3 middle);

  // Null in the plains, where only litter is ever built.
  void (*path)(PieceBuilder&, float from) = nullptr;
  Piece crossing = nullptr, end = nullptr;
  Piece patch = nullptr, wallLitter = nullptr, wallSupplies = nullptr;
  Litter litter = nullptr, besideFire = nullptr;

  static const ThemePieces mineshaft, catacomb, sewers, iceCave, plains;
  static const ThemePieces& Of(config::LevelClass theme);
};

}  // namespace world
