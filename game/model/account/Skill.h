#pragma once
#include <string>

#include "game/foundation/Observable.h"

namespace model {

// A skill that a hero has learned.
struct Skill {
  Skill(std::string id, int level) : Id(std::move(id)), ObservableLevel(level) {}

  int Level() const { return ObservableLevel.Value(); }
  bool IsEquipped() const { return EquippedIndex >= 0; }

  std::string Id;  // of its skill group in the tables
  foundation::ObservableInt ObservableLevel;
  int EquippedIndex = -1;  // the skill button, 0 to 2; -1 if not equipped
};

}  // namespace model
