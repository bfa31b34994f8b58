#include "tests/journeys/support/Learning.h"

using Lessons = Learning;

TEST_F(Lessons, LeadWhoeverFollowsThemToTheirEnd) {
  TakePicturesInto("lessons");
  player.ChooseHero(config::PlayerClass::Dwarf);
  player.LearnUntil("TutorialEnded");
}

// Whoever closed the window now, or bought something, would not take his first skill into battle.
TEST_F(Lessons, LeaveNothingElseToPressWhereTheFirstSkillIsTaken) {
  player.ChooseHero(config::PlayerClass::Dwarf);
  player.LearnUntil("SkillUnlocking.PressEquipButton");
  EXPECT_EQ(Buttons(), std::vector{NewPlayer::Target()});
}
