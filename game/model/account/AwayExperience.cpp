#include "game/model/account/AwayExperience.h"

#include "game/model/account/Hero.h"

namespace model {

void AwayExperience::Load(int64_t total) {
  away = total;
  played = HeroesExperience() - total;
}

void AwayExperience::Decide(bool wasAway) {
  const int64_t undecided = HeroesExperience() - played - away;
  if (wasAway)
    away += undecided;
  else
    played += undecided;
}

void AwayExperience::Add(int64_t experience) {
  away += experience;
}

int64_t AwayExperience::Total() const {
  return HeroesExperience() - played;
}

int64_t AwayExperience::HeroesExperience() const {
  int64_t sum = 0;
  for (const auto& hero : heroes) sum += hero->Experience();
  return sum;
}

}  // namespace model
