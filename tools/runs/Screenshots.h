#pragma once
#include <filesystem>
#include <string>

#include "game/app/StartOptions.h"

namespace runs {

// Plays runs and saves `count` screenshots at regular intervals, as DUNGEON_01.png and so on. Returns how much of each
// is nearly black: if it is a lot, the fight is hard to see.
std::string TakeScreenshots(const app::StartOptions& start, int count, bool onlyBoss,
                            const std::filesystem::path& folder);

}  // namespace runs
