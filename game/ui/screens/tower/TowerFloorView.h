#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"

namespace config {
struct TowerLocation;
}
namespace model {
class Tower;
}

namespace ui {

class TowerDoor;

// One floor of the tower, beside its wall. The door tells how the hero stands to it.
class TowerFloorView : public engine::Component {
 public:
  static void Describe(engine::Description<TowerFloorView>& d);
  void Refresh(const config::TowerLocation& floor, const model::Tower& tower, bool isLast);

 private:
  engine::Ref<TowerDoor> door;
  engine::Ref<engine::Panel> plate;
  engine::Ref<engine::Label> number;
};

}  // namespace ui
