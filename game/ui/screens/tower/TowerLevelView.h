#pragma once
#include "engine/ui/Label.h"
#include "game/ui/windows/Window.h"

namespace config {
struct TowerLocation;
}

namespace ui {

class CellView;

// What a floor of the tower brings whoever clears it.
class TowerLevelView : public Window {
 public:
  static void Describe(engine::Description<TowerLevelView>& d);
  std::string_view WindowName() const override { return "TowerLevel"; }

  void Show(const config::TowerLocation& shown);

 private:
  void Refresh() override;

  const config::TowerLocation* floor = nullptr;
  engine::Ref<engine::Label> title;
  engine::Ref<CellView> reward;  // the pattern of all
};

}  // namespace ui
