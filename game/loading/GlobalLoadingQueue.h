#pragma once
#include <memory>

#include "game/loading/ModuleLoadingQueue.h"

namespace loading {

// The loading queue that the states of the game flow share. During startup, each state adds its modules while the queue
// is running, and `ReserveWeight` keeps part of the progress bar free for them. Later, a state that has something to
// load calls `Create` first.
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
