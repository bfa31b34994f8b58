#pragma once
#include <string>

// What players can do better after their hero has fallen.
namespace ui {

bool IsTimeUp();  // whether the fight was lost because it took too long

struct Advice {
  std::string text;   // one or two sentences; empty if there is nothing to recommend
  std::string skill;  // the ID of the skill that the text is about; may be empty
};

// For heroes who have died in an ordinary room: the skill that would have saved them from a heavy blow. Otherwise, the
// potion, if it was ready. If it wasn't, better gear in the bag or a new skill.
Advice AdviceAfterDeath();

// For the defeat screen. The first reason that applies decides what they recommend:
//
// | Why the hero lost                                | Recommendation                     |
// |--------------------------------------------------|------------------------------------|
// | A heavy blow took at least a third of their life | a skill that would have saved them |
// | They had less than half their life at the start  | to drink the potion first          |
// | They died although the potion was ready          | to drink it                        |
// | There is better gear in the bag                  | to put it on                       |
// | They could have another skill                    | to learn it                        |
// | They were too weak, whatever the player did      | to come back with a higher level   |
//
// Players who had just used a skill against another heavy blow read about a different one. If the hero can't get up
// again, gear comes first, because the player can put it on right away.
Advice AdviceAfterDefeat(bool canGetUpAgain);

}  // namespace ui
