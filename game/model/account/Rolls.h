#pragma once
#include <string>

#include "engine/core/Random.h"

namespace model {

namespace save {
struct Rolls;
}

// Random numbers for whatever players pay or fight for without knowing the result, such as improving a gem, turning the
// wheel or beating a boss.
//
// The same attempt always ends in the same way. Otherwise, players could undo bad luck, for example by going on with
// the save of another computer. So the numbers follow from the hero, from what is attempted, and from how often the
// hero has attempted it before.
class Rolls {
 public:
  explicit Rolls(save::Rolls& record) : record(record) {}

  engine::Random Peek(const std::string& attempt) const;  // for the next attempt, which hasn't been paid yet
  engine::Random Take(const std::string& attempt);        // the same, and counts the attempt

 private:
  save::Rolls& record;
};

}  // namespace model
