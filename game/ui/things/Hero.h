#pragma once
#include "game/model/account/Character.h"

namespace ui {

model::Character& Hero();  // whom the player plays
float LevelProgress();     // 0 to 1 on his way to the next level

}  // namespace ui
