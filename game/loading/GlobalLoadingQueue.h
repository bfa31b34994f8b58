#pragma once
#include <memory>

#include "game/loading/ModuleLoadingQueue.h"

namespace loading {

// The loading queue that the states of the game flow share. Each state adds its modules, even while the queue is
// running. Startup reserves part of its progress bar for the states that follow, as a queue within the queue. Later, a
// state that has something to load creates a new queue.
class GlobalLoadingQueue {
 public:
  static void Create();  // replaces the old queue
  static void Cancel();  // drops the remaining modules

  static void AddModule(std::shared_ptr<ILoadableGameModule> module);
  static void ReserveWeight(float weight);  // reserves this weight for all modules added from now on
  static void LoadModule();

  static const std::shared_ptr<ModuleLoadingQueue>& Root();  // for showing its progress to the player
};

}  // namespace loading
