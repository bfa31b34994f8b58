#pragma once
#include <string>
#include <vector>

namespace runs {

// Plays arena fights between typical heroes of these levels and opponents for this number of stars. Returns how many
// were won and how long they took. Throws if heroes with 20 stars win too rarely or too often, or if their fights are
// too short or too long.
std::string PlayArena(const std::vector<int>& levels, int stars, int fights);

}  // namespace runs
