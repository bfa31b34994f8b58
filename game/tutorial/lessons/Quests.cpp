#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/LessonStart.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 7, the player gets to know the hall. In its list of quests, they claim a reward.
std::vector<Step> lessons::Quests() {
  // Waits until the hero has reached the level, and then leads the player to the hall. If they go back to the dungeon
  // before they have opened the quests, `questsStart.waitInRun` leads them to the hall again.
  const std::vector<Step> start =
      StartLesson({.level = 7, .ids = questsStart, .firstStep = openQuests, .text = "lobby_description"});

  const char* questsWindow = "Achievements";
  const std::vector<Step> lesson = {
      {.id = openQuests,
       .control = "ScreenFrame/Quests",
       .isDark = true,
       .text = "go_to_quest",
       .transitions = {{Opened(questsWindow), claimQuestReward}, {InDungeon, questsStart.waitInRun}}},
      {.id = claimQuestReward,
       .control = "Things/Row/Claim",
       .isDark = true,
       .text = "get_reward_from_quest",
       .transitions = {{Pressed, endQuests},
                       {Closed(questsWindow), endQuests}}},  // there is no reward if the quests were just renewed
      // Back in the dungeon, the player waits for the next lesson, which is about the shop.
      {.id = endQuests,
       .kind = Kind::Summary,
       .text = "achievments_summary",
       .resumeAt = shopStart.resume,
       .transitions = {{InDungeon, shopStart.waitInRun}}},
  };
  return Join({start, lesson});
}

}  // namespace tutorial
