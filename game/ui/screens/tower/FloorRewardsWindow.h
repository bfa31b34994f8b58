#pragma once
#include "engine/ui/Label.h"
#include "game/ui/windows/Window.h"

namespace config {
struct TowerLocation;
}

namespace ui {

class CellView;

// The rewards for clearing a floor of the tower.
class FloorRewardsWindow : public Window {
 public:
  static void Describe(engine::Description<FloorRewardsWindow>& d);
  std::string_view WindowName() const override { return "TowerLevel"; }  // for analytics

  void Show(const config::TowerLocation& newFloor);

 private:
  void Refresh() override;

  const config::TowerLocation* floor = nullptr;
  engine::Ref<engine::Label> title;
  engine::Ref<CellView> reward;  // template for all rewards
};

}  // namespace ui
