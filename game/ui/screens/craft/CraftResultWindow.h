#pragma once
#include <string>

#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/model/loot/LootPiece.h"
#include "game/ui/common/CellView.h"
#include "game/ui/windows/Window.h"

namespace ui {

// Shows what the player has just crafted, recycled or won. Confirming it can also show a toast.
class CraftResultWindow : public Window {
 public:
  static void Describe(engine::Description<CraftResultWindow>& d);
  std::string_view WindowName() const override { return "CraftResult"; }

  void Show(model::ShownLoot results, std::string newToast = {}, std::string newText = {});
  void Agree();

 private:
  void Refresh() override;
  std::string Summary() const;  // name and bonuses of a single item; empty if `Show` got a text
  std::string Details() const;  // the names of all items, and that text; shown if there is no summary

  model::ShownLoot items;
  std::string toast, text;
  engine::Ref<engine::Panel> content;
  engine::Ref<engine::Label> summary, description;  // next to the item; below all items
  engine::Ref<CellView> cell;
};

}  // namespace ui
