#pragma once
#include "game/devtools/panels/DeveloperPanel.h"
#include "game/presentation/camera/CameraControl.h"

namespace devtools {

// Sets the camera and the time while the game runs. The camera returns to its place when the panel closes; the ways of
// those who walk are drawn on.
class TestingTools : public DeveloperPanel {
 public:
  TestingTools() : DeveloperPanel("Camera", engine::Key::F2) {}
  void OnLateUpdate() override;

 protected:
  void Show() override;
  bool LetsPlay() const override { return true; }
  void OnClosed() override;

 private:
  presentation::CameraControl::Pose pose;
  bool showsWays = false;
};

}  // namespace devtools
