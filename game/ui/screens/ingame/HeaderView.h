#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/config/Currency.h"

namespace ui {

// Who the hero is, how far he has come, and what he can spend.
class HeaderView : public engine::Component {
 public:
  static void Describe(engine::Description<HeaderView>& d);
  void OnCreate() override;
  void OnEnable() override;
  void OnLateUpdate() override;
  void OpenEquipment();
  void OpenSoftShop() { OpenShop(config::CurrencyEnum::Soft); }
  void OpenHardShop() { OpenShop(config::CurrencyEnum::Hard); }

 private:
  void OpenShop(config::CurrencyEnum sold) const;
  bool CanLeaveFight() const;  // else he is told so

  engine::Ref<engine::Icon> playerIcon;
  engine::Ref<engine::Label> playerName, playerLevel, soft, hard;
  engine::Ref<engine::Bar> playerLevelBar;
  std::vector<engine::Ref<engine::Object>> shopSigns;  // that there is more to be had
  int shownExperience = -1, shownSoft = -1, shownHard = -1;
};

}  // namespace ui
