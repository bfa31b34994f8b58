/*
 * Fills a window with the rewards of one floor. Show picks the floor, and Refresh turns its entry
 * in the reward tables into one cell per item.
 */
#include "game/ui/screens/tower/FloorRewardsWindow.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/config/Locations.h"
#include "game/model/loot/LootRules.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/ShowEach.h"

namespace ui {

using app::App;

void FloorRewardsWindow::Describe(engine::Description<FloorRewardsWindow>& d) {
  FIELDS(title, reward);
  d.AddFunction<Window>("Close", &FloorRewardsWindow::Close);
}

void FloorRewardsWindow::Show(const config::TowerLocation& newFloor) {
  floor = &newFloor;
}

// Needs a floor from Show, as the pointer starts as null. The loot is worked out anew for the
// current recipient on each call.
void FloorRewardsWindow::Refresh() {
  title->SetText(FloorText(floor->towerFloor));
  const config::TowerRewards& rewards = Tables().towerRewards.At(floor->id);
  const auto items = model::LootRules::GetLootViewForTower(rewards, app::Session<combat::HeroStats>().LootRecipient());
  ShowEach(reward, items, [](CellView& cell, const auto& item) { cell.Show(item.get()); });
}

}  // namespace ui
