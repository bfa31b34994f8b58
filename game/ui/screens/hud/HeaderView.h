#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/config/Currency.h"
#include "game/ui/windows/View.h"

namespace ui {

// The hero's name, portrait, level and money.
class HeaderView : public View {
 public:
  static void Describe(engine::Description<HeaderView>& d);
  void OpenEquipment();
  void OpenGoldShop() { OpenShop(config::CurrencyEnum::Soft); }
  void OpenCrystalShop() { OpenShop(config::CurrencyEnum::Hard); }

 private:
  void Refresh() override;
  void OpenShop(config::CurrencyEnum sold) const;

  engine::Ref<engine::Icon> playerIcon;
  engine::Ref<engine::Label> playerName, playerLevel, soft, hard;
  engine::Ref<engine::Bar> playerLevelBar;
  std::vector<engine::Ref<engine::Object>> shopSigns;  // plus signs next to the money; hidden until the shop opens
};

}  // namespace ui
