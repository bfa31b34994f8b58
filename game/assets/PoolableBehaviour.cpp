/*
 * Switches a pooled object on and off through its owner's active state, and lets a copy return
 * itself through `pool`, which must be set.
 */
#include "game/assets/PoolableBehaviour.h"

#include "engine/scene/Description.h"
#include "game/assets/TemplatePool.h"

namespace assets {

void PoolableBehaviour::Describe(engine::Description<PoolableBehaviour>& d) {
  FIELDS(resourcePath);
}

void PoolableBehaviour::OnGetFromPool() {
  Owner().SetActive(true);
}

void PoolableBehaviour::OnPutToPool() {
  Owner().SetActive(false);
}

void PoolableBehaviour::ReturnToPool() {
  pool->Put(*this);
}

}  // namespace assets
