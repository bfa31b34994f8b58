#pragma once
#include "engine/render/drawing/Camera.h"
#include "engine/scene/Component.h"

namespace engine {

// The eye of a scene: it sees from its object's place, along its forward direction.
class CameraView : public Component {
 public:
  float fieldOfView = 39.1f;         // degrees from top to bottom
  bool keepsWidth = false;           // a window narrower than 16:9 shows as much from side to side, and more above
  Vector3 focus;                     // in the world, what it is about: the light and the shadows are best there
  Vector3 toSecondFocus;             // from the focus: walls give way there, too
  std::optional<Matrix> projection;  // in place of the usual one

  static void Describe(Description<CameraView>& d);
  void OnEnable() override;
  void OnDisable() override;

  Camera View() const;        // for a picture of the screen's size
  static CameraView* Main();  // the one enabled last, or none
};

}  // namespace engine
