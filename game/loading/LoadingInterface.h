#pragma once
#include <memory>

#include "engine/ui/Bar.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/loading/Module.h"

namespace loading {

// The loading screen. Shows a module's progress from start to finish.
class LoadingInterface : public engine::Component {
 public:
  static void Describe(engine::Description<LoadingInterface>& d);
  static bool IsShown();  // whether a loading screen is covering everything else

  void AttachModule(std::shared_ptr<ILoadableGameModule> newModule);
  void DetachModule();
  void OnCreate() override;
  void OnUpdate() override;

 private:
  void Show();
  void Hide();

  engine::Ref<engine::Bar> progressBar;  // may be null, like the label
  engine::Ref<engine::Label> messageLabel;
  engine::Ref<engine::Canvas> canvas;
  bool isEnabled = false;
  std::shared_ptr<ILoadableGameModule> module;
  engine::Connection start, complete, failed;
};

}  // namespace loading
