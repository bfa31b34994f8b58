#include "game/loading/GlobalLoadingQueue.h"

#include "engine/core/PerWorld.h"

namespace loading {

namespace {

struct Chain {
  std::shared_ptr<ModuleLoadingQueue> root = std::make_shared<ModuleLoadingQueue>();
  std::shared_ptr<ModuleLoadingQueue> queue = root;
  bool isClosed = false;
};

engine::PerWorld<Chain> chain;

}  // namespace

void GlobalLoadingQueue::Create() {
  *chain = {};
}

void GlobalLoadingQueue::Cancel() {
  chain->root->Cancel();
}

void GlobalLoadingQueue::AddModule(std::shared_ptr<ILoadableGameModule> module, bool silent) {
  chain->queue->AddModule(std::move(module), silent);
}

void GlobalLoadingQueue::CloseWithQueue(float queueLoadingWeight, bool silent) {
  const auto inner = std::make_shared<ModuleLoadingQueue>();
  inner->SetLoadingWeight(queueLoadingWeight);
  AddModule(inner, silent);
  chain->queue = inner;
}

void GlobalLoadingQueue::CloseWithModule() {
  AddModule(std::make_shared<ActionModule>(1.0f));
  Close();
}

void GlobalLoadingQueue::Close() {
  chain->isClosed = true;
}
bool GlobalLoadingQueue::IsClosed() {
  return chain->isClosed;
}
void GlobalLoadingQueue::LoadModule() {
  chain->root->LoadModule();
}

const std::shared_ptr<ModuleLoadingQueue>& GlobalLoadingQueue::Root() {
  return chain->root;
}
const std::shared_ptr<ModuleLoadingQueue>& GlobalLoadingQueue::Queue() {
  return chain->queue;
}

}  // namespace loading
