#pragma once
#include <filesystem>
#include <string>

#include "game/app/StartOptions.h"

namespace runs {

// Plays runs until there are so many pictures of them, taken at even distances, as DUNGEON_01.png and so on. Tells how
// much of each is nearly black: where it's much, one doesn't see the fight.
std::string TakeLooks(const app::StartOptions& start, int count, bool onlyBoss, const std::filesystem::path& folder);

}  // namespace runs
