#pragma once
#include <string>

#include "engine/core/Random.h"

namespace runs {

constexpr const char* savedAccount = "local_player_save";  // its key in the settings

// Changes one number in a save, or cuts off its end. Returns what it did.
std::string Damage(std::string& save, engine::Random& random);
bool IsOfDamage(const std::string& logged);  // whether this log message is expected for such a save

// Whichever number in a save is wrong, the game must be able to load it and be playable. The cases are divided into
// `shares`, of which this tries one.
std::string OpenDamagedSaves(int share, int shares);

}  // namespace runs
