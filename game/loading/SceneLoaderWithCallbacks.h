#pragma once
#include <functional>

namespace loading {

// The two loads that replace everything: the restart of the game, and the scene that tells of a lost connection. They
// end the loading that is under way. While one is under way a second is ignored, with its callback.
class SceneLoaderWithCallbacks {
 public:
  using Callback = std::function<void()>;

  static void Init();
  static void LoadInit(Callback callback = {});
  static void LoadConnectionLost(Callback callback = {});
};

}  // namespace loading
