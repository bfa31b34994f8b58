#pragma once
#include <functional>
#include <string>

namespace runs {

// Runs `work` in a separate process, because there can only be one world per process. Returns that process's status as
// reported by `wait`: 0 if there was no error.
int RunInProcess(const std::function<void()>& work);

// Calls `work` for each index below `count` in a separate process, one per core at a time, and prints the results
// in order. A crash doesn't affect the others. Returns how many failed.
int RunInParallel(int count, const std::function<std::string(int index)>& work);

}  // namespace runs
