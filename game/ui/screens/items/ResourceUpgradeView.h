#pragma once
#include <memory>

#include "game/config/Rarity.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/controls/DoubleTap.h"
#include "game/ui/windows/Window.h"

namespace model {
class Resource;
}

namespace ui {

// Turns several units of a material into one of the next rarity. The player chooses which rarity to start from.
class ResourceUpgradeView : public Window {
 public:
  static void Describe(engine::Description<ResourceUpgradeView>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "ResourceUpgrade"; }

  void Show(const model::Resource& kind);
  void UpgradeOne();
  void UpgradeAll();

 private:
  using Stack = std::shared_ptr<model::Resource>;

  void Refresh() override;
  void ShowPrices();
  void Choose(config::RarityEnum rarity);
  Stack StackOf(config::RarityEnum rarity) const;  // with the amount that the hero has
  int CountCanUpgrade() const;                     // units of the next rarity; 0 if there isn't enough
  void Upgrade(int count);

  DoubleTap taps;
  Stack from;
  engine::Ref<engine::Object> rarities;  // cells named after the rarities
  engine::Ref<CellView> fromCell, toCell;
  engine::Ref<engine::Label> fromName, toName, needResourceText;
  engine::Ref<PriceLabel> priceOfOne, priceOfAll;
};

}  // namespace ui
