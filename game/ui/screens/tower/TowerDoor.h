#pragma once
#include "engine/ui/Icon.h"

namespace ui {

enum class LocationStatusEnum { Completed, Unlocked, Locked, Current };

// The door of a floor: open behind the hero, bright where he goes next, shut above.
class TowerDoor : public engine::Element {
 public:
  static void Describe(engine::Description<TowerDoor>& d);
  void Refresh(LocationStatusEnum newStatus);
  void Paint(engine::Painter& painter) const override;

 private:
  void PaintShut(engine::Painter& painter) const;
  void PaintOpen(engine::Painter& painter) const;
  void PaintBright(engine::Painter& painter) const;

  LocationStatusEnum status = LocationStatusEnum::Locked;
  engine::Ref<engine::Icon> sign;
};

}  // namespace ui
