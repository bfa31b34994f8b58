#include "game/tutorial/GateRange.h"

#include <algorithm>
#include <optional>

#include "game/tutorial/StepIds.h"

namespace tutorial {

using app::Feature;
using app::Gate;
using app::LessonRule;
using namespace ids;

namespace {

struct Row {
  Gate gate;
  StepId opensWith;                     // the first step during which the gate is open
  std::optional<StepId> closesAfter{};  // the last one; empty if the gate stays open
  std::optional<StepId> lesson{};       // starts the lesson on the feature, if the gate opens earlier
};

// Only `ScreenIsDark` isn't listed: see `TutorialCanvas`.
constexpr Row rows[] = {
    // Features, in the order in which players get to know them
    {Feature::Interruptions, loading},  // but never during a lesson: see `SetGates`
    {Feature::GearDuringRun, openSkillsToLearn},
    {Feature::BossPortal, goToBoss},
    {Feature::Potion, fightBoss},
    {Feature::ItemsInBag, openGearToEquip},
    {Feature::WornGear, closeGearChoice},
    {Feature::Selling, chooseItemToSell},
    {Feature::LootOfMonsters, endSelling},
    {Feature::Skills, endUpgrading},
    {Feature::InteractiveItems, waitForObject},
    // Opens once the player has used an object, which may take them a while after level 6. So until then, locked
    // buttons name the level of the lesson that leads to the hall.
    {.gate = Feature::Hall, .opensWith = questsStart.resume, .lesson = openQuests},
    {Feature::Quests, openQuests},
    {Feature::Shop, openShop},
    {Feature::SpecialOffers, sharpeningStart.waitInHall},
    {Feature::Sharpening, sharpeningStart.leaveRun},
    {Feature::Recycling, recyclingStart.leaveRun},
    {Feature::Crafting, openCrafting},
    {Feature::Maze, openMaze},
    {Feature::Gems, endSocketing},
    {Feature::Tower, openTower},
    {Feature::Death, rateAfterTower},

    // Special rules that apply during a lesson
    {LessonRule::ScrollsForExperience, loading, goToBoss},
    {LessonRule::OtherTabsBlink, chooseTabToLearn, chooseTabToLearn},
    {LessonRule::FirstBossIsSpecial, visitGear, returnToDungeon},
    {LessonRule::SkillsScreenStaysOpen, upgradeSkill, upgradeSkillInInfo},
    {LessonRule::BonusEntranceAppears, waitForObject, useObject},
    {LessonRule::HallAttractsAttention, questsStart.leaveRun, questsStart.leaveOtherScreen},
    {LessonRule::ShopHasLessonItem, shopStart.waitInHall, restockShop},
    {LessonRule::ShopHasSecondItem, restockShop, restockShop},
    {LessonRule::SharpeningLooksAffordable, openSharpening, sharpenGear},
    {LessonRule::MazeIsFree, mazeStart.leaveRun, takeMazeReward},
    {LessonRule::TowerHasNoTimeLimit, fightTowerBoss, fightTowerBoss},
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
    // These would disturb a lesson. They wait until it is over.
    const bool disturbsLessons = gate == Gate(Feature::SpecialOffers) || gate == Gate(Feature::Interruptions);
    if (disturbsLessons && step.kind != Kind::Waiting) isOpen = false;
    // Until the last lesson is over, the hero can only die in certain steps.
    if (gate == Gate(Feature::Death) && step.canDie) isOpen = true;
    gates.Set(gate, isOpen);
  }
}

}  // namespace tutorial
