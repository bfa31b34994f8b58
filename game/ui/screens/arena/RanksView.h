#pragma once
#include "engine/ui/Label.h"
#include "game/ui/screens/arena/RankRow.h"
#include "game/ui/windows/Window.h"

namespace ui {

class ScrolledGrid;
class TabsHolder;

// The arena rankings: the players of this season, all leagues, and the prizes at the end of the season. The hero's own
// row is highlighted and scrolled into view.
class RanksView : public Window {
 public:
  static void Describe(engine::Description<RanksView>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "ArenaLeaderboardRewards"; }

 private:
  void Refresh() override;

  engine::Ref<TabsHolder> tabs;
  engine::Ref<ScrolledGrid> list;
  engine::Ref<engine::Label> own, whenPaid;
};

}  // namespace ui
