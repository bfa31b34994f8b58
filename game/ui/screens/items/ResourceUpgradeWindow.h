#pragma once
#include <memory>

#include "game/config/Rarity.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/windows/Window.h"

namespace model {
class Resource;
}

namespace ui {

// Turns several units of a material into one of the next rarity. The player chooses which rarity to start from.
class ResourceUpgradeWindow : public Window {
 public:
  static void Describe(engine::Description<ResourceUpgradeWindow>& d);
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
  Stack OwnedStack(config::RarityEnum rarity) const;  // all that the hero has of the material
  int MaxUpgrades() const;                            // 0 if the hero doesn't have enough of the material
  void Upgrade(int times);

  Stack material;  // an empty stack that says which material it is
  config::RarityEnum fromRarity{};
  engine::Ref<engine::Object> rarities;  // cells named after the rarities
  engine::Ref<CellView> fromCell, toCell;
  engine::Ref<engine::Label> fromName, toName, needResourceText;
  engine::Ref<PriceLabel> priceOfOne, priceOfAll;
};

}  // namespace ui
