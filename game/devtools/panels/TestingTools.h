#pragma once
#include <array>

#include "engine/scene/Component.h"

namespace devtools {

// Sets the camera and the time while the game runs. Open, it governs both; what it has not saved is lost when it
// closes.
class TestingTools : public engine::Component {
 public:
  void OnStart() override;
  void OnUpdate() override;
  void OnLateUpdate() override;

  void OnOff();
  void SetPrefs() const;  // saves what it shows
  void GetPrefs();

 private:
  void Show();

  bool isOpen = false;
  float timeScale = 1, distance = 0, angle = 0, fov = 0, offset = 0;
  std::array<bool, 10> choices{};
};

}  // namespace devtools
