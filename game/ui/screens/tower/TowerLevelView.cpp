#include "game/ui/screens/tower/TowerLevelView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/StuffStorage.h"
#include "game/creatures/hero/Player.h"
#include "game/model/loot/Balance.h"
#include "game/ui/framework/CellView.h"
#include "game/ui/framework/ShowEach.h"

namespace ui {

using app::App;

void TowerLevelView::Describe(engine::Description<TowerLevelView>& d) {
  d.Field("title", &TowerLevelView::title);
  d.Field("reward", &TowerLevelView::reward);
  d.Operation<Window>("Close", &TowerLevelView::Close);
}

void TowerLevelView::Show(const config::TowerLocation& shown) {
  floor = &shown;
  MarkOld();
}

void TowerLevelView::Refresh() {
  title->SetText(fmt::format("{} {}", engine::Translate("uilabel_global_lvl"), floor->TowerFloor));
  const config::TowerRewards& rewards = App::Service<config::StuffStorage>().TowerRewards.At(floor->Id);
  const auto things = model::LootManager::GetLootViewForTower(rewards, App::Game().Player()->LootFinder());
  ShowEach(reward, things, [](CellView& cell, const auto& thing) { cell.Show(thing.get()); });
}

}  // namespace ui
