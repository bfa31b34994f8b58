#include "game/model/account/AwayExperience.h"

#include "game/model/account/Character.h"

namespace model {

void AwayExperience::Load(int64_t total) {
  certain = total;
  settled = HeroesExperience();
}

void AwayExperience::NoticeInput(bool wasAway) {
  if (wasAway) certain += SinceLastInput();
  settled = HeroesExperience();
}

void AwayExperience::AddCertain(int64_t experience) {
  certain += experience;
  settled += experience;
}

int64_t AwayExperience::Total() const {
  return certain + SinceLastInput();
}

// Without what was added by AddCertain.
int64_t AwayExperience::SinceLastInput() const {
  return HeroesExperience() - settled;
}

int64_t AwayExperience::HeroesExperience() const {
  int64_t sum = 0;
  for (const auto& hero : heroes) sum += hero->Experience;
  return sum;
}

}  // namespace model
