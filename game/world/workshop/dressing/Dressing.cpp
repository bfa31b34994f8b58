/*
 * Turns a theme into meshes: the constructor looks up its palette and its table of functions, and
 * each method runs one function on a mason, then converts the solids it has gathered. Only Strew
 * adds to a mason of the caller's and returns nothing.
 */
#include "game/world/workshop/dressing/Dressing.h"

#include "engine/render/shapes/Figure.h"
#include "game/world/workshop/dressing/Kind.h"

namespace world {

using engine::Mesh;

namespace {

constexpr engine::Shading flat{0.03f, 1, 1, 1}, standing{0.03f, 0.8f, 1.05f, 1};

// `piece` has to be set: Plains fills in only `litter` and `besideFire`, so for that theme just
// Strew may be called.
Mesh Lay(void (*piece)(Mason&), const StonePalette& colours, int variant, const engine::Shading& shading) {
  Mason mason(colours, variant);
  piece(mason);
  return engine::MeshOf(mason.solids, shading);
}

}  // namespace

const Dressing::Kind& Dressing::Kind::Of(config::LevelClass theme) {
  using enum config::LevelClass;
  // Pointers suffice, as the tables are static. at() throws for a theme that isn't listed.
  static const std::map<config::LevelClass, const Kind*> kinds = {
      {Mineshaft, &mineshaft}, {Catacomb, &catacomb}, {Sewers, &sewers}, {IceCave, &iceCave}, {Plains, &plains}};
  return *kinds.at(theme);
}

Dressing::Dressing(config::LevelClass theme) : colours(PaletteOf(theme)), kind(Kind::Of(theme)) {}

Mesh Dressing::Way(float from, int variant) const {
  Mason mason(colours, variant);
  kind.way(mason, from);
  return engine::MeshOf(mason.solids, flat);
}

Mesh Dressing::Crossing(int variant) const {
  return Lay(kind.crossing, colours, variant, flat);
}

Mesh Dressing::End(int variant) const {
  return Lay(kind.end, colours, variant, flat);
}

Mesh Dressing::Patch(int variant) const {
  return Lay(kind.patch, colours, variant, flat);
}

Mesh Dressing::Drift(int variant) const {
  return Lay(kind.drift, colours, variant, standing);
}

Mesh Dressing::Store(int variant) const {
  return Lay(kind.store, colours, variant, standing);
}

// Its draws advance the caller's random generator.
void Dressing::Strew(Mason& mason, engine::Vector3 middle, bool hasFire) const {
  (hasFire ? kind.besideFire : kind.litter)(mason, middle);
}

}  // namespace world
