#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Label.h"

namespace ui {

// The scrolls that the hero has, and the button for the boss portal that they open. Hidden in rooms from which no
// portal leads to the boss. While the bag is full, the button warns that gear gets sold.
class BossPortalView : public engine::Component {
 public:
  static void Describe(engine::Description<BossPortalView>& d);
  void Refresh();  // call this when the dungeon or the language has changed
  void OnLateUpdate() override;

  bool CanPress() const;  // only once the bar has filled up
  void OnPortalButtonClick();

 private:
  engine::Ref<engine::Object> scrolls, portal, fullBag;
  engine::Ref<engine::Label> labelDungeon;
  engine::Ref<engine::Bar> slider;
};

}  // namespace ui
