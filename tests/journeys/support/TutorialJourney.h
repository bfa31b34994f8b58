/*
 * Runs a journey with the tutorial switched on and a TutorialBot that acts on the journey itself.
 * TakeScreenshotsOfSteps only installs a callback on the bot, so it has to be called before the
 * steps it should capture.
 */
#pragma once
#include <fmt/format.h>

#include "game/presentation/texts/Localisation.h"
#include "tests/bots/TutorialBot.h"
#include "tests/journeys/support/Journey.h"

// A new player's first evening, with the tutorial.
class TutorialJourney : public Journey {
 protected:
  TutorialJourney() : Journey({}) { EnableTutorial(); }

  void TearDown() override {
    if (HasFailure() && app::App::HasFSM()) TakeScreenshot("tutorial_fault");
  }

  void SetLanguage(const std::string& language) {
    WaitForState("CharacterSelectionState");
    app::App::Service<presentation::Localisation>().ChangeLanguage(language);
  }

  // Saves a screenshot of each tutorial step that shows something.
  void TakeScreenshotsOfSteps(const std::string& folder) {
    bot.onStepShown = [this, folder] {
      Play(0.5);
      try {
        TakeScreenshot(fmt::format("{}/{:04} {}", folder, TutorialBot::CurrentStep().id.number,
                                   TutorialBot::CurrentStep().id.name));
      } catch (const std::exception& error) {
        // Turned into a test failure here, so that one missing screenshot doesn't end the bot's
        // walk through the tutorial.
        ADD_FAILURE() << error.what();
      }
    };
  }

  TutorialBot bot{*this};
};
