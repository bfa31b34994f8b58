/*
 * Fills a window with the title and rewards of one tower floor. Show only stores the floor, and
 * Refresh looks everything up from it, so Show has to come first: until then, the pointer is null.
 */
#include "game/ui/screens/tower/TowerLevelView.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/model/loot/LootManager.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/things/CellView.h"
#include "game/ui/things/Names.h"
#include "game/ui/things/Stuff.h"

namespace ui {

using app::App;

void TowerLevelView::Describe(engine::Description<TowerLevelView>& d) {
  FIELDS(title, reward);
  d.Operation<Window>("Close", &TowerLevelView::Close);
}

void TowerLevelView::Show(const config::TowerLocation& shown) {
  // Keeps a pointer, not a copy, so the floor must outlive its use here.
  floor = &shown;
}

void TowerLevelView::Refresh() {
  title->SetText(FloorText(floor->TowerFloor));
  const config::TowerRewards& rewards = Stuff().TowerRewards.At(floor->Id);
  const auto things = model::LootManager::GetLootViewForTower(rewards, App::Game().Player()->LootFinder());
  ShowEach(reward, things, [](CellView& cell, const auto& thing) { cell.Show(thing.get()); });
}

}  // namespace ui
