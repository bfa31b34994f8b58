#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/ui/windows/View.h"

namespace ui {

// The hero's main stats: power and its sources, health and damage.
class MainStatsView : public View {
 public:
  static void Describe(engine::Description<MainStatsView>& d);
  void OnEnable() override;

 private:
  void Refresh() override;

  engine::Connection changes;  // reconnected when shown, because each run creates a new hero
  engine::Ref<engine::Label> power, hpText, attackText;
  engine::Ref<engine::Icon> weapon;
  engine::Ref<engine::Object> mainStats;
};

}  // namespace ui
