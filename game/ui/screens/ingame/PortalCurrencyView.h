#pragma once

namespace ui {

// The scrolls that the hero has gathered, and the portal to the boss that they open. It is off where no portal opens.
class PortalCurrencyView {
 public:
  void Refresh(bool teleportationEnabled) { isTeleportationEnabled = teleportationEnabled; }
  void Refresh() { Refresh(isTeleportationEnabled); }
  bool IsTeleportationEnabled() const { return isTeleportationEnabled; }

 private:
  bool isTeleportationEnabled = true;
};

}  // namespace ui
