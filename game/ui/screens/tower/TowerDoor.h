#pragma once
#include "engine/ui/Icon.h"

namespace ui {

enum class FloorStatus {
  Completed,
  Unlocked,  // reached before, but not in the current climb
  Locked,
  Current,  // the next floor
};

// The door of a floor: open once the floor is cleared, brightly lit on the next floor, closed on those above.
class TowerDoor : public engine::Element {
 public:
  static void Describe(engine::Description<TowerDoor>& d);
  void Refresh(FloorStatus newStatus);
  void Paint(engine::Painter& painter) const override;

 private:
  void PaintShut(engine::Painter& painter) const;
  void PaintOpen(engine::Painter& painter) const;
  void PaintBright(engine::Painter& painter) const;

  FloorStatus status = FloorStatus::Locked;
  engine::Ref<engine::Icon> sign;
};

}  // namespace ui
