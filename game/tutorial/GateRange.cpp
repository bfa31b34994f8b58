#include "game/tutorial/GateRange.h"

#include <algorithm>

namespace tutorial {

using app::Gate;

namespace {

struct Row {
  Gate gate;
  std::string_view opensWith;      // the first step during which the gate is open
  std::string_view closesAfter{};  // the last one; empty if the gate stays open
};

// The gates that aren't listed here don't depend on the step alone: see `Tutorial` and `TutorialCanvas`.
constexpr Row rows[] = {
    // Features, in the order in which players get to know them
    {Gate::IsInventoryButtonInteractive, "SkillUnlocking.PressEquipmentButtonForUnlock"},
    {Gate::PortalButtonActive, "FitstBossFight.PressBossFightButton"},
    {Gate::IsPotionActive, "FitstBossFight.DefeatTheBoss"},
    {Gate::IsSlotInteractive, "ItemEquiping.PressEquipButtonForItemEquip"},
    {Gate::IsSlotEquipInteractive, "ItemSelling.AwaitingReturnEquipment"},
    {Gate::IsSellItemInteractive, "ItemSelling.SelectItem"},
    {Gate::IsSpawnMobLoot, "ItemEquiping.Summary"},
    {Gate::IsSkillUpgraded, "SkillUpgrading.Summary"},
    {Gate::IsSpawnInteractiveItems, "InteractiveItem.AwaitingInteractivesSpawn"},
    {Gate::IsMainMenuAvailable, "Achievments.AwaitOfflineResult"},
    {Gate::IsQuestButtonInteractive, "Achievments.PressAchievementsButton"},
    {Gate::IsOpenShop, "Shop.PressShopButton"},
    {Gate::CanShowSpecialOffer, "ItemSharpening.AwaitingLevel10Menu"},
    {Gate::IsCanSharp, "ItemSharpening.PressIngameMenuButton"},
    {Gate::IsRecycleItemInteractive, "ItemRecycling.PressIngameEquipmentButtonForRecycling"},
    {Gate::IsOpenCraft, "Craft.MainMenuPressCraftButton"},
    {Gate::IsMazeOpen, "Maze.MainMenuPressMazeButton"},
    {Gate::WasSocketingTutorPassed, "Socceting.Summary"},
    {Gate::IsTowerOpen, "Tower.MainMenuPressTowerButton"},
    {Gate::IsCanDeath, "Tower.Rateus"},

    // Special rules that apply during a lesson
    {Gate::IsUseExpToPortalSlider, "SilentState", "FitstBossFight.PressBossFightButton"},
    {Gate::DoTabsBlink, "SkillUnlocking.SelectSkillTab", "SkillUnlocking.SelectSkillTab"},
    {Gate::IsFirstBossTutorial, "FitstBossFight.AwaitingReturnIngame", "FitstBossFight.AwaitExitToIngameDungion"},
    {Gate::MustStayOnSkillsScreen, "SkillUpgrading.SelectSkillCardOrPressUpgrade",
     "SkillUpgrading.PressUpgradeButtonOrCloseSkillInfo"},
    {Gate::IsSpawnInteractiveBonusEntrance, "InteractiveItem.AwaitingInteractivesSpawn",
     "InteractiveItem.PressOnInteractiveItem"},
    {Gate::IsHallNew, "Achievments.PressIngameMenuButton", "Achievments.AwaitingRetutnIngameOrMenu"},
    {Gate::IsShopTutorActive, "Shop.AwaitingLevel8", "Shop.PressRefreshButton"},
    {Gate::IsShopTutorGenerateSecond, "Shop.AwaitingLevel8Ingame", "Shop.PressRefreshButton"},
    {Gate::DoSharpeningStateTrick, "ItemSharpening.SlotInfoPressSharpButton", "ItemSharpening.PressSharpButton"},
    {Gate::IsMazeTutorActive, "Maze.PressIngameMenuButtonForMaze", "Maze.ClaimBossReward"},
    {Gate::IsInTowerTutorial, "Tower.DefeatTheBoss", "Tower.DefeatTheBoss"},
};

}  // namespace

std::map<Gate, GateRange> GateRanges(const std::vector<Step>& steps) {
  std::map<Gate, GateRange> ranges;
  for (const Row& row : rows) {
    GateRange& range = ranges[row.gate];
    range.first = steps[IndexOf(row.opensWith, steps)].id;
    if (!row.closesAfter.empty()) range.last = steps[IndexOf(row.closesAfter, steps)].id;

    // Getting to the first step takes the highest level that an earlier step waits for.
    for (const Step& step : steps) {
      if (step.id < range.first) range.level = std::max(range.level, step.level);
    }
  }
  return ranges;
}

}  // namespace tutorial
