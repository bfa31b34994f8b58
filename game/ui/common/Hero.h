#pragma once
#include "game/model/account/Character.h"

namespace ui {

model::Character& Hero();  // the current hero
float LevelProgress();     // to the next level, from 0 to 1

}  // namespace ui
