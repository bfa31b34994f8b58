#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/ui/windows/View.h"

namespace ui {

// The inventory button. Its badge shows how many new pieces are better than what the hero wears, or that the inventory
// is full.
class InventoryButtonView : public View {
 public:
  static void Describe(engine::Description<InventoryButtonView>& d);
  void OnCreate() override;

 private:
  void Refresh() override;

  engine::Ref<engine::Panel> badge;
  engine::Ref<engine::Label> text;
};

}  // namespace ui
