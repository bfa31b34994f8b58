#pragma once
#include <memory>

#include "game/loading/ModuleLoadingQueue.h"

namespace loading {

// What the states of the flow have to load: each appends its modules, also while the queue runs. The start of the game
// leaves a part of its bar to the states that follow, as a queue within the queue; after it, a state that has something
// to load creates a new one.
class GlobalLoadingQueue {
 public:
  static void Create();  // the old one is dropped
  static void Cancel();  // nothing more of it is done

  static void AddModule(std::shared_ptr<ILoadableGameModule> module);
  static void LeaveRest(float weight);  // to what is added from here on
  static void LoadModule();

  static const std::shared_ptr<ModuleLoadingQueue>& Root();  // whose progress the player sees
};

}  // namespace loading
