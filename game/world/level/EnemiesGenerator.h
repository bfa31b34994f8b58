#pragma once
#include "game/world/level/LevelMonsters.h"
#include "game/world/rooms/Room.h"

namespace world {

class RoomInfo;

// Puts packs into the rooms: one to each of their places that the hero's door leads to, the packs of the table in turn.
// Those who fight with their hands stand nearest to the door. Few rooms get all at once, others one after the other.
class EnemiesGenerator : public engine::Referable {
 public:
  explicit EnemiesGenerator(const LevelContext& context);

  void Spawn(const RoomInfo& roomInfo, int seed);  // the seed makes the same room whatever else happens meanwhile
  void SpawnBoss(Room& room) { monsters.SpawnBoss(room); }
  void SpawnEliteEnemies(Room& room, engine::Vector2 localPosition);  // who guard an obelisk

 private:
  using Pack = std::vector<config::MonsterType>;

  struct Filling {
    int door;                  // by which the hero comes in
    engine::Vector2 entrance;  // the middle of the room that he comes from
    engine::Random random;
  };

  static engine::Routine SpawnEnemies(Room& room, engine::Ref<EnemiesGenerator> self, Filling filling, bool instant);
  bool IsImmediatelySpawn(const Room& room);
  const Pack& GetNextPack();

  LevelContext context;
  LevelMonsters monsters;
  std::vector<Pack> packs;
  size_t currentPackIndex = 0;
  int immediatelyRoomCounter = 0;
};

}  // namespace world
