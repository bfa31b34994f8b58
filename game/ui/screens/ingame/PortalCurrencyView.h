#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Label.h"

namespace ui {

// The scrolls that the hero has gathered, and the portal to the boss that they open. It is off where no portal opens.
class PortalCurrencyView : public engine::Component {
 public:
  static void Describe(engine::Description<PortalCurrencyView>& d);
  void Refresh(bool teleportationEnabled);
  void Refresh() { Refresh(isTeleportationEnabled); }
  void OnUpdate() override;

  bool CanPress() const;       // once the bar has arrived at its end
  void OnPortalButtonClick();  // counts once until the next refresh

 private:
  engine::Ref<engine::Object> scrolls, portal;
  engine::Ref<engine::Label> labelDungeon;
  engine::Ref<engine::Bar> slider;
  bool isTeleportationEnabled = true;
  bool buttonLocked = false;
  float progress = 0;  // 0 to 1; the bar glides up to it
};

}  // namespace ui
