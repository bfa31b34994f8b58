/*
 * Passes drags on the interface's background to the camera, which is fetched anew for each event.
 */
#include "game/world/RaycastHandler.h"

#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/model/PlayerPrefsWrapper.h"
#include "game/presentation/CameraControl.h"

namespace world {

namespace {
presentation::CameraControl& Camera() {
  return *app::App::Game().Camera();
}
}  // namespace

void RaycastHandler::OnEnable() {
  // The saved setting replaces the value of Swipe whenever the component is enabled.
  Swipe = model::PlayerPrefsWrapper::RaycasterSwipe.Get();
  engine::Interface::Current().SetBackground(Owner());
}

void RaycastHandler::OnPossibleDrag(const engine::PointerEvent&) {
  Camera().OnInitializePotentialDrag();
}

void RaycastHandler::OnBeginDrag(const engine::PointerEvent& event) {
  Camera().OnBeginDrag(event.position);
}

void RaycastHandler::OnDrag(const engine::PointerEvent& event) {
  // Without Swipe, the camera still hears of a drag's beginning and end, but not of the movement
  // between them.
  if (Swipe) Camera().OnDrag(event.position);
}

void RaycastHandler::OnEndDrag(const engine::PointerEvent&) {
  Camera().OnEndDrag();
}

}  // namespace world
