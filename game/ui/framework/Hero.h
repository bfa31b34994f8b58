#pragma once
#include "game/model/account/Character.h"

namespace ui {

model::Character& Hero();  // whom the player plays

}  // namespace ui
