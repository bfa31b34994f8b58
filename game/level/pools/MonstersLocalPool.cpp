/*
 * Passes monsters between the game and the `MonstersResourcePool` on the same object, activating
 * them on the way out and deactivating them on the way back. `Init` stores what to load, and
 * `LoadMonsters` then uses it, so the order matters.
 */
#include "game/level/pools/MonstersLocalPool.h"

#include "game/creatures/monsters/BaseMonster.h"

namespace level {

using creatures::BaseMonster;

void MonstersLocalPool::Init(const LocationContext& context, MonstersToLoad value) {
  toLoad = std::move(value);
  Owner().Need<MonstersResourcePool>().Init(context);
}

engine::Routine MonstersLocalPool::LoadMonsters() {
  return Owner().Need<MonstersResourcePool>().Load(toLoad.signatures, toLoad.counts);
}

BaseMonster& MonstersLocalPool::GetMonster(config::MonsterClass monsterClass, config::MonsterType monsterType) {
  BaseMonster& monster = Owner().Need<MonstersResourcePool>().GetMonster({monsterClass, monsterType});
  monster.OnGetFromPool();
  return monster;
}

void MonstersLocalPool::Put(BaseMonster& monster) {
  // Bosses are destroyed instead of stored, so they never end up in the lists that `GetMonster`
  // takes from.
  if (monster.IsBoss) return monster.Owner().Destroy();
  monster.OnPutToPool();
  Owner().Need<MonstersResourcePool>().Put(monster);
}

}  // namespace level
