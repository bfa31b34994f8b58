#include "game/tutorial/Lessons.h"

#include <limits>

#include "game/app/PlayerActions.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;

// New players choose a hero, and are greeted. For all others, the tutorial goes on with the step that was saved, as
// soon as they have read the report on their offline progress. Before the hall is open, there is none.
static std::vector<Step> Start() {
  return {
      {.id = loading,
       .transitions = {{Opened("CharacterSelection"), greet},
                       {NoOfflineReport, interruptedStep},
                       {Closed("OfflineProgress"), interruptedStep},
                       {InDungeon, interruptedStep}}},
      {.id = greet, .text = "greetings", .transitions = {{InDungeon, waitForLevel2}}},
  };
}

static std::vector<Step> End() {
  constexpr int never = std::numeric_limits<int>::max();
  return {{.id = tutorialEnded, .untilLevel = never, .resumeAt = tutorialEnded}};
}

std::vector<Step> LessonInHall(const LessonStart& start, std::vector<Step> lesson) {
  const ids::StartIds& ids = start.ids;
  const StepId firstStep = lesson.front().id;
  for (Step& step : lesson) {
    if (!step.isDark) continue;  // the player has finished the lesson, or fights
    step.transitions.push_back({InHall, firstStep});
    step.transitions.push_back({InDungeon, ids.leaveRun});
  }
  lesson.push_back(
      {.id = ids.wait, .untilLevel = start.level, .resumeAt = ids.wait, .transitions = {{LevelReached, ids.leaveRun}}});
  lesson.push_back({.id = ids.leaveRun,
                    .control = start.wayOut,
                    .text = start.text,
                    .transitions = {{InHall, firstStep}, {Opened("Equipment"), firstStep}}});
  return lesson;
}

std::vector<Step> AllSteps() {
  std::vector<Step> steps;
  for (const auto& part :
       {Start(), lessons::SkillLearning(), lessons::FirstBoss(), lessons::FirstGear(), lessons::SkillUpgrading(),
        lessons::FirstObject(), lessons::Quests(), lessons::Shop(), lessons::Sharpening(), lessons::Recycling(),
        lessons::Crafting(), lessons::Maze(), lessons::Socketing(), lessons::Tower(), End()})
    steps.insert(steps.end(), part.begin(), part.end());
  // After a long pause, the player gets a report, too. It comes first, because the hero may have reached the level of
  // the next lesson meanwhile. But if the pause was in the middle of a lesson, that is finished first.
  for (Step& step : steps) {
    if (!step.isDark) step.transitions.push_back({OfflineReportDue, loading});
  }
  return steps;
}

}  // namespace tutorial
