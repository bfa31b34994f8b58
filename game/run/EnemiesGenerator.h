#pragma once
#include "game/run/MonsterSpawner.h"
#include "game/world/rooms/Room.h"

namespace presentation {
struct EliteMaterial;
}
namespace world {
class RoomNode;
}

namespace run {

// Fills rooms with monsters.
//
// Monsters live in packs. A room has a few spawn points, and each gets one pack. The table MobPackGeneration lists the
// packs, and the spawn points of a run take them in turn, from room to room. The floors of the tower have monsters of
// their own, which are divided among the spawn points of the room.
//
// Rooms are filled before the hero gets there. The monsters appear one by one, so that no frame takes too long. Only
// where the hero arrives too soon for that, all of them appear immediately: in the first rooms of a run, in bonus rooms
// and in the tower.
class EnemiesGenerator : public engine::Referable {
 public:
  explicit EnemiesGenerator(const RunContext& context);

  // The room has its own seed, so that random draws elsewhere don't affect it.
  void Spawn(const world::RoomNode& node, int seed);
  void SpawnEliteEnemies(world::Room& room, engine::Vector2 localPosition);  // the guards of an obelisk

 private:
  using PackTypes = std::vector<config::MonsterType>;  // one entry for each monster of a pack

  // What has to be known about a room until all its monsters have appeared.
  struct Filling {
    int entranceDoor;          // index of the door that the hero comes in by, or -1
    engine::Vector2 entrance;  // the direction they come from: a position in the room's frame, far outside the room
    bool immediately;
    engine::Random random;
    std::vector<PackTypes> towerPacks;  // one for each spawn point; empty outside the tower
  };

  static engine::Routine SpawnEnemies(world::Room& room, engine::Ref<EnemiesGenerator> self, Filling filling);
  const PackTypes& GetNextPack();
  void ApplyEliteMaterial(creatures::BaseMonster& monster, const presentation::EliteMaterial& material);

  RunContext context;
  MonsterSpawner monsters;
  std::vector<PackTypes> packs;  // from the table
  size_t currentPackIndex = 0;
  int filledRooms = 0;
};

}  // namespace run
