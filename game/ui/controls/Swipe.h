#pragma once
#include "engine/scene/Action.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

// An area that the player can drag to either side: <Swipe onLeft="Album.Next" onRight="Album.Previous"/>. Each drag
// runs an action once, as soon as the pointer has moved far enough. A shorter drag still counts as a click on what is
// there.
class Swipe : public engine::Component, public engine::DragHandler {
 public:
  static void Describe(engine::Description<Swipe>& d);
  void OnPossibleDrag(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnEndDrag(const engine::PointerEvent& event) override;

 private:
  engine::Action onLeft, onRight;
  engine::Ref<engine::Object> pressed;
  bool isDone = false;  // the current drag has run its action
};

}  // namespace ui
