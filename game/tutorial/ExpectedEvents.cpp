#include "game/tutorial/ExpectedEvents.h"

#include <algorithm>

#include "game/app/PlayerActions.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

namespace {

using namespace app::actions;
using namespace events;
using namespace ids;

// These can happen during any step.
constexpr std::string_view alwaysExpected[] = {
    "GDPRWindow",       // the privacy notice opens on its own
    OfflineReportDue,   // the player has come to the hall, and there is a report to read,
    "OfflineProgress",  // which then opens
    NoOfflineProgress,  // or there is none
    StayedInRun,        // the player was asked whether to lose scrolls
    InDungeon,          // the player is back there, or still there
    SkillLearned,       // as soon as players see their skills, they may learn and upgrade any
    SkillUpgraded,
    SlotChosen,           // they may also move skills to other slots,
    SlotChoiceCancelled,  // or decide not to
};

// During these steps, players may go to any screen and do anything there.
constexpr StepId freeSteps[] = {
    visitGear, waitForLevel5Elsewhere, openSkillsToUpgrade, waitForLevel6Elsewhere, waitForObject,
    useObject, tutorialEnded,
};

// What players often do during the other steps without ending them
struct ExpectedEvents {
  StepId step;
  std::vector<std::string_view> events;
};
const ExpectedEvents expected[] = {
    {loading, {"CommonInput"}},
    {closeLevelUp, {"LevelUp", "BossDefeated", InHall}},
    {greet, {"CharacterSelection", "CommonInput", InHall}},
    {learnSkill, {"Skills"}},
    {chooseSkill, {"Skills", TabChosen}},
    {equipSkill, {"SkillInfo"}},
    {takeLoot, {"BossDefeated"}},
    {takeMazeReward, {"BossDefeated"}},
    {takeTowerReward, {"BossDefeated"}},
    {chooseGearSlot, {"Equipment", "ItemChanging"}},
    {waitForLevel5, {"BossDefeated"}},  // the hero was defeated first, and then resurrected
    {openGearToUpgrade, {"BossDefeated"}},
    {buyItem, {"ConfirmBuyWindow"}},
    {openGearToSharpen, {InHall}},
    {openSharpening, {"ItemSharpeningView"}},
    {recycleItem, {"CraftResult"}},
    {craftItem, {"CraftResult"}},
    {openGearToUnlock, {InHall}},
    {openGearWithOpenSocket, {InHall}},
    {unlockSocket, {"MessageWindowView"}},
};

bool IsIn(const auto& list, const auto& value) {
  return std::ranges::find(list, value) != std::end(list);
}

}  // namespace

bool IsExpected(std::string_view event, const Step& step) {
  if (IsIn(alwaysExpected, event) || IsIn(freeSteps, step.id)) return true;

  for (const Transition& transition : step.transitions) {
    // The event can end the step, but the condition for that isn't true now.
    if (transition.event == event) return true;
    // The player may open any window. So they may also do anything in it.
    if (transition.event == OtherWindow) return true;
  }
  const auto row = std::ranges::find(expected, step.id, &ExpectedEvents::step);
  return row != std::end(expected) && IsIn(row->events, event);
}

}  // namespace tutorial
