/*
 * Leaves a returned monster to its own OnPutToPool and stores nothing.
 */
#include "game/assets/MonstersLocalPool.h"

#include "game/creatures/BaseMonster.h"

namespace assets {

void MonstersLocalPool::Put(creatures::BaseMonster& monster) {
  monster.OnPutToPool();
}

}  // namespace assets
