#pragma once
#include "engine/render/drawing/Camera.h"
#include "engine/scene/Component.h"

namespace engine {

// A scene's camera. It is at its object's position and looks along the object's forward direction.
class CameraView : public Component {
 public:
  float fieldOfView = 39.1f;         // vertical, in degrees; 64.5 horizontally at 16:9
  bool keepsWidth = false;           // in a window narrower than 16:9, show the same width and more above and below
  Vector3 focus;                     // world position of the main subject, where shadows and lamps matter most
  Vector3 toSecondFocus;             // offset from the focus to a second point that walls must not hide
  std::optional<Matrix> projection;  // replaces the usual one if set

  static void Describe(Description<CameraView>& d);
  void OnEnable() override;
  void OnDisable() override;

  Camera View() const;        // for an image of the screen's size
  static CameraView* Main();  // the one enabled last; null if there is none
};

}  // namespace engine
