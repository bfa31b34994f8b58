/*
 * Shows one floor of the tower by working out its status and passing it on to wall, door and
 * number plate.
 */
#include "game/ui/screens/tower/TowerFloorView.h"

#include "engine/scene/Description.h"
#include "game/config/Locations.h"
#include "game/model/modes/Tower.h"
#include "game/ui/screens/tower/TowerDoor.h"
#include "game/ui/screens/tower/TowerWall.h"

namespace ui {

namespace {

// If the next floor has index 5 and the highest reached is 8, floor 4 is completed, 5 current, 6
// to 8 unlocked and 9 locked. The current floor is recognised by address, so `floor` must be the
// same object that the tower refers to.
FloorStatus StatusOf(const config::TowerLocation& floor, const model::Tower& tower) {
  if (tower.NextFloor() == &floor) return FloorStatus::Current;
  if (floor.index < tower.NextFloorIndex()) return FloorStatus::Completed;
  return floor.index <= tower.HighestFloorIndex() ? FloorStatus::Unlocked : FloorStatus::Locked;
}

}  // namespace

void TowerFloorView::Describe(engine::Description<TowerFloorView>& d) {
  FIELDS(door, plate, number);
}

void TowerFloorView::Refresh(const config::TowerLocation& floor, const model::Tower& tower, bool isLast) {
  static const engine::Colour bright = engine::Colour::FromHex("#F0C469"), common = engine::Colour::FromHex("#8A6E42"),
                              known = engine::Colour::FromHex("#F4E9D2"), faint = engine::Colour::FromHex("#9AA6C2");
  const FloorStatus status = StatusOf(floor, tower);
  const bool isOpen = status != FloorStatus::Locked;
  auto& wall = Owner().Need<TowerWall>();
  // Comes before the plate is placed, since that position is taken from the wall's window offset.
  wall.Show(floor.index, isLast, isOpen);
  door->Refresh(status);

  plate->SetPosition({-wall.WindowOffset(), plate->Position().y});  // on the side without a window
  plate->SetEdge(status == FloorStatus::Current ? bright : common);
  number->SetText(std::to_string(floor.towerFloor));
  number->SetTint(isOpen ? known : faint);
}

}  // namespace ui
