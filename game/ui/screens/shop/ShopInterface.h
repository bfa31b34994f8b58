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

// All that is sold, in four sections. At first they lie one below the other, beginning with the market; a tab leaves
// only its own. What the player should know of the section that he looks at stands beside the tabs.
class ShopInterface : public Screen {
 public:
  static void Describe(engine::Description<ShopInterface>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "Shop"; }

  void Open() override;
  void ShowSection(config::CurrencyEnum sold);  // gold or crystals, alone
  bool IsShowing(config::CurrencyEnum sold) const;

 private:
  void Refresh() override;
  void FollowSight();
  void ShowSections();
  void ShowGoods();
  void ShowNotes();

  bool showsAll = true;
  const config::Promotion* promotion = nullptr;  // none runs
  engine::Ref<TabsHolder> tabs;                  // named like the sections
  engine::Ref<engine::Object> notes;             // as well, where there is something to say
  engine::Ref<engine::ScrollRect> scroll;
  engine::Ref<engine::Label> luck, promotionName;
  engine::Ref<TimerView> luckTimer, promotionTimer;
  engine::Ref<ShopAdCardView> crystalVideo, goldVideo;
  engine::Ref<ShopItemCardView> good;  // these four are the patterns of all
  engine::Ref<ShopCurrencyCardView> crystalPack, goldPack;
  engine::Ref<SpecialShopProductCardView> special;
  engine::Ref<engine::Object> nothingSpecial;
};

}  // namespace ui
