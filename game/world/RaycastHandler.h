#pragma once
#include "engine/ui/PointerEvent.h"

namespace world {

// The player's hand on the view of the dungeon, wherever no part of the interface lies over it: drags turn the camera,
// a tap uses or breaks a thing in the hero's room.
class RaycastHandler : public engine::Component, public engine::ClickHandler, public engine::DragHandler {
 public:
  void OnEnable() override;

  bool Swipe = true;  // drags turn the camera

  void OnPointerClick(const engine::PointerEvent& event) override;
  void OnPossibleDrag(const engine::PointerEvent& event) override;
  void OnBeginDrag(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnEndDrag(const engine::PointerEvent& event) override;
};

}  // namespace world
