#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/loading/LoadingQueue.h"

namespace loading {

// The loading screen. Covers everything while the loading queue is running, and shows how far it is.
class LoadingScreen : public engine::Component {
 public:
  static void Describe(engine::Description<LoadingScreen>& d);
  void OnCreate() override;
  void OnUpdate() override { Refresh(); }

 private:
  void Refresh();

  engine::Ref<engine::Bar> progressBar;
  engine::Ref<engine::Label> messageLabel;
};

}  // namespace loading
