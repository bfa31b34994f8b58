/*
 * Keeps the enabled cameras of each world in the order in which they were enabled and turns one
 * into the plain Camera that a picture is drawn with.
 */
#include "engine/render/CameraView.h"

#include "engine/core/PerWorld.h"
#include "engine/render/Screen.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {
PerWorld<std::vector<CameraView*>> cameras;
}

void CameraView::Describe(Description<CameraView>& d) {
  d.Field("fieldOfView", &CameraView::fieldOfView);
  d.Field("focus", &CameraView::focus);
}

void CameraView::OnEnable() {
  cameras->push_back(this);
}

void CameraView::OnDisable() {
  std::erase(*cameras, this);
}

Camera CameraView::View() const {
  return {.position = Owner().Position(),
          .rotation = Owner().Rotation(),
          .fieldOfView = fieldOfView,
          .size = Screen::Size(),
          .projection = projection};
}

CameraView* CameraView::Main() {
  // The camera enabled last wins; when it is disabled, the one before it takes over again.
  return cameras->empty() ? nullptr : cameras->back();
}

}  // namespace engine
