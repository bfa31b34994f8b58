#pragma once
#include "game/world/level/LevelMonsters.h"
#include "game/world/rooms/Room.h"

namespace presentation {
struct EliteMaterial;
}

namespace world {

class RoomInfo;

// Puts packs into the rooms: one to each of their places that the hero's door leads to, the packs of the table in turn.
// Those who fight with their hands stand nearest to the door. Few rooms get all at once, others one after the other.
// The tower's monsters are dealt out to the places of its room.
class EnemiesGenerator : public engine::Referable {
 public:
  explicit EnemiesGenerator(const LevelContext& context);

  void Spawn(const RoomInfo& roomInfo, int seed);  // the seed makes the same room whatever else happens meanwhile
  void SpawnEliteEnemies(Room& room, engine::Vector2 localPosition);  // who guard an obelisk

 private:
  using Pack = std::vector<config::MonsterType>;

  struct Filling {
    int door;                  // by which the hero comes in
    engine::Vector2 entrance;  // the middle of the room that he comes from
    engine::Random random;
    std::vector<Pack> packs;  // one for each place, in the tower
  };

  static engine::Routine SpawnEnemies(Room& room, engine::Ref<EnemiesGenerator> self, Filling filling, bool instant);
  std::vector<Pack> TowerPacks(size_t places) const;  // none elsewhere
  void Disguise(creatures::BaseMonster& monster, const presentation::EliteMaterial& material);
  bool IsImmediatelySpawn(const Room& room);
  const Pack& GetNextPack();

  LevelContext context;
  LevelMonsters monsters;
  std::vector<Pack> packs;
  size_t currentPackIndex = 0;
  int immediatelyRoomCounter = 0;
};

}  // namespace world
