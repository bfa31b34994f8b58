#pragma once
#include "engine/ui/Label.h"
#include "game/ui/screens/arena/RankRow.h"
#include "game/ui/windows/Window.h"

namespace ui {

class ScrolledGrid;
class TabsHolder;

// Who else fights for stars in this season, the leagues on the way up, and what its end brings. The hero's own line is
// golden and in sight.
class RanksView : public Window {
 public:
  static void Describe(engine::Description<RanksView>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "ArenaLeaderboardRewards"; }

 private:
  void Refresh() override;

  engine::Ref<TabsHolder> tabs;
  engine::Ref<ScrolledGrid> list;
  engine::Ref<engine::Label> own;
};

}  // namespace ui
