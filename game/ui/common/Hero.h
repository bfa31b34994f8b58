#pragma once
#include "game/model/account/Hero.h"

namespace ui {

model::Hero& Hero();    // the current hero
float LevelProgress();  // to the next level, from 0 to 1

}  // namespace ui
