#pragma once
#include "engine/ui/Label.h"
#include "game/ui/screens/arena/RankRow.h"
#include "game/ui/windows/Window.h"

namespace ui {

class ScrolledGrid;
class Tabs;

// The arena rankings: the players of this season, all leagues, and the prizes at the end of the season. The hero's own
// row is highlighted, and scrolled into view when a tab opens.
class RanksWindow : public Window {
 public:
  static void Describe(engine::Description<RanksWindow>& d);
  void OnCreate() override;
  void Open() override;
  std::string_view WindowName() const override { return "ArenaLeaderboardRewards"; }

 private:
  void Refresh() override;
  void ShowOwnRow();

  bool mustShowOwnRow = false;  // on the next refresh; later ones leave the list where the player has scrolled it
  engine::Ref<Tabs> tabs;
  engine::Ref<ScrolledGrid> list;
  engine::Ref<engine::Label> own, whenPaid;
};

}  // namespace ui
