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

// A floor of the tower. The wall is a component of the same object. The door shows whether the hero has cleared the
// floor.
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
