#pragma once
#include "engine/ui/PointerEvent.h"

namespace run {

// Handles pointer input on the dungeon view, wherever no UI element covers it: dragging turns the camera, and a tap
// uses or breaks an item in the hero's room.
class DungeonInput : public engine::Component, public engine::ClickHandler, public engine::DragHandler {
 public:
  void OnEnable() override;

  bool swipe = true;  // whether dragging turns the camera

  void OnPointerClick(const engine::PointerEvent& event) override;
  void OnPossibleDrag(const engine::PointerEvent& event) override;
  void OnBeginDrag(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnEndDrag(const engine::PointerEvent& event) override;
};

}  // namespace run
