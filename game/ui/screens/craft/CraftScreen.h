#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/config/GearType.h"
#include "game/config/Rarity.h"
#include "game/ui/windows/Screen.h"

namespace model {
class Gear;
}

namespace ui {

class CellView;
class ItemCraftIngredientView;
class PriceLabel;
class Tabs;

// Crafts new gear from materials and gold: any slot, any rarity, at the hero's level.
class CraftScreen : public Screen {
 public:
  static void Describe(engine::Description<CraftScreen>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "Craft"; }

  void Open() override;  // with a common helmet
  void Craft();

 private:
  void Refresh() override;
  // The piece without its random attributes
  static std::shared_ptr<model::Gear> Preview(config::GearTypeEnum type, config::RarityEnum rarity);
  void ShowChosen(const model::Gear& gear);

  config::GearTypeEnum slot = config::GearTypeEnum::Helmet;
  engine::Ref<Tabs> tabs;
  engine::Ref<engine::Object> cards;  // children named after the slots
  engine::Ref<engine::Panel> chosen;
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> title, kind, bonus, description;
  engine::Ref<ItemCraftIngredientView> ingredient;  // template for all ingredients
  engine::Ref<engine::Button> craft;
  engine::Ref<PriceLabel> price;
};

}  // namespace ui
