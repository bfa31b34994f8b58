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
                       {NoOfflineProgress, interruptedStep},
                       {Closed("OfflineProgress"), interruptedStep},
                       {InDungeon, interruptedStep}}},
      {.id = greet, .text = "greetings", .transitions = {{InDungeon, waitForLevel2}}},
  };
}

static std::vector<Step> End() {
  constexpr int never = std::numeric_limits<int>::max();
  return {{.id = tutorialEnded, .untilLevel = never, .resumeAt = tutorialEnded}};
}

std::vector<Step> StartLesson(const LessonStart& start) {
  const ids::StartIds& ids = start.ids;
  return {
      {.id = ids.wait, .untilLevel = start.level, .resumeAt = ids.wait, .transitions = {{LevelReached, ids.leaveRun}}},
      {.id = ids.leaveRun,
       .control = start.wayOut,
       .text = start.text,
       .transitions = {{InHall, start.firstStep}, {Opened("Equipment"), start.firstStep}}},
  };
}

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists) {
  std::vector<Step> all;
  for (const std::vector<Step>& list : lists) all.insert(all.end(), list.begin(), list.end());
  return all;
}

std::vector<Step> AllSteps() {
  std::vector<Step> steps = Join({
      Start(),
      lessons::SkillLearning(),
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
  });
  // After a long pause, the player gets a report, too. It comes first, because the hero may have reached the level of
  // the next lesson meanwhile.
  for (Step& step : steps) step.transitions.push_back({OfflineReportDue, loading});
  return steps;
}

}  // namespace tutorial
