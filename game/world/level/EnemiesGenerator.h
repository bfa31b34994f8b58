#pragma once
#include "game/world/level/LevelMonsters.h"
#include "game/world/rooms/Room.h"

namespace presentation {
struct EliteMaterial;
}

namespace world {

class RoomInfo;

// Fills rooms with monsters: one pack for each spawn point that fits the hero's entrance, taking the packs of the table
// MobPackGeneration in turn. Melee monsters are placed nearest to the entrance. The first few rooms are filled
// immediately, later ones monster by monster. In the tower, the floor's monsters are divided among the spawn points of
// its room.
class EnemiesGenerator : public engine::Referable {
 public:
  explicit EnemiesGenerator(const LevelContext& context);

  void Spawn(const RoomInfo& roomInfo, int seed);  // own seed: random draws elsewhere don't affect the room
  void SpawnEliteEnemies(Room& room, engine::Vector2 localPosition);  // the guards of an obelisk

 private:
  using Pack = std::vector<config::MonsterType>;

  struct Filling {
    int door;                  // index of the hero's entrance, or -1
    engine::Vector2 entrance;  // centre of the room the hero comes from, in this room's frame
    engine::Random random;
    std::vector<Pack> packs;  // in the tower, one per spawn point; otherwise empty
  };

  static engine::Routine SpawnEnemies(Room& room, engine::Ref<EnemiesGenerator> self, Filling filling,
                                      bool immediately);
  std::vector<Pack> TowerPacks(size_t spawnPoints) const;  // empty outside the tower
  void ApplyEliteMaterial(creatures::BaseMonster& monster, const presentation::EliteMaterial& material);
  bool IsImmediatelySpawn(const Room& room);  // also counts the first rooms, so call it only once for each
  const Pack& GetNextPack();

  LevelContext context;
  LevelMonsters monsters;
  std::vector<Pack> packs;
  size_t currentPackIndex = 0;
  int immediatelyRoomCounter = 0;
};

}  // namespace world
