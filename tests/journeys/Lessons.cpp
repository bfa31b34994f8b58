#include "tests/journeys/support/Learning.h"

using Lessons = Learning;

TEST_F(Lessons, LeadWhoeverFollowsThemToTheirEnd) {
  TakePicturesInto("lessons");
  player.ChooseHero(config::PlayerClass::Dwarf);
  player.LearnUntil("TutorialEnded");
}
