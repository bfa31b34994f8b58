#include "game/tutorial/GateRange.h"

#include <algorithm>
#include <optional>

#include "game/tutorial/StepIds.h"

namespace tutorial {

using app::Gate;
using namespace ids;

namespace {

struct Row {
  Gate gate;
  StepId opensWith;                     // the first step during which the gate is open
  std::optional<StepId> closesAfter{};  // the last one; empty if the gate stays open
  std::optional<StepId> lesson{};       // starts the lesson on the feature, if the gate opens earlier
};

// Only `IsScreenDark` isn't listed: see `TutorialCanvas`.
constexpr Row rows[] = {
    // Features, in the order in which players get to know them
    {Gate::CanContinueWithOfflineResult, loading},  // but never during a lesson: see `SetGates`
    {Gate::IsInventoryButtonInteractive, openSkillsToLearn},
    {Gate::PortalButtonActive, goToBoss},
    {Gate::IsPotionActive, fightBoss},
    {Gate::IsSlotInteractive, openGearToEquip},
    {Gate::IsSlotEquipInteractive, closeGearChoice},
    {Gate::IsSellItemInteractive, chooseItemToSell},
    {Gate::IsSpawnMobLoot, endSelling},
    {Gate::IsSkillUpgraded, endUpgrading},
    {Gate::IsSpawnInteractiveItems, waitForObject},
    // Opens once the player has used an object, which may take them a while after level 6. So until then, locked
    // buttons name the level of the lesson that leads to the hall.
    {.gate = Gate::IsMainMenuAvailable, .opensWith = questsStart.resume, .lesson = openQuests},
    {Gate::IsQuestButtonInteractive, openQuests},
    {Gate::IsOpenShop, openShop},
    {Gate::CanShowSpecialOffer, sharpeningStart.waitInHall},
    {Gate::IsCanSharp, sharpeningStart.leaveRun},
    {Gate::IsRecycleItemInteractive, recyclingStart.leaveRun},
    {Gate::IsOpenCraft, openCrafting},
    {Gate::IsMazeOpen, openMaze},
    {Gate::WasSocketingTutorPassed, endSocketing},
    {Gate::IsTowerOpen, openTower},
    {Gate::IsCanDeath, rateAfterTower},

    // Special rules that apply during a lesson
    {Gate::IsUseExpToPortalSlider, loading, goToBoss},
    {Gate::DoTabsBlink, chooseTabToLearn, chooseTabToLearn},
    {Gate::IsFirstBossTutorial, visitGear, returnToDungeon},
    {Gate::MustStayOnSkillsScreen, upgradeSkill, upgradeSkillInInfo},
    {Gate::IsSpawnInteractiveBonusEntrance, waitForObject, useObject},
    {Gate::IsHallNew, questsStart.leaveRun, questsStart.leaveOtherScreen},
    {Gate::IsShopTutorActive, shopStart.waitInHall, restockShop},
    {Gate::IsShopTutorGenerateSecond, restockShop, restockShop},
    {Gate::DoSharpeningStateTrick, openSharpening, sharpenGear},
    {Gate::IsMazeTutorActive, mazeStart.leaveRun, takeMazeReward},
    {Gate::IsInTowerTutorial, fightTowerBoss, fightTowerBoss},
};

}  // namespace

std::map<Gate, GateRange> GateRanges(const std::vector<Step>& steps) {
  std::map<Gate, GateRange> ranges;
  for (const Row& row : rows) {
    GateRange& range = ranges[row.gate];
    range.first = row.opensWith.number;
    if (row.closesAfter) range.last = row.closesAfter->number;

    // Getting to the lesson takes the highest level that an earlier step waits for.
    const int lesson = row.lesson.value_or(row.opensWith).number;
    for (const Step& step : steps) {
      if (step.id.number < lesson) range.level = std::max(range.level, step.untilLevel);
    }
  }
  return ranges;
}

void SetGates(app::Gates& gates, const std::map<Gate, GateRange>& ranges, const Step& step, int progress) {
  for (const auto& [gate, range] : ranges) {
    bool isOpen = range.Has(progress);
    // Offers and reports would disturb a lesson. They wait until it is over.
    const bool disturbsLessons = gate == Gate::CanShowSpecialOffer || gate == Gate::CanContinueWithOfflineResult;
    if (disturbsLessons && step.kind != Kind::Waiting) isOpen = false;
    // Until the last lesson is over, the hero can only die in certain steps.
    if (gate == Gate::IsCanDeath && step.canDie) isOpen = true;
    gates.Set(gate, isOpen);
  }
}

}  // namespace tutorial
