#pragma once

namespace runs {

// The dungeons in FirstDungeons.txt show new places and bosses little by little. The eight after them include all
// places and bosses.
constexpr int places = 8, firstWithAllPlaces = 65;

}  // namespace runs
