#pragma once
#include <memory>
#include <vector>

#include "engine/ui/Label.h"
#include "game/model/items/Stackable.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/controls/Tabs.h"
#include "game/ui/windows/Screen.h"

namespace ui {

// The inventory, sorted from best to worst. When the player leaves a tab, everything in it is marked as seen, except
// during a lesson that darkens the screen.
class InventoryScreen : public Screen {
 public:
  static void Describe(engine::Description<InventoryScreen>& d);
  void OnCreate() override;
  void Open() override;      // on the tab with all gear, if some of it is new
  void OnClosed() override;  // OnDisable would be too late: by then, a lesson no longer darkens the screen
  std::string_view WindowName() const override { return "Inventory"; }

  void ShowEquipments() { tabs->SelectTab("Equipment"); }
  void ShowResources() { tabs->SelectTab("Resources"); }
  engine::Object* CellOf(const model::Item& item);  // scrolls to the item first; null if the tab doesn't list it
  engine::Object* LastCell();                       // likewise, for the last item on the tab
  // Highlights this gem instead of the one that the player has pressed. For a window that continues with another gem,
  // after an upgrade for example.
  void Highlight(const model::Gem& gem);

  void Sell();
  void Recycle();
  void Auto();

 private:
  using Items = std::vector<std::shared_ptr<model::Item>>;

  void Refresh() override;
  void ChangeTab();
  void MarkSeen();
  void Press(int index);

  Items items;                               // on this tab, in display order
  std::shared_ptr<model::Item> highlighted;  // the item whose window is open; null without one
  engine::Ref<Tabs> tabs;
  engine::Ref<ScrolledGrid> grid;
  engine::Ref<engine::Label> count, hint;
};

}  // namespace ui
