#include "game/run/EnemiesGenerator.h"

#include <algorithm>

#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/MonsterRecords.h"
#include "game/config/Tables.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/navigation/NavData.h"
#include "game/presentation/effects/EliteLook.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/run/CircularSpawn.h"
#include "game/world/floorplan/RoomGraph.h"

namespace run {

using config::MonsterType;
using engine::Vector2;
using presentation::ParticlesManager;
using world::Has;
using world::MainMonsterSpawnPoint;
using world::Room;
using world::RoomNode;

namespace {

constexpr float timeBetweenSpawn = 0.1f;
constexpr int roomsAtStart = 4;  // this many rooms of a run are filled immediately
constexpr MonsterType obeliskPack[] = {MonsterType::Melee, MonsterType::Melee, MonsterType::Melee};
constexpr float obeliskMonsterRadius = 0.6f;

// The centre of the room that the hero comes from, in the frame of this room.
Vector2 PositionOfPreviousRoom(const RoomNode& node) {
  const RoomNode* previous = node.isMain ? node.toPrevMainRoom.to : node.toParentRoom.to;
  if (!previous || !previous->Room()) return {0, -100};  // as if the hero came from the south
  return node.Room()->WorldToLocal(previous->Room()->Position());
}

// Divides the monsters of a tower floor into packs of the same size. Only the last pack may be smaller.
std::vector<std::vector<MonsterType>> MakeTowerPacks(const config::TowerLocation& floor, size_t count) {
  const std::vector<MonsterType> all = floor.MonstersInGroups(static_cast<int>(count));
  const size_t packSize = (all.size() + count - 1) / count;  // rounded up
  std::vector<std::vector<MonsterType>> packs(count);
  for (size_t i = 0; i < all.size(); ++i) packs[i / packSize].push_back(all[i]);
  return packs;
}

struct PlacedMonster {
  MonsterType type;
  Vector2 position;
};

// Gives each monster of a pack a position at the spawn point. If there are too few, the last monsters are omitted.
//
// Zergs, the small monsters that come in swarms, have positions of their own. The other monsters, say three, take the
// first three of the normal positions. These are sorted: the first monster gets the one nearest to the entrance.
std::vector<PlacedMonster> PlacePack(const std::vector<MonsterType>& pack, const MainMonsterSpawnPoint& point,
                                     Vector2 entrance) {
  const std::vector<Vector2>& zergPositions = point.ZergPositions();
  std::vector<Vector2> positions = point.Positions();
  const auto zergs = static_cast<size_t>(std::ranges::count(pack, MonsterType::Zerg));
  const size_t others = pack.size() - zergs;
  positions.resize(std::min(others, positions.size()));
  std::ranges::stable_sort(positions, {}, [&](Vector2 position) { return engine::Length(position - entrance); });

  std::vector<PlacedMonster> placed;
  size_t nextZerg = 0, nextOther = 0;
  for (const MonsterType type : pack) {
    if (type == MonsterType::Zerg) {
      if (nextZerg < zergPositions.size()) placed.push_back({type, zergPositions[nextZerg++]});
    } else {
      if (nextOther < positions.size()) placed.push_back({type, positions[nextOther++]});
    }
  }
  return placed;
}

}  // namespace

EnemiesGenerator::EnemiesGenerator(const RunContext& context) : context(context), monsters(context) {
  for (const config::MobPackGenerationRow& row : context.tables.mobPackGeneration) {
    PackTypes& pack = packs.emplace_back();
    const auto add = [&](MonsterType type, int count) { pack.insert(pack.end(), static_cast<size_t>(count), type); };
    // PlacePack() puts the first ones nearest to the entrance. These should be the melee monsters.
    add(MonsterType::Melee, row.Meele);
    add(MonsterType::Zerg, row.Zerg);
    add(MonsterType::Heavy, row.Tank);
    add(MonsterType::Range, row.Range);
  }
  currentPackIndex = static_cast<size_t>(context.game.gameRnd.Next(static_cast<int>(packs.size())));
}

void EnemiesGenerator::Spawn(const RoomNode& node, int seed) {
  Room& room = *node.Room();
  const bool isAtStart = filledRooms < roomsAtStart;
  const bool isBonusOrTower = Has(room.Type(), Room::Types::Bonus);  // a tower room also counts as a bonus room
  ++filledRooms;
  Filling filling{.entranceDoor = node.EntranceDoorIndex(),
                  .entrance = PositionOfPreviousRoom(node),
                  .immediately = isAtStart || isBonusOrTower,
                  .random = engine::Random(seed),
                  .towerPacks = {}};
  if (const config::TowerLocation* floor = context.game.Location()->AsTower())
    filling.towerPacks = MakeTowerPacks(*floor, room.spawns.size());
  SpawnEnemies(room, *this, std::move(filling));
}

const EnemiesGenerator::PackTypes& EnemiesGenerator::GetNextPack() {
  currentPackIndex = (currentPackIndex + 1) % packs.size();
  return packs[currentPackIndex];
}

// This routine belongs to the room, and is stopped when the room returns to its pool. It is static, because the run may
// end earlier, and the generator with it.
engine::Routine EnemiesGenerator::SpawnEnemies(Room& room, engine::Ref<EnemiesGenerator> self, Filling filling) {
  const bool isInTower = !filling.towerPacks.empty();
  for (size_t i = 0; i < room.spawns.size(); ++i) {
    const MainMonsterSpawnPoint& point = *room.spawns[i];
    // Some points are only for heroes who come in by a certain door. The tower has no such points.
    if (!point.IsUsedWhenEntering(filling.entranceDoor)) continue;

    const PackTypes types = isInTower ? filling.towerPacks[i] : self->GetNextPack();
    const auto pack = std::make_shared<creatures::Pack>();
    for (const auto& [type, position] : PlacePack(types, point, filling.entrance)) {
      creatures::BaseMonster& monster = self->monsters.Spawn(type, room, position, filling.random);
      if (isInTower) self->ApplyEliteMaterial(monster, presentation::RandomEliteMaterial());
      monster.pack = pack;
      pack->members.push_back(monster);

      if (filling.immediately) continue;
      co_await engine::Seconds(timeBetweenSpawn);
      const bool hasRunEnded = !self;
      if (hasRunEnded) co_return;
    }
  }
}

void EnemiesGenerator::SpawnEliteEnemies(Room& room, Vector2 localPosition) {
  const creatures::NavData* nav = creatures::NavData::Instance();
  const auto canStand = [&](Vector2 position) { return nav && nav->Mesh().Contains({position.x, 0, position.y}); };
  const std::vector<Vector2> positions =
      CircularSpawn(localPosition, obeliskMonsterRadius, static_cast<int>(std::size(obeliskPack)), canStand);
  engine::Random random(context.game.gameRnd.Next());
  const auto& material = presentation::RandomEliteMaterial();
  for (size_t i = 0; i < positions.size(); ++i) {
    creatures::BaseMonster& monster = monsters.SpawnElite(obeliskPack[i], room, positions[i], random);
    ApplyEliteMaterial(monster, material);
  }
}

void EnemiesGenerator::ApplyEliteMaterial(creatures::BaseMonster& monster,
                                          const presentation::EliteMaterial& material) {
  presentation::ShowAsElite(monster.Owner(), material, monster.HeightedScale(), app::Session<ParticlesManager>());
}

}  // namespace run
