#pragma once
#include <memory>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/config/GearType.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/screens/items/GearCard.h"
#include "game/ui/windows/Window.h"

namespace ui {

// The gear in one slot, next to everything in the inventory that fits there, strongest first.
class ItemChangingWindow : public Window {
 public:
  static void Describe(engine::Description<ItemChangingWindow>& d);
  void Open() override;  // scrolled to the start
  void OnClosed() override;
  std::string_view WindowName() const override { return "ItemChanging"; }

  void Show(config::GearTypeEnum type);
  void Equip(const std::shared_ptr<model::Gear>& gear);
  void Unequip();

 private:
  void Refresh() override;

  config::GearTypeEnum slotType{};
  engine::Ref<engine::Label> title, count, noItemsLabel, gems;
  engine::Ref<ScrolledGrid> inventory;
  engine::Ref<GearCard> currentItem;
  engine::Ref<engine::Button> unequipButton;
};

}  // namespace ui
