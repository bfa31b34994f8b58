/*
 * Draws a hall of stone as one model: a floor of width by depth cells and a wall along its +z
 * side. OnCreate finds or builds the model for the hall's size, and has to run before Draw, which
 * uses the pointer it sets.
 */
#include "game/world/workshop/StoneHall.h"

#include <array>
#include <map>

#include "engine/core/Random.h"
#include "engine/scene/Description.h"
#include "game/Components.h"
#include "game/world/workshop/Bedrock.h"
#include "game/world/workshop/Stonework.h"

namespace world {

using engine::Matrix;
using engine::Rotation;

void StoneHall::Describe(engine::Description<StoneHall>& d) {
  FIELDS(width, depth, height);
}

// Meshes are cached: building one takes some 10 ms, and the player keeps returning to the same halls.
void StoneHall::OnCreate() {
  // Shared by the halls and never emptied. A map doesn't move its elements, so the pointers stay
  // valid as sizes are added. Whatever Cut depends on must be in the key.
  static std::map<std::array<int, 3>, const engine::Model> known;
  const std::array size{width, depth, height};
  auto found = known.find(size);
  if (found == known.end()) found = known.emplace(size, Cut()).first;
  model = &found->second;
}

engine::Mesh StoneHall::Cut() const {
  constexpr float cell = RoomGrid::BlueprintCellSize, wall = 4;
  const Stonework stone(config::LevelClass::Mineshaft);
  // A fixed seed, so a size looks the same in every run.
  engine::Random random(width);
  const auto any = [&] { return random.Next(Stonework::Variants); };
  // Centres the cells on the origin: a width of 4 gives -1.5 to 1.5 cells.
  const auto along = [&](int x) { return (static_cast<float>(x) - (width - 1) * 0.5f) * cell; };
  const auto away = [&](int z) { return (static_cast<float>(z) - (depth - 1) * 0.5f) * cell; };

  engine::Mesh mesh = stone.Ground(width * cell, depth * cell);
  for (int x = 0; x < width; ++x) {
    for (int z = 0; z < depth; ++z) {
      const Rotation turned = Rotation::Euler(0, 90.0f * random.Next(4), 0);
      mesh.Add(stone.Floor(any()), Matrix::Placed({along(x), 0, away(z)}, turned));
    }
    for (int row = 0; row < height; ++row) {
      // Passing depth, one past the last index, puts the wall in the row of cells behind the
      // floor.
      mesh.Add(stone.Wall(BarrierType::Straight, any()),
               Matrix::Placed({along(x), row * wall, away(depth)}, Rotation::Euler(0, 180, 0)));
    }
  }
  return mesh;
}

void StoneHall::Draw(engine::DrawList& list) {
  list.Add(*model, Owner().ToWorld());
}

void RegisterWorkshop() {
  engine::Register<Bedrock, StoneHall>();
}

}  // namespace world
