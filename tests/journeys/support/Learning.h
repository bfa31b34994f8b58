/*
 * Prepares journeys through the tutorial, in which a helper takes the lessons while the test may
 * choose a language or collect pictures.
 */
#pragma once
#include <fmt/format.h>

#include "game/presentation/texts/LocalizationModel.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/NewPlayer.h"

// A new player's first evening, with the tutorial.
class Learning : public Journey {
 protected:
  Learning() : Journey({}) { TakeLessons(); }

  void TearDown() override {
    // A test may fail before the game has a state machine, and then no picture is taken.
    if (HasFailure() && app::App::HasFSM()) SavePicture("lessons_fault");
  }

  void Speak(const std::string& language) {
    WaitForState("CharacterSelectionState");
    app::App::Service<presentation::LocalizationModel>().ChangeLanguage(language);
  }

  // Saves a screenshot of each tutorial step that shows something.
  void TakePicturesInto(const std::string& folder) {
    player.OnShown = [this, folder] {
      Play(0.5);
      try {
        // Padding the id, 12 to "0012", keeps the files in order.
        SavePicture(fmt::format("{}/{:04} {}", folder, NewPlayer::Now().id, NewPlayer::Now().name));
      } catch (const std::exception& error) {
        ADD_FAILURE() << error.what();
      }
    };
  }

  NewPlayer player{*this};
};
