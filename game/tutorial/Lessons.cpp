#include "game/tutorial/Lessons.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"

namespace tutorial {

namespace {

using namespace app::actions;
using namespace destinations;
using namespace events;

// Every session starts with "LoadingState". No event leads to "SilentState"; it is just the step with the lowest id.
std::vector<Step> Start() {
  return {
      {.id = -10,
       .name = "SilentState",
       .transitions = {{"silent_state_exit", "LoadingState"}},
       .ignores = {otherWindow}},
      {.id = 0,
       .name = "LoadingState",
       .transitions = {{"CharacterSelection", "CharacterCreation.GreetingsState"}, {inHall, savedStep}},
       .ignores = {"CommonInput"}},
  };
}

// Popups that may interrupt the player while they wait for the next lesson.
std::vector<Step> Popups() {
  return {
      {.id = -1,
       .name = "AwaitingClosingLevelupWindow",
       .kind = Kind::Detour,
       .canDie = true,
       .transitions = {{"LevelUp closed", interruptedStep}, {"SpecialOffer", "AwaitingClosingSpecialOfferWindow"}},
       .ignores = {"LevelUp", inDungeon, inHall, "BossDefeated"}},
      {.id = -2,
       .name = "AwaitingClosingSpecialOfferWindow",
       .kind = Kind::Detour,
       .transitions = {{"SpecialOffer closed", interruptedStep}, {NoOffer, interruptedStep}}},
  };
}

// Saved steps of the lessons that take place in a run. They wait until the run has loaded, then continue the lesson.
std::vector<Step> ResumeInRun() {
  return {
      {.id = 199, .name = "Loading.AwaitingLevel2", .transitions = {{inDungeon, "SkillUnlocking.AwaitingLevel2"}}},
      {.id = 239,
       .name = "Loading.PressEquipmentButtonForSkillEquip",
       .transitions = {{inDungeon, "SkillUnlocking.PressEquipmentButtonForEquip"}}},
      {.id = 299, .name = "Loading.AwaitingLevel3", .transitions = {{inDungeon, "FitstBossFight.AwaitingLevel3"}}},
      {.id = 399,
       .name = "Loading.PressEquipmentButtonForItemEquip",
       .transitions = {{inDungeon, "ItemEquiping.PressEquipButtonForItemEquip"}}},
      {.id = 429,
       .name = "Loading.ItemSelling",
       .transitions = {{inDungeon, "ItemSelling.PressEquipButtonForItemSelling"},
                       {"Equipment", "ItemSelling.PressInventoryFooterButton"},
                       {"Inventory", "ItemSelling.SelectItem"}}},
      {.id = 499,
       .name = "Loading.SkillUpgrading",
       .transitions = {{inDungeon, "SkillUpgrading.AwaitingLevel5Ingame"}}},
      {.id = 599,
       .name = "Loading.AwaitingLevel7ReturnIngame",
       .transitions = {{inDungeon, "InteractiveItem.AwaitingLevel6"}}},
  };
}

// After the last lesson, the tutorial waits for a level that no hero reaches.
std::vector<Step> End() {
  constexpr int unreachableLevel = 9999;
  return {
      WaitForOfflineReport({.id = 9998, .name = "AwaitingOfflineResult"}, "TutorialEnded"),
      WaitForLevel(
          unreachableLevel,
          {.id = 9999, .name = "TutorialEnded", .resumeAt = "AwaitingOfflineResult", .ignores = {otherWindow}}),
  };
}

}  // namespace

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists) {
  std::vector<Step> all;
  for (const std::vector<Step>& list : lists) all.insert(all.end(), list.begin(), list.end());
  return all;
}

std::vector<Step> AllSteps() {
  std::vector<Step> steps = Join({Start(), Popups(), ResumeInRun(), FirstLessons(), HallLessons(), End()});
  for (Step& step : steps) {
    if (!step.skipTo.empty()) IndexOf(step.skipTo, steps);  // only checks that it exists
    for (Transition& transition : step.transitions) {
      const bool leadsToName = transition.to != interruptedStep && transition.to != savedStep;
      if (leadsToName) transition.toIndex = IndexOf(transition.to, steps);
    }
  }
  return steps;
}

}  // namespace tutorial
