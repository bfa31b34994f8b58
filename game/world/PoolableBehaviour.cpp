/*
 * Reads two pool settings from the description, and switches the owner on when it leaves the pool
 * and off when it returns.
 */
#include "game/world/PoolableBehaviour.h"

#include "engine/scene/Description.h"

namespace world {

void PoolableBehaviour::Describe(engine::Description<PoolableBehaviour>& d) {
  d.Field("preloadNumber", &PoolableBehaviour::preloadNumber);
  d.Field("resourcePath", &PoolableBehaviour::resourcePath);
}

void PoolableBehaviour::OnGetFromPool() {
  Owner().SetActive(true);
}

void PoolableBehaviour::OnPutToPool() {
  Owner().SetActive(false);
}

}  // namespace world
