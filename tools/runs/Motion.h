#pragma once
#include <string>

namespace runs {

// Both heroes fight in each of the eight places, for 5 minutes or until the end. Returns how often creatures tremble,
// stand still although they want to go somewhere, slide sideways or are inside a wall. Throws if that is too often.
std::string MeasureMotion(int seed);

}  // namespace runs
