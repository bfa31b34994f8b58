/*
 * Reuses copies of templates, so that a new one is made only when no live copy waits. Take pops
 * from the list under the lower-cased path and falls back on MakeCopy. Put finds that same list
 * again through the path that MakeCopy wrote on the copy.
 */
#include "game/assets/ResourcePool.h"

#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/World.h"

namespace assets {

namespace {

engine::Object& Shelf() {
  engine::Scene& lasting = engine::World::Current().Lasting();
  engine::Object* shelf = lasting.Find("Pool");
  return shelf ? *shelf : lasting.AddObject("Pool");
}

}  // namespace

PoolableBehaviour* ResourcePool::Take(const std::string& path) {
  if (path.empty()) throw std::invalid_argument("Can't get a pooled object: the path is empty");
  const std::string key = engine::Lowered(path);
  Waiting& copies = waiting[key];
  // Drops dead references on the way: if a live A and then a destroyed B wait, B is popped and
  // skipped, A is returned, and the list ends up empty.
  while (!copies.empty()) {
    const engine::Ref<PoolableBehaviour> last = std::move(copies.back());
    copies.pop_back();
    if (last) return last.Get();  // pooled copies may have been destroyed in the meantime
  }
  return MakeCopy(key);
}

PoolableBehaviour* ResourcePool::MakeCopy(const std::string& path) {
  const engine::Object* original = assets.Template(path);
  if (!original || !original->Get<PoolableBehaviour>()) return nullptr;
  engine::Object& copy = engine::Instantiate(*original, &Shelf(), [&](engine::Object& made) {
    made.SetActive(false);
    auto& pooled = made.Need<PoolableBehaviour>();
    pooled.resourcePath = path;
    pooled.pool = this;
  });
  return copy.Get<PoolableBehaviour>();
}

void ResourcePool::Put(PoolableBehaviour& used) {
  used.OnPutToPool();
  if (used.Owner().Parent() != &Shelf()) used.Owner().SetParent(&Shelf());
  waiting[engine::Lowered(used.resourcePath)].push_back(used);
}

}  // namespace assets
