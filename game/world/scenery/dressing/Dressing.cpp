/*
 * Turns the pieces of a theme into meshes. The theme selects a palette and a table of functions.
 * For each mesh, a new builder is made from the palette and the variant, a function from the table
 * fills it with solids, and these are joined with a shading for flat or standing pieces. Litter is
 * the exception: it goes into a builder that the caller owns, and the caller makes the mesh.
 */
#include "game/world/scenery/dressing/Dressing.h"

#include "engine/render/shapes/ModelSource.h"
#include "game/world/scenery/dressing/ThemePieces.h"

namespace world {

using engine::Mesh;

namespace {

constexpr engine::Shading flat{.variation = 0.03f, .atFeet = 1, .atHeight = 1},
    standing{.variation = 0.03f, .atFeet = 0.8f, .atHeight = 1.05f, .height = 1};

// Calls `piece` without a check, so it must not be null.
Mesh BuildPiece(void (*piece)(PieceBuilder&), const StonePalette& colours, int variant,
                const engine::Shading& shading) {
  PieceBuilder builder(colours, variant);
  piece(builder);
  return engine::MeshOf(builder.solids, shading);
}

}  // namespace

const Dressing::ThemePieces& Dressing::ThemePieces::Of(config::Theme theme) {
  using enum config::Theme;
  // Built once, on the first call. It holds addresses, which are valid even if the pieces
  // themselves haven't been initialised yet.
  static const std::map<config::Theme, const ThemePieces*> piecesByTheme = {{Mineshaft, &mineshaft},
                                                                            {Catacomb, &catacomb},
                                                                            {Sewers, &sewers},
                                                                            {IceCave, &iceCave},
                                                                            {Plains, &plains},
                                                                            {EmberDelve, &emberDelve},
                                                                            {Ossuary, &ossuary},
                                                                            {SunkenMarket, &sunkenMarket},
                                                                            {OldMineshaft, &oldMineshaft}};
  const auto found = piecesByTheme.find(theme);
  // A theme without an entry ends here, so no Dressing can be constructed for it.
  if (found == piecesByTheme.end())
    throw std::invalid_argument(fmt::format("There is no dressing for {}", engine::NameOf(theme)));
  return *found->second;
}

Dressing::Dressing(config::Theme theme) : colours(PaletteOf(theme)), pieces(ThemePieces::Of(theme)) {}

Mesh Dressing::Path(float from, int variant) const {
  // BuildPiece doesn't fit here, because a path also needs to know where it begins.
  PieceBuilder builder(colours, variant);
  pieces.path(builder, from);
  return engine::MeshOf(builder.solids, flat);
}

Mesh Dressing::Crossing(int variant) const {
  return BuildPiece(pieces.crossing, colours, variant, flat);
}

Mesh Dressing::End(int variant) const {
  return BuildPiece(pieces.end, colours, variant, flat);
}

bool Dressing::HasPatches() const {
  return pieces.patch != nullptr;
}

// Only for themes where HasPatches() is true, since a theme may leave this function out.
Mesh Dressing::Patch(int variant) const {
  return BuildPiece(pieces.patch, colours, variant, flat);
}

Mesh Dressing::WallLitter(int variant) const {
  return BuildPiece(pieces.wallLitter, colours, variant, standing);
}

Mesh Dressing::WallSupplies(int variant) const {
  return BuildPiece(pieces.wallSupplies, colours, variant, standing);
}

// Beside a fire, a theme can use other litter. In catacombs, it is bones or rubble there, without
// graves or slabs.
void Dressing::AddLitter(PieceBuilder& builder, engine::Vector3 middle, bool hasFire) const {
  if (hasFire)
    pieces.topLitterBesideFire(builder, middle);
  else
    pieces.topLitter(builder, middle);
}

}  // namespace world
