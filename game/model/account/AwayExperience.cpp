/*
 * Splits a hero's experience into a played and an away part; later gains belong to neither until
 * Decide assigns them.
 */
#include "game/model/account/AwayExperience.h"

#include <algorithm>

#include "game/model/account/Hero.h"

namespace model {

void AwayExperience::Load(int64_t total) {
  away = std::clamp<int64_t>(total, 0, hero.Experience());  // the save may be damaged
  played = hero.Experience() - away;
}

void AwayExperience::Decide(bool wasAway) {
  const int64_t undecided = hero.Experience() - played - away;
  if (wasAway)
    away += undecided;
  else
    played += undecided;
}

void AwayExperience::Add(int64_t experience) {
  away += experience;
}

int64_t AwayExperience::Total() const {
  // With 100 experience, 60 played and 30 away, this is 40.
  return hero.Experience() - played;
}

}  // namespace model
