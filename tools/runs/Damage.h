#pragma once
#include <string>

#include "engine/core/Random.h"

namespace runs {

constexpr const char* savedAccount = "local_player_save";  // its name in the settings

// Makes one number of a save wrong, or cuts off its end. Tells which.
std::string Damage(std::string& save, engine::Random& random);
bool IsOfDamage(const std::string& logged);  // what the log rightly tells of such a save

// Whichever number of a save is wrong, the game opens it and can be played. Tries its share of them.
std::string OpenDamagedSaves(int share, int shares);

}  // namespace runs
