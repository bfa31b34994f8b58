#include "game/tutorial/SetGates.h"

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

// `HeroCantDie` isn't listed: see `SetGates`. Nor is `ScreenIsDark`: see `TutorialCanvas`.
constexpr Row rows[] = {
    // Features, in the order in which players get to know them
    {Feature::Interruptions, loading},  // but never during a lesson: see `SetGates`
    {Feature::GearDuringRun, openSkillsToLearn},
    {Feature::Skills, endLearning},
    {Feature::BossPortal, goToBoss},
    {Feature::ItemsInBag, openGearToEquip},
    {Feature::WornGear, closeGearChoice},
    {Feature::Selling, chooseItemToSell},
    {Feature::LootOfMonsters, endSelling},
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

    // Special rules that apply during a lesson
    {LessonRule::ScrollsForExperience, loading, goToBoss},
    {LessonRule::OtherTabsBlink, chooseTabToLearn, chooseTabToLearn},
    {LessonRule::PlayerEquipsSkill, resumeLearning, chooseSkillSlot},
    {LessonRule::FirstBossIsSpecial, visitGear, returnToDungeon},
    {LessonRule::SkillsScreenStaysOpen, upgradeSkill, upgradeSkillInInfo},
    {LessonRule::BonusEntranceAppears, waitForObject, useObject},
    {LessonRule::HallAttractsAttention, questsStart.leaveRun, questsStart.leaveOtherScreen},
    {LessonRule::ShopHasLessonItem, shopStart.waitInHall, restockShop},
    {LessonRule::ShopHasSecondItem, restockShop, restockShop},
    {LessonRule::TowerHasNoTimeLimit, fightTowerBoss, fightTowerBoss},
};

}  // namespace

bool IsInRange(Gate gate, int progress) {
  const Row& row = *std::ranges::find(rows, gate, &Row::gate);
  return progress >= row.opensWith.number && (!row.closesAfter || progress <= row.closesAfter->number);
}

bool IsHeroSafe(const Step& step) {
  return std::ranges::any_of(step.transitions, [](const auto& each) { return each.event == events::FightWon; });
}

void SetGates(app::Gates& gates, const Step& step, int progress) {
  for (const Row& row : rows) {
    bool isOpen = IsInRange(row.gate, progress);
    // These would disturb a lesson. They wait until it is over.
    const bool disturbsLessons = row.gate == Gate(Feature::SpecialOffers) || row.gate == Gate(Feature::Interruptions);
    if (disturbsLessons && step.kind != Kind::Waiting) isOpen = false;
    gates.Set(row.gate, isOpen);
  }
  gates.Set(LessonRule::HeroCantDie, IsHeroSafe(step));
}

// Getting to the lesson takes the highest level that an earlier step waits for.
void SetLevels(app::Gates& gates, const std::vector<Step>& steps) {
  for (const Row& row : rows) {
    int level = 0;
    for (const Step& step : steps) {
      if (step.id.number < row.lesson.value_or(row.opensWith).number) level = std::max(level, step.untilLevel);
    }
    gates.SetLevel(row.gate, level);
  }
}

}  // namespace tutorial
