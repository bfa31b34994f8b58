#pragma once
#include "game/devtools/panels/DeveloperPanel.h"
#include "game/presentation/camera/CameraControl.h"

namespace devtools {

// Sets the camera and the time while the game runs. The camera returns to its place when the panel closes.
class TestingTools : public DeveloperPanel {
 public:
  TestingTools() : DeveloperPanel("Camera", engine::Key::F2) {}

 protected:
  void Show() override;
  bool LetsPlay() const override { return true; }
  void OnClosed() override;

 private:
  presentation::CameraControl::Pose pose;
};

}  // namespace devtools
