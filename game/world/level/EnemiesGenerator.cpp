/*
 * Populates rooms with monsters. The constructor expands each table row into a pack. Spawn
 * collects what a room needs and starts SpawnEnemies, which gives each fitting spawn point the
 * next pack in rotation, or in a tower its share from TowerPacks. The rotation and the count of
 * immediately filled rooms live as long as the generator, so the order of Spawn calls affects
 * later rooms. SpawnEliteEnemies works apart from this and places a fixed pack around a point.
 */
#include "game/world/level/EnemiesGenerator.h"

#include <algorithm>

#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/StuffTables.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/navigation/NavData.h"
#include "game/model/loot/Balance.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/world/level/CircularSpawn.h"
#include "game/world/rooms/RoomGraph.h"

namespace world {

using config::MonsterType;
using presentation::ParticlesManager;

namespace {

constexpr float timeBetweenSpawn = 0.1f;
constexpr int immediatelyRoomCount = 4;
constexpr MonsterType obeliskPack[] = {MonsterType::Melee, MonsterType::Melee, MonsterType::Melee};
constexpr float obeliskMonsterRadius = 0.6f;

// The result is in the room's local coordinates, like the spawn positions whose distance to it is
// measured.
engine::Vector2 PositionOfPreviousRoom(const RoomInfo& info) {
  const RoomInfo* previous = info.IsMain ? info.ToPrevMainWayRoom.To : info.ToBranchParentRoom.To;
  if (!previous || !previous->Room()) return {0, -100};  // as if the hero came from the south
  return info.Room()->WorldToLocal(previous->Room()->Position());
}

// Hands out the positions of one spawn point.
class SpawnPositions {
 public:
  SpawnPositions(const MainMonsterSpawnPoint& point, size_t ordinaryCount, engine::Vector2 entrance)
      : forOrdinary(point.Positions()), forZergs(point.ZergPositions()) {
    // Cut before sorting: the entrance decides the order of the positions, not which ones are
    // used. With 5 positions and 3 ordinary monsters, the last two stay empty even if they are
    // nearer.
    forOrdinary.resize(std::min(ordinaryCount, forOrdinary.size()));
    std::ranges::stable_sort(forOrdinary, {},
                             [entrance](engine::Vector2 position) { return engine::Length(position - entrance); });
  }
  // Empty if no position is left; the pack is then smaller.
  std::optional<engine::Vector2> Next(MonsterType type) {
    const bool isZerg = type == MonsterType::Zerg;
    const auto& positions = isZerg ? forZergs : forOrdinary;
    // A reference, so that the increment below advances the member. Zergs and the others count
    // separately and don't use up each other's places.
    size_t& next = isZerg ? nextZerg : nextOrdinary;
    return next < positions.size() ? std::optional(positions[next++]) : std::nullopt;
  }

 private:
  std::vector<engine::Vector2> forOrdinary, forZergs;
  size_t nextOrdinary = 0, nextZerg = 0;
};

}  // namespace

EnemiesGenerator::EnemiesGenerator(const LevelContext& context) : context(context), monsters(context) {
  for (const config::MobPackGenerationMap& row : context.stuff.MobPackGeneration) {
    // A row with two melee, one tank and one range becomes Melee, Melee, Heavy, Range, which puts
    // the ranged one farthest from the entrance.
    Pack& pack = packs.emplace_back();
    const auto add = [&](MonsterType type, int count) { pack.insert(pack.end(), static_cast<size_t>(count), type); };
    // Melee monsters come first, because positions are assigned in this order, starting at the entrance.
    add(MonsterType::Melee, row.Meele);
    add(MonsterType::Zerg, row.Zerg);
    add(MonsterType::Heavy, row.Tank);
    add(MonsterType::Range, row.Range);
  }
  currentPackIndex = static_cast<size_t>(context.game.GameRnd.Next(static_cast<int>(packs.size())));
}

const EnemiesGenerator::Pack& EnemiesGenerator::GetNextPack() {
  // The index moves before it is used, so the first pack handed out is the one after the random
  // start: with 3 packs and a start at 2, it is pack 0.
  currentPackIndex = (currentPackIndex + 1) % packs.size();
  return packs[currentPackIndex];
}

// Call this once per room, because it counts. The room that the hero is in doesn't use up the
// count; the first four others do, bonus rooms included. After those, only bonus rooms are filled
// immediately.
bool EnemiesGenerator::IsImmediatelySpawn(const Room& room) {
  const creatures::Player* hero = context.game.Player();
  if (hero && hero->CurrentRoom() == &room) return true;
  if (immediatelyRoomCounter == immediatelyRoomCount) return Has(room.Type(), Room::Types::Bonus);
  ++immediatelyRoomCounter;
  return true;
}

void EnemiesGenerator::Spawn(const RoomInfo& roomInfo, int seed) {
  Room& room = *roomInfo.Room();
  // The filling is passed by value, because the coroutine may go on after this call has returned.
  SpawnEnemies(room, *this,
               {roomInfo.EntranceDoorIndex(), PositionOfPreviousRoom(roomInfo), engine::Random(seed),
                TowerPacks(room.spawns.size())},
               IsImmediatelySpawn(room));
}

std::vector<EnemiesGenerator::Pack> EnemiesGenerator::TowerPacks(size_t spawnPoints) const {
  const config::TowerLocation* floor = context.game.Location()->AsTower();
  // SpawnEnemies takes an empty list as the sign that this isn't a tower.
  if (!floor) return {};
  const Pack all = model::Balance::GetGroupsOfMonstersForTower(*floor, static_cast<int>(spawnPoints));
  std::vector<Pack> towerPacks(spawnPoints);
  // For 7 monsters and 3 points this gives 3, so the packs get 3, 3 and 1. Rounded down it would
  // be 2, and the last monster would need a fourth pack.
  const size_t packSize = (all.size() + spawnPoints - 1) / spawnPoints;  // rounded up
  for (size_t i = 0; i < all.size(); ++i) towerPacks[i / packSize].push_back(all[i]);
  return towerPacks;
}

void EnemiesGenerator::ApplyEliteMaterial(creatures::BaseMonster& monster,
                                          const presentation::EliteMaterial& material) {
  app::Session<ParticlesManager>().AddMaterialOnCreature(monster.Owner(), material, monster.HeightedScale());
}

// The room hosts the coroutine, which therefore ends when the room returns to its pool.
engine::Routine EnemiesGenerator::SpawnEnemies(Room& room, engine::Ref<EnemiesGenerator> self, Filling filling,
                                               bool immediately) {
  const bool isInTower = !filling.packs.empty();
  for (size_t i = 0; i < room.spawns.size(); ++i) {
    MainMonsterSpawnPoint& point = *room.spawns[i];
    // Cleared before the door check, so that a skipped point doesn't keep monsters from an earlier
    // use.
    point.enemies.clear();
    if (!point.FitsDoor(filling.door)) continue;
    const Pack pack = isInTower ? filling.packs[i] : self->GetNextPack();
    const auto zergCount = static_cast<size_t>(std::ranges::count(pack, MonsterType::Zerg));
    SpawnPositions positions(point, pack.size() - zergCount, filling.entrance);
    for (const MonsterType type : pack) {
      const auto position = positions.Next(type);
      // Not a break: the other kind of position may still have places for later members of the
      // pack.
      if (!position) continue;
      creatures::BaseMonster& monster = self->monsters.Spawn(type, room, *position, filling.random);
      if (isInTower) self->ApplyEliteMaterial(monster, ParticlesManager::GetRandomEliteMonsterMaterial());
      monster.SpawnPoint = point;
      point.enemies.push_back(monster);
      if (immediately) continue;
      co_await engine::Seconds(timeBetweenSpawn);
      // The generator may have gone during the pause, so this check must come before the next use
      // of self.
      if (!self) co_return;
    }
  }
}

void EnemiesGenerator::SpawnEliteEnemies(Room& room, engine::Vector2 localPosition) {
  const creatures::NavData* nav = creatures::NavData::Instance();
  const auto canStand = [&](engine::Vector2 position) {
    // Without nav data, no place counts as one to stand on.
    return nav && nav->Mesh().Contains({position.x, 0, position.y});
  };
  const auto positions =
      CircularSpawn(localPosition, obeliskMonsterRadius, static_cast<int>(std::size(obeliskPack)), canStand);
  engine::Random random(context.game.GameRnd.Next());
  // Drawn once, so the whole group shares one look, whereas in a tower each monster draws its own.
  const auto& material = ParticlesManager::GetRandomEliteMonsterMaterial();
  // There may be fewer positions than pack members, so the positions set the limit.
  for (size_t i = 0; i < positions.size(); ++i) {
    ApplyEliteMaterial(monsters.SpawnElite(obeliskPack[i], room, positions[i], random), material);
  }
}

}  // namespace world
