#pragma once
#include <optional>

#include "engine/ui/Bar.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "game/model/loot/RunLoot.h"
#include "game/ui/screens/results/ResultWindow.h"

namespace online {
enum class RewardSource;
}

namespace ui {

class CellView;

// What the window says after a victory. All texts are terms.
struct Victory {
  const char* line = "";  // below the title; for `ResultWindow::FormatText`

  const char *backIcon = "", *back = "", *next = "";  // for the buttons of `ResultWindow`
  bool (*hasNext)() = [] { return true; };  // false after the last floor of the tower: then the button is disabled

  // In the arena, the game server grants the reward. This is how it calls it.
  std::optional<online::RewardSource> given = {};
};

// Shows what the hero has won. The experience and the gold count up first, then the items appear one after the other.
class VictoryWindow : public ResultWindow {
 public:
  static void Describe(engine::Description<VictoryWindow>& d);
  std::string_view WindowName() const override { return "BossDefeated"; }

  void Show(const Victory& newVictory);                             // after a fight in the current location
  void Show(model::VictoryReward won, std::string_view finalLine);  // if the player has skipped the fight
  void OnUpdate() override;

 private:
  void Refresh() override;
  void RefreshItems();
  void ShowGains();

  model::VictoryReward reward;
  Victory victory;
  std::string lineOfSkippedFight;  // translated
  float shownFor = 0;              // real seconds
  engine::Ref<engine::Label> line, level, experience, gold, count;
  engine::Ref<engine::Bar> progress;  // towards the next level
  engine::Ref<engine::ScrollRect> items;
  engine::Ref<CellView> item;  // template for all items
  engine::Ref<engine::Icon> backIcon;
};

}  // namespace ui
