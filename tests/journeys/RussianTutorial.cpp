/*
 * A bot plays the tutorial in Russian as the Drow, with screenshots of its steps.
 */
#include "tests/journeys/support/TutorialJourney.h"

using RussianTutorial = TutorialJourney;

TEST_F(RussianTutorial, DrowCompletesTheTutorialInRussian) {
  SetLanguage("Russian");
  TakeScreenshotsOfSteps("Russian/tutorial");
  bot.stepTimeout = 300;
  bot.ChooseHero(config::PlayerClass::Drow);
  bot.PlayUntilStep("TutorialEnded");
}
