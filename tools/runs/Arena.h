#pragma once
#include <string>
#include <vector>

namespace runs {

// So many fights in the arena, between typical heroes of these levels and opponents for this many stars: how many were
// won, and how long they took. An error if a hero with 20 stars wins too few or too many, or too soon or too late.
std::string PlayArena(const std::vector<int>& levels, int stars, int fights);

}  // namespace runs
