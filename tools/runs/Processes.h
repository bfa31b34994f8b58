#pragma once
#include <functional>
#include <string>

namespace runs {

// A world is the only one of its process. Returns how that has ended, as `wait` tells it: 0 without an error.
int InProcess(const std::function<void()>& play);

// Does each piece of work in a process of its own, one a core, and prints its answer in order. A world is the only one
// of its process, and what fails in one leaves the others alone. Returns how many answered with an error.
int ShareOut(int count, const std::function<std::string(int index)>& work);

}  // namespace runs
