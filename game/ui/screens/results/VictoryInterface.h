#pragma once
#include <optional>

#include "engine/ui/Bar.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/model/loot/Balance.h"
#include "game/ui/screens/results/ResultWindow.h"

namespace online {
enum class RewardSource;
}

namespace ui {

class CellView;

// The text for a victory, and the buttons that lead on. A button without text is hidden, and the other one fills the
// row.
struct Victory {
  const char* line = "";                  // term for `ResultWindow::FormatText`
  const char *backIcon = "", *back = "";  // back to where the hero came from
  const char* next = "";
  bool (*hasNext)() = [] { return true; };
  std::optional<online::RewardSource> given = {};  // for a reward that the game server sends in the meantime
};

// Shows what the hero has won, item by item.
class VictoryInterface : public ResultWindow {
 public:
  static void Describe(engine::Description<VictoryInterface>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "BossDefeated"; }

  void Show(model::VictoryReward won, const Victory& victory);       // after a fight in the current location
  void Show(model::VictoryReward won, std::string_view howSkipped);  // without a fight, skipped for a video
  void OnUpdate() override;

 private:
  void Refresh() override;
  void RefreshLoot();
  void RefreshButtons();
  void ShowGains();  // as far as they have counted up

  model::VictoryReward reward;
  std::string whatHappened;
  Victory outcome;
  float shownFor = 0;  // real seconds
  engine::Ref<engine::Label> line, level, experience, gold, count, backText, nextText;
  engine::Ref<engine::Bar> progress;
  engine::Ref<CellView> item;  // template for all items
  engine::Ref<engine::Element> back, next;
  engine::Ref<engine::Icon> backIcon;
};

}  // namespace ui
