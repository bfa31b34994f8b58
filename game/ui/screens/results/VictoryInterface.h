#pragma once
#include <optional>

#include "engine/ui/Bar.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/model/loot/Balance.h"
#include "game/ui/screens/results/ResultWindow.h"

namespace online {
enum class RewardPlacement;
}

namespace ui {

class CellView;

// How a victory is told, and where it leads. A way without a text is missing, and the other takes all of their row.
struct Victory {
  const char* line = "";                  // as `ResultWindow::Told` takes it
  const char *backIcon = "", *back = "";  // back to where the hero came from
  const char* next = "";
  bool (*hasNext)() = [] { return true; };
  std::optional<online::RewardPlacement> given = {};  // what the game server gives for it meanwhile
};

// What the hero has won, one thing after the other.
class VictoryInterface : public ResultWindow {
 public:
  static void Describe(engine::Description<VictoryInterface>& d);
  std::string_view WindowName() const override { return "BossDefeated"; }

  void Show(model::Spoils won, const Victory& victory);       // in this location
  void Show(model::Spoils won, std::string_view howSkipped);  // without a fight: a video took the hero past it
  void OnUpdate() override;

 private:
  void Refresh() override;
  void RefreshLoot();
  void RefreshButtons();
  void ShowGains();  // as far as they are counted

  model::Spoils spoils;
  std::string whatHappened;
  Victory ways;
  float shownFor = 0;  // real seconds
  engine::Ref<engine::Label> line, level, experience, gold, count, backText, nextText;
  engine::Ref<engine::Bar> progress;
  engine::Ref<CellView> item;  // the pattern of all
  engine::Ref<engine::Element> back, next;
  engine::Ref<engine::Icon> backIcon;
};

}  // namespace ui
