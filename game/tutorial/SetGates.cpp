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
};

// `Interruptions` and `HeroCantDie` aren't listed: see `SetGates`. Nor is `ScreenIsDark`: see `TutorialCanvas`.
constexpr Row rows[] = {
    // Features, in the order in which players get to know them
    {Feature::GearDuringRun, openSkillsToLearn},
    {Feature::Skills, returnWithSkill},
    {Feature::BossPortal, goToBoss},
    {Feature::ItemsInBag, openGear},
    {Feature::LootOfMonsters, waitForLevel5},
    {Feature::InteractiveItems, useObject},
    {Feature::Hall, questsStart.leaveRun},
    {Feature::Quests, openQuests},
    {Feature::Shop, openShop},
    {Feature::SpecialOffers, sharpeningStart.wait},
    {Feature::Sharpening, sharpeningStart.leaveRun},
    {Feature::Recycling, recyclingStart.leaveRun},
    {Feature::Crafting, openCrafting},
    {Feature::Maze, openMaze},
    {Feature::Gems, towerStart.wait},
    {Feature::Tower, openTower},

    // Special rules that apply during a lesson
    {LessonRule::ScrollsForExperience, loading, goToBoss},
    {LessonRule::FirstBossIsSpecial, goToBoss, takeLoot},
    {LessonRule::BonusEntranceAppears, useObject, useObject},
    {LessonRule::ShopHasLessonItem, shopStart.wait, confirmPurchase},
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
  for (const Row& row : rows) gates.Set(row.gate, IsInRange(row.gate, progress));
  // Nothing else may open while the player has to press a certain control, or to read a report.
  gates.Set(Feature::Interruptions, !step.isDark && step.id != loading);
  gates.Set(LessonRule::HeroCantDie, IsHeroSafe(step));
}

// Getting to a step takes the highest level that an earlier one waits for.
void SetLevels(app::Gates& gates, const std::vector<Step>& steps) {
  for (const Row& row : rows) {
    int level = 0;
    for (const Step& step : steps) {
      if (step.id.number < row.opensWith.number) level = std::max(level, step.untilLevel);
    }
    gates.SetLevel(row.gate, level);
  }
}

}  // namespace tutorial
