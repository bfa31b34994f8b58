#pragma once
#include <memory>

#include "game/loading/ModuleLoadingQueue.h"

namespace loading {

// The chain of queues that starts the game. Each state of the flow appends its modules to the innermost queue while
// the chain runs, and may close it with a further queue for the states to come. Once a chain has its final module, the
// next state that has something to load creates a new one.
class GlobalLoadingQueue {
 public:
  static void Create();  // a new chain; the old one is dropped
  static void Cancel();  // nothing more of the chain is done

  static void AddModule(std::shared_ptr<ILoadableGameModule> module, bool silent = false);
  static void CloseWithQueue(float queueLoadingWeight, bool silent = false);
  static void CloseWithModule();
  static void Close();
  static bool IsClosed();
  static void LoadModule();

  static const std::shared_ptr<ModuleLoadingQueue>& Root();   // the outermost, whose progress the player sees
  static const std::shared_ptr<ModuleLoadingQueue>& Queue();  // the innermost
};

}  // namespace loading
