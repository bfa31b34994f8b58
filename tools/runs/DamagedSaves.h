#pragma once
#include <string>

#include "engine/core/Random.h"

namespace runs {

constexpr const char* accountKey = "local_player_save";  // its key in the settings

// Changes one number in a save, or cuts off its end. Returns what it did.
std::string CorruptSave(std::string& save, engine::Random& random);
bool IsExpectedForDamagedSave(const std::string& logged);  // whether this log message is expected for such a save

// Tests that the game can load a save and is playable, whichever number in it is wrong. The cases are divided into
// `parts`, and this tries one of them.
std::string OpenDamagedSaves(int part, int parts);

}  // namespace runs
