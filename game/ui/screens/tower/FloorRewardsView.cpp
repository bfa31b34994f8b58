/*
 * Lists what a floor of the tower gives, under the floor's name. Show only stores the floor, and
 * Refresh later builds the list from it, so Show has to come before the first Refresh.
 */
#include "game/ui/screens/tower/FloorRewardsView.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/model/loot/LootManager.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/controls/ShowEach.h"

namespace ui {

using app::App;

void FloorRewardsView::Describe(engine::Description<FloorRewardsView>& d) {
  FIELDS(title, reward);
  d.AddOperation<Window>("Close", &FloorRewardsView::Close);
}

void FloorRewardsView::OnCreate() {
  RefreshOn(Hero().OnCompanionIDChanged);  // some bring more gold
}

// Only the address is kept, so the location must outlive its use here.
void FloorRewardsView::Show(const config::TowerLocation& newFloor) {
  floor = &newFloor;
}

void FloorRewardsView::Refresh() {
  title->SetText(FloorText(floor->TowerFloor));
  const config::TowerRewards& rewards = Stuff().TowerRewards.At(floor->Id);
  // The items depend on the recipient as well as on the floor, so a change of companion calls for
  // a new list.
  const auto items =
      model::LootManager::GetLootViewForTower(rewards, app::Session<creatures::Player>().LootRecipient());
  ShowEach(reward, items, [](CellView& cell, const auto& item) { cell.Show(item.get()); });
}

}  // namespace ui
