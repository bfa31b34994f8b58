/*
 * Takes the Drow through the lessons in Russian until TutorialEnded, with pictures.
 */
#include "tests/journeys/support/Learning.h"

using RussianLessons = Learning;

TEST_F(RussianLessons, LeadTheOtherHeroToTheirEnd) {
  Speak("Russian");
  TakePicturesInto("Russian/lessons");
  player.ChooseHero(config::PlayerClass::Drow);
  player.LearnUntil("TutorialEnded");
}
