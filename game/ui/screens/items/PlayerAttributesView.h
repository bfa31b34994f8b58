#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/ui/windows/View.h"

namespace ui {

// What the hero is worth: his power and where it comes from, his life and what he deals.
class PlayerAttributesView : public View {
 public:
  static void Describe(engine::Description<PlayerAttributesView>& d);
  void OnEnable() override;

 private:
  void Refresh() override;

  engine::Connection changes;  // each run has a hero of its own
  engine::Ref<engine::Label> power, hpText, attackText;
  engine::Ref<engine::Icon> weapon;
  engine::Ref<engine::Object> mainStats;
};

}  // namespace ui
