#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Label.h"

namespace ui {

// The scrolls collected so far, and the button for the boss portal that they open. Hidden where no portal can be
// opened. While the bag is full, the button warns that the boss's gear will be sold.
class BossPortalView : public engine::Component {
 public:
  static void Describe(engine::Description<BossPortalView>& d);
  void Refresh(bool teleportationEnabled);
  void Refresh() { Refresh(isTeleportationEnabled); }
  void OnUpdate() override;

  bool CanPress() const;  // only once the bar has filled up
  void OnPortalButtonClick();

 private:
  engine::Ref<engine::Object> scrolls, portal, fullBag;
  engine::Ref<engine::Label> labelDungeon;
  engine::Ref<engine::Bar> slider;
  bool isTeleportationEnabled = true;
  float progress = 0;  // 0 to 1; the bar moves towards it
};

}  // namespace ui
