#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "game/config/Currency.h"
#include "game/ui/windows/Screen.h"

namespace config {
struct Promotion;
}

namespace ui {

class ShopAdCardView;
class ShopCurrencyCardView;
class ShopItemCardView;
class SpecialShopProductCardView;
class TabsHolder;
class TimerView;

// The shop, in four sections. At first it shows all of them one below the other, starting with the market; selecting a
// tab leaves only that section. Notes on the current section appear next to the tabs.
class ShopInterface : public Screen {
 public:
  static void Describe(engine::Description<ShopInterface>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "Shop"; }

  void Open() override;
  void ShowSection(config::CurrencyEnum sold);  // shows only gold or only crystals
  bool IsShowing(config::CurrencyEnum sold) const;

 private:
  void Refresh() override;
  void UpdateTabFromScroll();
  void ShowSections();
  void ShowGoods();
  void ShowNotes();

  bool showsAll = true;
  const config::Promotion* promotion = nullptr;  // null if none is running
  engine::Ref<TabsHolder> tabs;                  // children named after the sections
  engine::Ref<engine::Object> notes;             // likewise, but not every section has one
  engine::Ref<engine::ScrollRect> scroll;
  engine::Ref<engine::Label> luck;  // makes discounts on the market more likely
  engine::Ref<engine::Label> promotionName;
  engine::Ref<TimerView> luckTimer, promotionTimer;
  engine::Ref<ShopAdCardView> crystalVideo, goldVideo;
  engine::Ref<ShopItemCardView> good;  // this one and the next three are templates
  engine::Ref<ShopCurrencyCardView> crystalPack, goldPack;
  engine::Ref<SpecialShopProductCardView> special;
  engine::Ref<engine::Object> nothingSpecial;
};

}  // namespace ui
