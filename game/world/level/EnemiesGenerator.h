#pragma once
#include "game/world/level/LevelMonsters.h"
#include "game/world/rooms/Room.h"

namespace presentation {
struct EliteMaterial;
}

namespace world {

class RoomInfo;

// Fills rooms with monsters.
//
// Monsters come in packs. A room has a few spawn points, and each gets one pack. The table MobPackGeneration lists the
// packs, and the spawn points of a run take them in turn, from room to room. Only the floors of the tower have monsters
// of their own: these are divided into one pack for each spawn point of the room.
//
// The first rooms of a run are filled immediately, and so are bonus rooms and the tower. In all others, the monsters
// appear one by one before the hero gets there, so that no frame takes too long.
class EnemiesGenerator : public engine::Referable {
 public:
  explicit EnemiesGenerator(const LevelContext& context);

  // The room has its own seed, so that random draws elsewhere don't affect it.
  void Spawn(const RoomInfo& roomInfo, int seed);
  void SpawnEliteEnemies(Room& room, engine::Vector2 localPosition);  // the guards of an obelisk

 private:
  using Pack = std::vector<config::MonsterType>;  // one entry for each monster

  // What has to be known about a room until all its monsters have appeared.
  struct Filling {
    int entranceDoor;              // index of the door that the hero comes in by, or -1
    engine::Vector2 previousRoom;  // centre of the room that the hero comes from, in the frame of this room
    bool immediately;
    engine::Random random;
    std::vector<Pack> towerPacks;  // one for each spawn point; empty outside the tower
  };

  static engine::Routine SpawnEnemies(Room& room, engine::Ref<EnemiesGenerator> self, Filling filling);
  const Pack& GetNextPack();
  void ApplyEliteMaterial(creatures::BaseMonster& monster, const presentation::EliteMaterial& material);

  LevelContext context;
  LevelMonsters monsters;
  std::vector<Pack> packs;  // from the table
  size_t currentPackIndex = 0;
  int filledRooms = 0;
};

}  // namespace world
