#pragma once
#include <functional>
#include <string>

namespace runs {

// There can only be one world per process, so this runs `play` in one of its own. Returns that process's status as
// reported by `wait`: 0 if there was no error.
int InProcess(const std::function<void()>& play);

// Runs each piece of work in a process of its own, one per core, and prints its result when it is finished. There can
// only be one world per process, and a crash doesn't affect the others. Returns how many failed.
int ShareOut(int count, const std::function<std::string(int index)>& work);

}  // namespace runs
