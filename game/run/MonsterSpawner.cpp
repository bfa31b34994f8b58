/*
 * Turns a monster type, or the boss of the location, into a monster that stands in a room. For a
 * type, the signature of the location gives the class, and both together give the id and a pooled
 * monster; the id then gives the stats. Bosses and arena opponents are loaded by routines that
 * wait, so SpawnBoss() may return before they appear, and failures while loading are reported
 * through onFightFailed. In each case, the monster is placed before it is told to spawn.
 */
#include "game/run/MonsterSpawner.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/MonsterStats.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/MonsterRecords.h"
#include "game/config/TableLookups.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/ArenaOpponent.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/Log.h"
#include "game/model/modes/ArenaLocation.h"
#include "game/online/ArenaRecords.h"
#include "game/run/pools/MonsterPool.h"
#include "game/world/rooms/Room.h"

namespace run {

using creatures::MonstersIn;
using world::Room;

namespace {

// The monster looks in a random direction until it notices the hero.
void Place(creatures::BaseMonster& monster, Room& room, engine::Vector2 position, engine::Random& random) {
  monster.hero = app::Session<creatures::HeroBody>();
  monster.Owner().SetPosition(room.LocalToWorld(position));
  monster.Owner().SetRotation(engine::Rotation::Euler(0, static_cast<float>(random.Next(360)), 0));
  // Other code finds the monsters of a room through these lists, for example to decide whether a
  // kill was the last one. An unlisted monster wouldn't count.
  monster.ListIn(MonstersIn(room)).push_back(monster);
}

void Place(creatures::BaseMonster& monster, const std::shared_ptr<combat::MonsterStats>& stats, Room& room,
           engine::Vector2 position, engine::Random& random) {
  // The scale is drawn before the direction that the other Place() draws. Swapping the two would
  // change how the monsters of a given seed look.
  monster.SetStats(stats);
  monster.Owner().SetScale(random.Range(stats->minScale, stats->maxScale));
  Place(monster, room, position, random);
}

void ReportSpawnFailure(const RunContext& context, const std::string& name, const std::exception& error) {
  const std::string reason = fmt::format("Can't spawn {}: {}", name, error.what());
  LOG_ERROR("{}", reason);
  context.game.onFightFailed.Raise(reason);
}

// The context and the random generator are copies, because the routine may go on after SpawnBoss()
// has returned. The room is a reference and must outlive the wait.
engine::Routine PlaceBoss(Room& room, RunContext context, engine::Random random) {
  const config::Location& location = *context.game.Location();
  auto& factory = app::Session<combat::StatsFactory>();
  try {
    const std::string address = factory.GetMonsterParameter(location.boss, location.level).ResourcesPath;
    const auto spawning = context.monsters->SpawnBoss(address);
    co_await spawning;
    creatures::BaseMonster& monster = *spawning.Value();
    // Must come before the stats are made, since CreateMonster() gets this flag as an argument.
    monster.isBoss = true;
    monster.Owner().SetActive(true);
    Place(monster, factory.CreateMonster(location.boss, location.level, monster.isBoss), room,
          room.spawns[0]->LocalPosition(), random);
    monster.Spawn(room);
  } catch (const std::exception& error) {
    ReportSpawnFailure(context, location.boss, error);
  }
}

// Another player's hero.
engine::Routine PlaceOpponent(Room& room, RunContext context, std::shared_ptr<const online::ArenaBotDto> bot,
                              engine::Random random) {
  const bool isDrow = bot->Type == online::CharacterType::Drow;
  try {
    const auto spawning = context.monsters->SpawnBoss(isDrow ? "Monsters/arena_drow" : "Monsters/arena_dwarf");
    co_await spawning;
    // If the prefab has no ArenaOpponent, the cast throws std::bad_cast, which the handler below
    // reports like a failed load.
    auto& opponent = dynamic_cast<creatures::ArenaOpponent&>(*spawning.Value());
    opponent.isBoss = true;
    opponent.Owner().SetActive(true);
    opponent.Init(*bot);
    // This overload sets neither stats nor scale, unlike the one for a normal boss. What is
    // specific to the opponent comes from the record passed to Init().
    Place(opponent, room, room.spawns[0]->LocalPosition(), random);
    opponent.Spawn(room);
  } catch (const std::exception& error) {
    ReportSpawnFailure(context, bot->Name, error);
  }
}

}  // namespace

// The signatures are looked up once, for the location at this moment, while the level is read
// again at each spawn. So a spawner fits one location.
MonsterSpawner::MonsterSpawner(const RunContext& context)
    : context(context),
      signatures(
          config::TableLookups(context.tables).ClampMonsterSignatures(context.game.Location()->monsterSignatures)) {}

MonsterSpawner::PooledMonster MonsterSpawner::TakeFromPool(config::MonsterType type) {
  const auto signature = std::ranges::find(signatures, type, &config::MonsterSignature::type);
  if (signature == signatures.end())
    throw std::runtime_error(fmt::format("The location has no monsters of type {}", engine::NameOf(type)));
  const auto ids = config::TableLookups(context.tables).GetMonsterIds(type, signature->monsterClass);
  // Braces evaluate from left to right: if there is no id, at() throws before a monster is taken
  // from the pool.
  return {ids.at(0), context.monsters->GetMonster(signature->monsterClass, type)};
}

creatures::BaseMonster& MonsterSpawner::Spawn(config::MonsterType type, Room& room, engine::Vector2 position,
                                              engine::Random& random) {
  const PooledMonster pooled = TakeFromPool(type);
  const config::Location& location = *context.game.Location();
  auto& factory = app::Session<combat::StatsFactory>();
  const config::TowerLocation* floor = location.AsTower();
  // On a tower floor, the floor itself also goes into the stats, not just id and level.
  const auto stats = floor ? factory.GetTowerMonster(pooled.id, location.level, *floor)
                           : factory.GetMonster(pooled.id, location.level);
  Place(pooled.monster, stats, room, position, random);
  pooled.monster.Spawn(room);
  return pooled.monster;
}

creatures::BaseMonster& MonsterSpawner::SpawnElite(config::MonsterType type, Room& room, engine::Vector2 position,
                                                   engine::Random& random) {
  const PooledMonster pooled = TakeFromPool(type);
  const auto stats = app::Session<combat::StatsFactory>().GetEliteMonster(pooled.id, context.game.Location()->level);
  Place(pooled.monster, stats, room, position, random);
  // Elite monsters start with SpawnAlarmed() where the others use Spawn(), and their stats don't
  // depend on a tower floor.
  pooled.monster.SpawnAlarmed(room);
  return pooled.monster;
}

// Without a boss name, only an arena gets an opponent; other locations return before anything is
// drawn from the game's random numbers. An arena takes precedence over a boss name. The check for
// spawn points comes first because both routines use spawns[0], and its exception goes directly to
// the caller.
void SpawnBoss(Room& room, const RunContext& context) {
  const config::Location& location = *context.game.Location();
  const auto* arena = dynamic_cast<const model::ArenaLocation*>(&location);
  if (location.boss.empty() && !arena) return;
  if (room.spawns.empty()) throw std::runtime_error(room.Owner().Name() + " has no monster spawns");
  const engine::Random random(context.game.gameRnd.Next());
  if (arena)
    PlaceOpponent(room, context, arena->opponent, random);
  else
    PlaceBoss(room, context, random);
}

}  // namespace run
