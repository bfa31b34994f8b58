#pragma once
#include <memory>
#include <vector>

#include "engine/ui/Label.h"
#include "game/model/items/Stackable.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/controls/TabsHolder.h"
#include "game/ui/windows/Screen.h"

namespace ui {

// What the hero carries, the best first. What a tab has shown is no longer new once the player leaves it.
class InventoryInterface : public Screen {
 public:
  static void Describe(engine::Description<InventoryInterface>& d);
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  std::string_view WindowName() const override { return "Inventory"; }

  void ShowEquipments() { tabs->SelectTab("Equipment"); }
  void ShowResources() { tabs->SelectTab("Resources"); }
  engine::Object* CellOf(const model::Item& thing);  // brought into sight; none if this tab doesn't list it
  engine::Object* LastCell();                        // likewise, of the least that it lists
  void Choose(const model::Resource& kind);          // marks it as the one whose window is open

  void Sell();
  void Recycle();
  void Auto();

 private:
  using Things = std::vector<std::shared_ptr<model::Item>>;

  void Refresh() override;
  void ChangeTab();
  void MarkSeen();
  void Press(int index);

  Things things;                        // as they are listed
  std::shared_ptr<model::Item> chosen;  // while its window is open
  bool isFromTop = true;                // what is shown next
  engine::Ref<TabsHolder> tabs;
  engine::Ref<ScrolledGrid> grid;
  engine::Ref<engine::Label> count, hint;
};

}  // namespace ui
