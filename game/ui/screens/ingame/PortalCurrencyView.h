#pragma once

namespace ui {

// The scrolls that the hero has gathered, and the portal to the boss that they open. It is off where no portal opens.
class PortalCurrencyView {
 public:
  void Refresh(bool teleportationEnabled);
  void Refresh() { Refresh(isTeleportationEnabled); }
  bool IsTeleportationEnabled() const { return isTeleportationEnabled; }

  float Progress() const { return progress; }  // 0 to 1
  bool CanPress() const { return isTeleportationEnabled && progress == 1 && !buttonLocked; }
  void OnPortalButtonClick();  // counts once until the next refresh

 private:
  bool isTeleportationEnabled = true;
  bool buttonLocked = false;
  float progress = 0;
};

}  // namespace ui
