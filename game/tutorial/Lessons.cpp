#include "game/tutorial/Lessons.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

namespace {

using namespace events;
using namespace ids;

// Every session starts with `loading`. New players then choose a hero, and are greeted. The others come to the hall,
// from where the tutorial goes on with the step that was saved. So for them, loading is like a detour.
std::vector<Step> Start() {
  return {
      {.id = loading,
       .kind = Kind::Detour,
       .transitions = {{Opened("CharacterSelection"), greet}, {InHall, interruptedStep}}},
      {.id = greet, .text = "greetings", .transitions = {{InDungeon, waitForLevel2}}},
  };
}

// Popups that may interrupt the player while they wait for the next lesson. They can follow each other.
std::vector<Step> Popups() {
  return {
      {.id = closeLevelUp,
       .kind = Kind::Detour,
       .transitions = {{Closed("LevelUp"), interruptedStep}, {Opened("SpecialOffer"), closeSpecialOffer}}},
      {.id = closeSpecialOffer, .kind = Kind::Detour, .transitions = {{Closed("SpecialOffer"), interruptedStep}}},
      // The hero may have reached the level of the next lesson offline. This step holds the lesson back until the
      // player has read the report.
      {.id = closeOfflineReport,
       .kind = Kind::Detour,
       .transitions = {{Closed("OfflineProgress"), interruptedStep},
                       {InDungeon, interruptedStep}}},  // the player has gone back into battle without reading it
  };
}

// After the last lesson, the player keeps waiting, but there is no level at which anything happens.
std::vector<Step> End() {
  return {{.id = tutorialEnded, .kind = Kind::Waiting, .resumeAt = resumeAfterEnd},
          ResumeInHall(resumeAfterEnd, tutorialEnded)};
}

// During all waiting steps, popups may open.
void CompleteWaitingSteps(std::vector<Step>& steps) {
  for (Step& step : steps) {
    if (step.kind != Kind::Waiting) continue;
    step.transitions.push_back({Opened("LevelUp"), closeLevelUp});
    step.transitions.push_back({Opened("SpecialOffer"), closeSpecialOffer});
    step.transitions.push_back({app::actions::OfflineReportDue, closeOfflineReport});
  }
}

}  // namespace

std::vector<Step> AllSteps() {
  std::vector<Step> steps = Join({
      Start(),
      lessons::SkillLearning(),
      lessons::SkillEquipping(),
      lessons::FirstBoss(),
      lessons::FirstGear(),
      lessons::SkillUpgrading(),
      lessons::FirstObject(),
      lessons::Quests(),
      lessons::Shop(),
      lessons::Sharpening(),
      lessons::Recycling(),
      lessons::Crafting(),
      lessons::Maze(),
      lessons::Socketing(),
      lessons::Tower(),
      End(),
      Popups(),
  });
  CompleteWaitingSteps(steps);
  return steps;
}

}  // namespace tutorial
