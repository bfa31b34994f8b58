/*
 * Turns the monster types of a location into monsters standing in a room. Ordinary and elite
 * monsters are taken from the monster pool and are ready when the call returns; their errors reach
 * the caller as exceptions. A boss or an arena opponent has to be loaded first, so a routine
 * finishes the work later and reports errors through OnFightFailed. Except for the opponent, all
 * of them go through Place, which sets the numbers, puts the monster in the room and wakes it.
 */
#include "game/world/level/LevelMonsters.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/Monster.h"
#include "game/combat/making/CreatureFactory.h"
#include "game/config/StuffManager.h"
#include "game/creatures/monsters/ArenaOpponent.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/Log.h"
#include "game/online/ArenaRecords.h"
#include "game/world/pools/LocationLocalPool.h"
#include "game/world/pools/MonstersLocalPool.h"
#include "game/world/rooms/Room.h"

namespace world {

namespace {

// The parameters are set and the monster is listed in the room before Spawn starts it. The random
// draws come in a fixed order, scale and then rotation, so the same seed gives the same monster;
// another draw in between would change those that follow.
creatures::BaseMonster& Place(creatures::BaseMonster& monster, const std::shared_ptr<combat::Monster>& numbers,
                              Room& room, engine::Vector2 position, bool alarmed, engine::Random& random) {
  monster.SetParameters(numbers);
  monster.Owner().SetScale(random.Range(numbers->MinScale, numbers->MaxScale));
  monster.Owner().SetPosition(room.LocalToWorld(position));
  monster.Owner().SetRotation(engine::Rotation::Euler(0, static_cast<float>(random.Next(360)), 0));
  monster.ListIn(room).push_back(monster);
  monster.Spawn(room, alarmed);
  return monster;
}

// A routine may fail after its caller has gone on, so the error is logged and raised as an event
// instead of being thrown.
void TellFailure(const LevelContext& context, const std::string& who, const std::exception& error) {
  const std::string reason = fmt::format("Can't spawn {}: {}", who, error.what());
  LOG_ERROR("{}", reason);
  context.game.OnFightFailed.Raise(reason);
}

// The context and the random generator are passed by value because the routine goes on after
// SpawnBoss has returned. The room is only a reference and must outlive the loading.
engine::Routine PlaceBoss(Room& room, LevelContext context, engine::Random random) {
  const config::DungeonLocation& location = *context.game.Location();
  combat::CreatureFactory& factory = app::Session<combat::CreatureFactory>();
  try {
    const std::string address = factory.GetMonsterParameter(location.Boss, location.Level).ResourcesPath;
    const auto boss = context.pool->SpawnBoss(address);
    co_await boss;
    creatures::BaseMonster& monster = *boss.Value();
    // Set before the monster is listed in the room, since Level::Boss finds the boss by this flag.
    monster.IsBoss = true;
    monster.Owner().SetActive(true);
    Place(monster, factory.CreateMonster(location.Boss, location.Level, true), room, room.spawns[0]->LocalPosition(),
          false, random);
  } catch (const std::exception& error) {
    TellFailure(context, location.Boss, error);
  }
}

// Another player's hero, who is alarmed from the start.
engine::Routine PlaceOpponent(Room& room, LevelContext context, std::shared_ptr<const online::ArenaBotDto> told) {
  const bool isDrow = told->Type == online::CharacterType::Drow;
  try {
    const auto made = context.pool->SpawnBoss(isDrow ? "Monsters/arena_drow" : "Monsters/arena_dwarf");
    co_await made;
    // A prefab of another class makes the cast throw, which ends in the same failure report as a
    // failed load.
    auto& opponent = dynamic_cast<creatures::ArenaOpponent&>(*made.Value());
    opponent.IsBoss = true;
    opponent.Owner().SetActive(true);
    // The opponent's data takes the place of the factory's numbers, so Place, which needs those,
    // isn't used.
    opponent.Init(*told);
    opponent.Owner().SetPosition(room.LocalToWorld(room.spawns[0]->LocalPosition()));
    opponent.ListIn(room).push_back(opponent);
    // The qualified name runs the base class's version, even if ArenaOpponent has a Spawn of its
    // own.
    opponent.BaseMonster::Spawn(room, true);
  } catch (const std::exception& error) {
    TellFailure(context, told->Name, error);
  }
}

}  // namespace

LevelMonsters::LevelMonsters(const LevelContext& context)
    : context(context),
      signatures(
          config::StuffManager(context.stuff).ClampMonsterSignatures(context.game.Location()->MonsterSignatures)) {}

// The location's signature for the type decides the class, and the two together select the id and
// the pooled monster. If several ids match, the first is used; if none does, at() throws before a
// monster is taken from the pool.
LevelMonsters::Kind LevelMonsters::Get(config::MonsterType type) {
  const auto kind = std::ranges::find(signatures, type, &config::MonsterSignature::Type);
  if (kind == signatures.end())
    throw std::runtime_error(fmt::format("The location has no monsters of type {}", engine::NameOf(type)));
  const auto ids = config::StuffManager(context.stuff).GetMonstersIdsNotResourcePath(type, kind->Class);
  return {ids.at(0), context.monsters->GetMonster(kind->Class, type)};
}

creatures::BaseMonster& LevelMonsters::Spawn(config::MonsterType type, Room& room, engine::Vector2 position,
                                             engine::Random& random) {
  const Kind kind = Get(type);
  const config::DungeonLocation& location = *context.game.Location();
  combat::CreatureFactory& factory = app::Session<combat::CreatureFactory>();
  const config::TowerLocation* floor = location.AsTower();
  // On a floor of the tower the numbers depend on the floor as well as on the level.
  const auto numbers =
      floor ? factory.GetTowerMonster(kind.id, location.Level, *floor) : factory.GetMonster(kind.id, location.Level);
  return Place(kind.monster, numbers, room, position, false, random);
}

creatures::BaseMonster& LevelMonsters::SpawnElite(config::MonsterType type, Room& room, engine::Vector2 position,
                                                  engine::Random& random) {
  const Kind kind = Get(type);
  const auto numbers = app::Session<combat::CreatureFactory>().GetEliteMonster(kind.id, context.game.Location()->Level);
  return Place(kind.monster, numbers, room, position, true, random);
}

void SpawnBoss(Room& room, const LevelContext& context) {
  const config::DungeonLocation& location = *context.game.Location();
  if (location.Boss.empty() && !location.Opponent) return;
  // Checked before a routine starts, as both of them use the first spawn without looking. Thrown
  // here, the error still reaches the caller.
  if (room.spawns.empty()) throw std::runtime_error(room.Owner().Name() + " has no monster spawns");
  // An opponent takes precedence over a boss, and only a boss draws a seed from the game's random
  // generator.
  if (location.Opponent)
    PlaceOpponent(room, context, location.Opponent);
  else
    PlaceBoss(room, context, engine::Random(context.game.GameRnd.Next()));
}

}  // namespace world
