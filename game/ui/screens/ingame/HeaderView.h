#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace ui {

// Who the hero is, how far he has come, and what he can spend.
class HeaderView : public engine::Component {
 public:
  static void Describe(engine::Description<HeaderView>& d);
  void OnEnable() override;
  void OnLateUpdate() override;
  void OpenEquipment();  // not amid a boss fight, nor on the way through a portal

 private:
  engine::Ref<engine::Icon> playerIcon;
  engine::Ref<engine::Label> playerName, playerLevel, soft, hard;
  engine::Ref<engine::Bar> playerLevelBar;
  int shownExperience = -1, shownSoft = -1, shownHard = -1;
};

}  // namespace ui
