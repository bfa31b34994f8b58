#pragma once
#include <functional>
#include <string>

namespace runs {

// Does each piece of work in a process of its own, one a core, and prints its answer in order. A world is the only one
// of its process, and what fails in one leaves the others alone. Returns how many answered with an error.
int ShareOut(int count, const std::function<std::string(int index)>& work);

}  // namespace runs
