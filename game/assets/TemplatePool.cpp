/*
 * Keeps used copies of templates under one root object in the persistent scene and hands them out
 * again, last in, first out. A copy leaves its list when Take returns it, and is listed again only
 * through Put, so whoever holds it must give it back for it to be reused.
 */
#include "game/assets/TemplatePool.h"

#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/World.h"

namespace assets {

namespace {

engine::Object& PoolRoot() {
  engine::Scene& persistentScene = engine::World::Current().PersistentScene();
  engine::Object* root = persistentScene.Find("Pool");
  return root ? *root : persistentScene.AddObject("Pool");
}

}  // namespace

PoolableBehaviour* TemplatePool::Take(const std::string& path) {
  if (path.empty()) throw std::invalid_argument("Can't get a pooled object: the path is empty");
  const std::string key = engine::Lowered(path);
  // Adds an empty list for a path that is asked for the first time.
  Copies& copies = inactiveCopies[key];
  while (!copies.empty()) {
    const engine::Ref<PoolableBehaviour> last = std::move(copies.back());
    copies.pop_back();
    if (last) return last.Get();  // pooled copies may have been destroyed in the meantime
  }
  return MakeCopy(key);
}

PoolableBehaviour* TemplatePool::MakeCopy(const std::string& path) {
  const engine::Object* original = assets.Template(path);
  if (!original || !original->Get<PoolableBehaviour>()) return nullptr;
  engine::Object& copy = engine::Instantiate(*original, &PoolRoot(), [&](engine::Object& newCopy) {
    newCopy.SetActive(false);
    auto& pooled = newCopy.Need<PoolableBehaviour>();
    // Put needs this path to choose the list, so it must not change while the copy is in use.
    pooled.resourcePath = path;
    pooled.pool = this;
  });
  return copy.Get<PoolableBehaviour>();
}

void TemplatePool::Put(PoolableBehaviour& used) {
  used.OnPutToPool();
  if (used.Owner().Parent() != &PoolRoot()) used.Owner().SetParent(&PoolRoot());
  inactiveCopies[engine::Lowered(used.resourcePath)].push_back(used);
}

}  // namespace assets
