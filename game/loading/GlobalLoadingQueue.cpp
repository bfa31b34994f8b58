/*
 * Keeps one chain of nested queues per world. Loading and cancelling start at the root, while new
 * modules go to the innermost queue.
 */
#include "game/loading/GlobalLoadingQueue.h"

#include "engine/core/PerWorld.h"

namespace loading {

namespace {

struct Chain {
  std::shared_ptr<ModuleLoadingQueue> root = std::make_shared<ModuleLoadingQueue>();
  std::shared_ptr<ModuleLoadingQueue> innermost = root;
};

engine::PerWorld<Chain> chain;

}  // namespace

void GlobalLoadingQueue::Create() {
  *chain = {};
}

void GlobalLoadingQueue::Cancel() {
  chain->root->Cancel();
}

void GlobalLoadingQueue::AddModule(std::shared_ptr<ILoadableGameModule> module) {
  chain->innermost->AddModule(std::move(module));
}

void GlobalLoadingQueue::ReserveWeight(float weight) {
  const auto reserved = std::make_shared<ModuleLoadingQueue>();
  reserved->SetLoadingWeight(weight);
  // The reserved queue is itself a module of the queue before it. This must happen before
  // `innermost` changes, or the queue would be added to itself.
  AddModule(reserved);
  chain->innermost = reserved;
}

void GlobalLoadingQueue::LoadModule() {
  chain->root->LoadModule();
}

const std::shared_ptr<ModuleLoadingQueue>& GlobalLoadingQueue::Root() {
  return chain->root;
}

}  // namespace loading
