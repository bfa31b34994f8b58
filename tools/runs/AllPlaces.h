#pragma once

namespace runs {

// New players see a new place or boss only once in a while (FirstDungeons.txt). These eight dungeons in a row include
// all places and bosses.
constexpr int places = 8, firstWithAllPlaces = 65;

}  // namespace runs
