/*
 * Keeps the enabled cameras in order of enabling and turns the chosen one into a Camera for the
 * current screen size. Disabling the main camera hands over to the one enabled before it.
 */
#include "engine/render/components/CameraView.h"

#include <algorithm>

#include "engine/core/PerWorld.h"
#include "engine/render/device/Screen.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {
PerWorld<std::vector<CameraView*>> cameras;
}

void CameraView::Describe(Description<CameraView>& d) {
  FIELDS(fieldOfView, keepsWidth, focus);
}

void CameraView::OnEnable() {
  cameras->push_back(this);
}

void CameraView::OnDisable() {
  std::erase(*cameras, this);
}

// How much narrower than 16:9 the window is; 1 if it isn't.
static float Narrowness() {
  const Vector2 size = Screen::Size();
  return std::max(1.0f, size.y * 16 / (size.x * 9));
}

Camera CameraView::View() const {
  // Widens the tangent, not the angle, because the picture's extent grows with the tangent. In a
  // square window, 39.1 degrees become about 64.5, which keeps the width of 16:9.
  const float half = std::tan(fieldOfView / 2 * degreesToRadians) * (keepsWidth ? Narrowness() : 1);
  return {.position = Owner().Position(),
          .rotation = Owner().Rotation(),
          .fieldOfView = 2 * std::atan(half) * radiansToDegrees,
          .size = Screen::Size(),
          .projection = projection};
}

CameraView* CameraView::Main() {
  return cameras->empty() ? nullptr : cameras->back();
}

}  // namespace engine
