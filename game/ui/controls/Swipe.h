#pragma once
#include "engine/scene/Action.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

// An area that the player can drag to either side: <Swipe onLeft="Album.Next" onRight="Album.Previous"/>. Each drag
// runs an action once, as soon as the pointer has moved far enough.
class Swipe : public engine::Component, public engine::DragHandler {
 public:
  static void Describe(engine::Description<Swipe>& d);
  void OnBeginDrag(const engine::PointerEvent&) override { isDone = false; }
  void OnDrag(const engine::PointerEvent& event) override;

 private:
  engine::Action onLeft, onRight;
  bool isDone = false;  // the current drag has run its action
};

}  // namespace ui
