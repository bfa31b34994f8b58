#pragma once
#include <functional>
#include <memory>

#include "game/ui/common/PriceLabel.h"
#include "game/ui/screens/items/GearCard.h"
#include "game/ui/windows/Window.h"

namespace ui {

// A piece of gear from the inventory, next to the piece it would replace. The player can equip, sell or recycle it.
class InventoryItemInfoWindow : public Window {
 public:
  static void Describe(engine::Description<InventoryItemInfoWindow>& d);
  std::string_view WindowName() const override { return "ItemInfo"; }

  void Show(std::shared_ptr<model::Gear> newGear);
  void Equip();
  void Sell();
  void Recycle();

 private:
  void Refresh() override;
  void AskIfPrecious(const std::string& operation, std::function<void()> proceed);

  std::shared_ptr<model::Gear> gear;
  engine::Ref<GearCard> card, worn;
  engine::Ref<PriceLabel> price;
  engine::Ref<engine::Object> equip;
};

}  // namespace ui
