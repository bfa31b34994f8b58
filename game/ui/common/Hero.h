#pragma once
#include "game/model/account/Hero.h"

namespace ui {

model::Hero& Hero();    // the current hero
bool CanLevelUp();      // false at the highest level, where experience is of no use any more
float LevelProgress();  // to the next level, from 0 to 1

}  // namespace ui
