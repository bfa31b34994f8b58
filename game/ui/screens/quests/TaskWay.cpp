#include "game/ui/screens/quests/TaskWay.h"

#include <algorithm>

#include "game/app/App.h"
#include "game/ui/screens/menu/HallPlace.h"

namespace ui {

using app::Gate;
using enum config::TaskIDs;

namespace {

constexpr TaskWay ways[] = {
    {KillNBossesInTheDungeon, "go_into_battle_button", "LocationLoadingState"},
    {LevelUp, "go_into_battle_button", "LocationLoadingState"},
    {KillingNewBossInDungeon, "go_into_battle_button", "LocationLoadingState"},
    {ClearTheFloorOfTheTowerNTimes, "tower_button", "TowerState", Gate::IsTowerOpen},
    {UsingNewContentFirstTowerFloor, "tower_button", "TowerState", Gate::IsTowerOpen},
    {KillNBossesInTheMaze, "maze_button", "MazeState", Gate::IsMazeOpen},
    {UsingNewContentFirstMazeBoss, "maze_button", "MazeState", Gate::IsMazeOpen},
    {SharpenOutfitNTimes, "equipment_button", "EquipmentState", Gate::IsCanSharp},
    {SharpenAllEquipmentForNLevels, "equipment_button", "EquipmentState", Gate::IsCanSharp},
    {CreateNItems, "craft_button", "CraftState", Gate::IsOpenCraft},
    {RecycleNItems, "inventory_button", "InventoryState", Gate::IsRecycleItemInteractive},
    {MakeAnAttemptToImproveTheStoneNTimes, "inventory_button", "InventoryState", Gate::WasSocketingTutorPassed},
    {WatchNAd, "shop_button", "ShopState", Gate::IsOpenShop},
    {PurchaseNItems, "shop_button", "ShopState", Gate::IsOpenShop},
    {RefreshMarketNTimes, "shop_button", "ShopState", Gate::IsOpenShop},
};

}  // namespace

const TaskWay* FindWay(config::TaskIDs kind) {
  const auto found = std::ranges::find(ways, kind, &TaskWay::kind);
  return found == std::end(ways) ? nullptr : found;
}

bool IsOpen(const TaskWay& way) {
  return HallPlace::IsReached(way.state) && (!way.gate || app::App::Service<app::Gates>().IsOpen(*way.gate));
}

}  // namespace ui
