#pragma once
#include "game/world/scenery/dressing/Dressing.h"

namespace world {

// The functions that build the pieces of a dressing for one theme. Each theme has a file of its own, which defines its
// ThemePieces. The random generator of the builder makes the variants differ.
//
// Where rivers take the place of walls, there is neither a path nor anything along walls: these are null. The plains
// only have litter.
struct Dressing::ThemePieces {
  // The path from door to door, such as the rails of a mine.
  void (*path)(PieceBuilder&, float from) = nullptr;  // starts `from` units north of the centre and leads north
  void (*crossing)(PieceBuilder&) = nullptr;          // where the path turns or branches
  void (*end)(PieceBuilder&) = nullptr;               // where a path from the north ends

  // What is found beside the path.
  void (*patch)(PieceBuilder&) = nullptr;         // in the open, such as a puddle
  void (*wallLitter)(PieceBuilder&) = nullptr;    // small things at the foot of a wall in the north
  void (*wallSupplies)(PieceBuilder&) = nullptr;  // things that somebody put there, often with a light

  // The litter on top of walls. Without walls, it is on the ground. `middle` is the middle of the surface.
  void (*topLitter)(PieceBuilder&, engine::Vector3 middle) = nullptr;
  void (*topLitterBesideFire)(PieceBuilder&, engine::Vector3 middle) = nullptr;  // nothing large

  static const ThemePieces mineshaft, catacomb, sewers, iceCave, plains, emberDelve, ossuary, sunkenMarket,
      oldMineshaft;
  static const ThemePieces& Of(config::Theme theme);
};

}  // namespace world
