#pragma once
#include "game/devtools/panels/DeveloperPanel.h"
#include "game/presentation/camera/CameraControl.h"

namespace devtools {

// Adjusts the camera and the game's speed while the game runs. Closing the panel resets the camera, but keeps drawing
// the creatures' paths if that is on.
class CameraPanel : public DeveloperPanel {
 public:
  CameraPanel() : DeveloperPanel("Camera", engine::Key::F2) {}
  void OnLateUpdate() override;

 protected:
  void Show() override;
  bool AllowsGameInput() const override { return true; }
  void OnClosed() override;

 private:
  presentation::CameraControl::Pose pose;
  bool showsPaths = false;
};

}  // namespace devtools
