#include "tools/rooms/Packs.h"

#include "game/world/rooms/Room.h"

namespace rooms {

using engine::Vector2;

namespace {

constexpr size_t packSize = 5;  // ordinary monsters, and as many of the swarm
constexpr float ordinaryDistance = 1.5f, zergDistance = 1;
constexpr float farthest = 5;

// Free positions around the centre of a pack, nearest first, on the room's placement grid.
class Circle {
 public:
  Circle(const engine::NavMesh& mesh, const world::RoomFile& room, Vector2 centre, engine::Random& random) {
    constexpr float step = world::Room::gridStep;
    for (float x = -farthest; x <= farthest; x += step) {
      for (float y = -farthest; y <= farthest; y += step) {
        const Vector2 place = centre + Vector2(x, y);
        const auto isHere = [place](const world::RoomItemPlaceholder& item) {
          return engine::Distance(place, {item.position.x, item.position.z}) < 1;
        };
        if (std::ranges::any_of(room.Items, isHere)) continue;
        if (Length(Vector2(x, y)) > farthest || !mesh.Contains({place.x, 0, place.y})) continue;
        if (mesh.FirstExit({centre.x, 0, centre.y}, {place.x, 0, place.y})) continue;  // around a corner
        free.emplace_back(Length(Vector2(x, y)) + random.Range(0, 1), place);
      }
    }
    std::ranges::sort(free, {}, &Entry::first);
  }

  std::vector<Vector2> Take(size_t count, float distance) {
    std::vector<Vector2> places;
    for (auto& [order, place] : free) {
      if (places.size() == count) break;
      const auto isNear = [&](Vector2 other) { return engine::Distance(other, place) < distance; };
      if (std::ranges::any_of(places, isNear) || std::ranges::any_of(taken, isNear)) continue;
      places.push_back(place);
    }
    taken.insert(taken.end(), places.begin(), places.end());
    return places;
  }

 private:
  using Entry = std::pair<float, Vector2>;
  std::vector<Entry> free;
  std::vector<Vector2> taken;
};

Vector2 OnGrid(Vector2 place) {
  constexpr float step = world::Room::gridStep;
  return {std::round(place.x / step) * step, std::round(place.y / step) * step};
}

}  // namespace

void PlacePacks(const Blueprint& blueprint, const engine::NavMesh& mesh, world::RoomFile& room,
                engine::Random& random) {
  const engine::Vector3 middle = mesh.Nearest({});
  room.PlayerSpawn = {middle.x, middle.z};
  for (const Blueprint::Thing& thing : blueprint.spawns) {
    const Vector2 place = OnGrid(room.Grid.Offset() + thing.cell * world::RoomGrid::BlueprintCellSize);
    if (!mesh.Contains({place.x, 0, place.y})) blueprint.Fail(thing.line, "expected a place that can be reached");
    if (thing.name == "Hero") {
      room.PlayerSpawn = place;
    } else if (thing.name == "Pack") {
      Circle circle(mesh, room, place, random);
      world::MonsterPlaces pack{place, circle.Take(packSize, ordinaryDistance), circle.Take(packSize, zergDistance)};
      if (pack.positions.size() < packSize || pack.zergPositions.size() < packSize)
        blueprint.Fail(thing.line, fmt::format("expected space for {} monsters and {} of the swarm around {}", packSize,
                                               packSize, thing.name));
      room.Spawns.push_back(std::move(pack));
    } else {
      blueprint.Fail(thing.line, fmt::format("expected Hero or Pack, not \"{}\"", thing.name));
    }
  }
}

}  // namespace rooms
