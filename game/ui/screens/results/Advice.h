#pragma once
#include <string>

// What players can do better after their hero has fallen. The first reason that applies decides what they read:
//
// | Why the hero has fallen                          | Recommendation                     |
// |--------------------------------------------------|------------------------------------|
// | A heavy blow took at least a third of their life | a skill that would have saved them |
// | They began the fight with less than half of it   | to drink the potion first          |
// | They died although the potion was ready          | to drink it                        |
// | There is better gear in the bag                  | to put it on                       |
// | They could have another skill                    | to learn it                        |
// | They were too weak, whatever the player did      | to come back with a higher level   |
namespace ui {

struct Advice {
  std::string text;   // one or two sentences; empty if there is nothing to recommend
  std::string skill;  // the ID of the skill that the text is about; may be empty
};

// After a lost fight against a boss, an opponent in the arena or a floor of the tower.
Advice AdviceAfterDefeat();

// For a hero who has died in any other room of a dungeon, and gets up again there. So the last reason doesn't apply.
Advice AdviceAfterDeath();

bool IsTimeUp();  // whether the fight was lost because it took too long, and not because the hero died

}  // namespace ui
