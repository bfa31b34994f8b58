#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StartInHall.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 7, the player gets to know the hall. In its list of quests, they claim a reward.
std::vector<Step> lessons::Quests() {
  // Before the lesson, the player waits until the hero has reached the level. Then a hand points at the way to the
  // hall, where the lesson begins with `openQuests`.
  const std::vector<Step> start =
      StartInHall({.level = 7, .ids = questsStart, .firstStep = openQuests, .text = "lobby_description"});

  const char* questsWindow = "Achievements";
  const std::vector<Step> lesson = {
      // If the player goes back to the dungeon instead, the hand points at the way to the hall again.
      {.id = openQuests,
       .control = "PlayerInterface/Quests",
       .isDark = true,
       .text = "go_to_quest",
       .transitions = {{Opened(questsWindow), claimQuestReward}, {InDungeon, questsStart.waitInRun}}},
      // The quests may just have been renewed, leaving nothing to claim. Then the player can only close the window.
      {.id = claimQuestReward,
       .control = "Things/Row/Claim",
       .isDark = true,
       .text = "get_reward_from_quest",
       .transitions = {{Pressed, endQuests}, {Closed(questsWindow), endQuests}}},
      // After a summary, the hero goes back into the dungeon. There, the player waits for the next lesson, on the shop.
      {.id = endQuests,
       .kind = Kind::Summary,
       .text = "achievments_summary",
       .transitions = {{InDungeon, shopStart.waitInRun}}},
  };
  return Join({start, lesson});
}

}  // namespace tutorial
