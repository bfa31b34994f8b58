#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 7, the player gets to know the hall. In its list of quests, they claim a reward.
std::vector<Step> lessons::Quests() {
  const char* questsWindow = "Achievements";
  const std::vector<Step> lesson = {
      {.id = openQuests,
       .control = "ScreenFrame/Quests",
       .isDark = true,
       .text = "go_to_quest",
       .transitions = {{Opened(questsWindow), claimQuestReward}}},
      {.id = claimQuestReward,
       .control = "Things/Row/Claim",
       .isDark = true,
       .text = "get_reward_from_quest",
       .transitions = {{Pressed, shopStart.wait},
                       {Closed(questsWindow), shopStart.wait}}},  // there is no reward if the quests were just renewed
  };
  return LessonInHall({.level = 7, .ids = questsStart, .text = "lobby_description"}, lesson);
}

}  // namespace tutorial
