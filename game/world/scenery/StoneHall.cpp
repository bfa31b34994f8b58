/*
 * Assembles a hall from the same pieces as the dungeon: ground, a slab piece for each cell, and
 * stacked straight walls. OnCreate() must run before Draw(), because it sets the model that Draw()
 * uses.
 */
#include "game/world/scenery/StoneHall.h"

#include <array>
#include <map>

#include "engine/core/Random.h"
#include "engine/scene/Description.h"
#include "game/world/scenery/StoneFloor.h"
#include "game/world/scenery/Stonework.h"

namespace world {

using engine::Matrix;
using engine::Rotation;

void StoneHall::Describe(engine::Description<StoneHall>& d) {
  FIELDS(width, depth, height);
}

// Meshes are cached: building one takes some 10 ms, and the player keeps returning to the same halls.
void StoneHall::OnCreate() {
  // The key holds all that BuildMesh() depends on; a new field that changes the mesh must join it.
  // Entries are never removed, and a map doesn't move them, so `model` stays valid.
  static std::map<std::array<int, 3>, const engine::Model> cache;
  const std::array size{width, depth, height};
  auto found = cache.find(size);
  if (found == cache.end()) found = cache.emplace(size, BuildMesh()).first;
  model = &found->second;
}

engine::Mesh StoneHall::BuildMesh() const {
  constexpr float cell = RoomGrid::cellSize;
  const Stonework stone(config::Theme::Mineshaft);
  const StoneFloor stoneFloor(config::Theme::Mineshaft);
  // A fixed seed gives halls of the same size the same stones.
  engine::Random random(width);
  const auto randomVariant = [&] { return random.Next(Stonework::variants); };
  // Centres the cells on the origin: with a width of 11, they run from -15 to 15.
  const auto xOf = [&](int x) { return (static_cast<float>(x) - (width - 1) * 0.5f) * cell; };
  const auto zOf = [&](int z) { return (static_cast<float>(z) - (depth - 1) * 0.5f) * cell; };

  engine::Mesh mesh = stoneFloor.Ground(width * cell, depth * cell);
  for (int x = 0; x < width; ++x) {
    for (int z = 0; z < depth; ++z) {
      const Rotation rotation = Rotation::Euler(0, 90.0f * random.Next(4), 0);
      mesh.Add(stoneFloor.Slabs(randomVariant()), Matrix::FromTransform({xOf(x), 0, zOf(z)}, rotation));
    }
    for (int row = 0; row < height; ++row) {
      // zOf(depth) is one cell beyond the floor. Turned by 180 degrees, the north face looks
      // south, right at the floor's edge: with a depth of 8, at z = 12.
      mesh.Add(stone.Wall(BarrierType::Straight, randomVariant()),
               Matrix::FromTransform({xOf(x), row * Stonework::wallHeight, zOf(depth)}, Rotation::Euler(0, 180, 0)));
    }
  }
  return mesh;
}

void StoneHall::Draw(engine::DrawList& list) {
  list.Add(*model, Owner().ToWorld());
}

}  // namespace world
