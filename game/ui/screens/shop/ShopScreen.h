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
class Tabs;
class TimerView;

// The shop has four sections, each with a tab. At first it shows all of them, one below the other, and the tab of the
// section in view is highlighted. Once the player selects a tab, only that section remains. Next to the tabs are notes
// on the current section.
class ShopScreen : public Screen {
 public:
  static void Describe(engine::Description<ShopScreen>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "Shop"; }

  void Open() override;
  // The sections in which the player buys gold or crystals.
  void ShowSection(config::CurrencyEnum currency);      // as if the player had selected its tab
  bool IsShowing(config::CurrencyEnum currency) const;  // only this section

 private:
  void Refresh() override;
  void HighlightTabInView();
  void StartAtTop();
  void RefreshSections();
  void RefreshGoods();
  void RefreshNotes();

  bool showsAll = true;                          // otherwise only the section of the selected tab
  const config::Promotion* promotion = nullptr;  // null if none is running
  engine::Ref<Tabs> tabs;                        // children named after the sections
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
