#pragma once
#include "engine/ui/Button.h"
#include "game/ui/screens/items/RarityRow.h"
#include "game/ui/windows/Window.h"

namespace ui {

// The number of pieces of one rarity in the inventory, and the button to sell or recycle them all.
class OperationRarityBlock : public RarityRow {
 public:
  static void Describe(engine::Description<OperationRarityBlock>& d);
  void Show(config::RarityEnum rarity, size_t pieces, std::string_view buttonLabel);
  void OnAction();

 private:
  engine::Ref<engine::Label> quantity, buttonText;
  engine::Ref<engine::Button> button;
};

// Sells or recycles all gear of one rarity in the inventory.
class AllItemOperationWindow : public Window {
 public:
  enum class OperationType { Sell, Recycle };

  static void Describe(engine::Description<AllItemOperationWindow>& d);
  std::string_view WindowName() const override { return "AllItemOperationView"; }
  void Show(OperationType newOperation);
  void Ask(config::RarityEnum rarity);  // asks the player to confirm

 private:
  void Refresh() override;
  void SellAll(config::RarityEnum rarity);
  void RecycleAll(config::RarityEnum rarity);

  OperationType operation{};
  engine::Ref<engine::Label> title;
  engine::Ref<OperationRarityBlock> block;  // template for all rarities
};

}  // namespace ui
