/*
 * Turns the spawn entries of a blueprint into the hero's start and the positions of each pack.
 * PlacePacks snaps an entry to the placement grid and checks it against the navigation mesh. For a
 * pack, FreePositions then collects candidates, from which Take picks places for the ordinary
 * monsters and for the swarm. The room's items must be placed and its mesh baked beforehand,
 * because both decide what is free.
 */
#include "tools/rooms/Packs.h"

#include "game/world/rooms/Room.h"

namespace rooms {

using engine::Vector2;

namespace {

constexpr size_t packSize = 5;  // ordinary monsters, and as many of the swarm
constexpr float ordinaryDistance = 1.5f, zergDistance = 1;
constexpr float packRadius = 5;

// Free positions around the centre of a pack, nearest first, on the room's placement grid.
class FreePositions {
 public:
  FreePositions(const engine::NavMesh& mesh, const world::RoomFile& room, Vector2 centre, engine::Random& random) {
    constexpr float step = world::Room::gridStep;
    for (float x = -packRadius; x <= packRadius; x += step) {
      for (float y = -packRadius; y <= packRadius; y += step) {
        const Vector2 position = centre + Vector2(x, y);
        // Measured to the centre of the item, whatever its size.
        const auto isTooClose = [position](const world::RoomItemPlaceholder& item) {
          return engine::Distance(position, {item.position.x, item.position.z}) < 1;
        };
        if (std::ranges::any_of(room.Items, isTooClose)) continue;
        if (Length(Vector2(x, y)) > packRadius || !mesh.Contains({position.x, 0, position.y})) continue;
        if (mesh.Raycast({centre.x, 0, centre.y}, {position.x, 0, position.y})) continue;  // around a corner
        free.emplace_back(Length(Vector2(x, y)) + random.Range(0, 1), position);
      }
    }
    std::ranges::sort(free, {}, &Entry::first);
  }

  // Goes through the sorted candidates and keeps one if it is at least the distance away from
  // those kept in this call and in earlier ones. Returns fewer than count when the candidates run
  // out, so the caller must check the size.
  std::vector<Vector2> Take(size_t count, float distance) {
    std::vector<Vector2> positions;
    for (auto& [order, position] : free) {
      if (positions.size() == count) break;
      const auto isNear = [&](Vector2 other) { return engine::Distance(other, position) < distance; };
      if (std::ranges::any_of(positions, isNear) || std::ranges::any_of(taken, isNear)) continue;
      positions.push_back(position);
    }
    taken.insert(taken.end(), positions.begin(), positions.end());
    return positions;
  }

 private:
  using Entry = std::pair<float, Vector2>;
  std::vector<Entry> free;
  std::vector<Vector2> taken;
};

Vector2 OnGrid(Vector2 position) {
  constexpr float step = world::Room::gridStep;
  return {std::round(position.x / step) * step, std::round(position.y / step) * step};
}

}  // namespace

void PlacePacks(const Blueprint& blueprint, const engine::NavMesh& mesh, world::RoomFile& room,
                engine::Random& random) {
  // The start if the blueprint has no Hero entry: the point of the mesh nearest to the origin.
  const engine::Vector3 middle = mesh.Nearest({});
  room.PlayerSpawn = {middle.x, middle.z};
  for (const Blueprint::Entry& entry : blueprint.spawns) {
    const Vector2 position = OnGrid(room.Grid.Offset() + entry.cell * world::RoomGrid::cellSize);
    // Tests the rounded position, since rounding can move it off the mesh.
    if (!mesh.Contains({position.x, 0, position.y})) blueprint.Fail(entry.line, "expected a place that can be reached");
    if (entry.name == "Hero") {
      room.PlayerSpawn = position;
    } else if (entry.name == "Pack") {
      FreePositions nearby(mesh, room, position, random);
      // Braces are evaluated from left to right, so the ordinary monsters choose first, 1.5 apart.
      // The swarm then fills gaps, at least 1 away from them and from each other.
      world::MonsterSpawn pack{position, nearby.Take(packSize, ordinaryDistance), nearby.Take(packSize, zergDistance)};
      if (pack.positions.size() < packSize || pack.zergPositions.size() < packSize)
        blueprint.Fail(entry.line, fmt::format("expected space for {} monsters and {} of the swarm around {}", packSize,
                                               packSize, entry.name));
      room.Spawns.push_back(std::move(pack));
    } else {
      blueprint.Fail(entry.line, fmt::format("expected Hero or Pack, not \"{}\"", entry.name));
    }
  }
}

}  // namespace rooms
