#pragma once
#include <array>

#include "engine/scene/Component.h"
#include "game/presentation/camera/CameraControl.h"

namespace devtools {

// Sets the camera and the time while the game runs. Open, it governs both; what it has not saved is lost when it
// closes.
class TestingTools : public engine::Component {
 public:
  void OnStart() override;
  void OnUpdate() override;
  void OnLateUpdate() override;

  void OnOff();
  void SetPrefs() const;  // saves the choices that it shows
  void GetPrefs();

 private:
  void Show();

  bool isOpen = false;
  float timeScale = 1;
  presentation::CameraControl::Pose pose;
  std::array<bool, 4> choices{};
};

}  // namespace devtools
