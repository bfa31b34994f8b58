#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "tests/journeys/support/Journey.h"

namespace {

// A new player, who has the papers before him.
struct Settings : Journey {
  Settings() : Journey({}) { AcceptPapers(false); }

  void EnterHall() {
    WaitForState("CharacterSelectionState");
    WaitFor("GDPRWindow/Content/Accept");
    TakePicture("papers");
    Tap("GDPRWindow/Content/Accept");
    WaitFor("Card/Done");
    Tap("Card/Done");
    WaitFor("Buttons/Continue");
    Type("Хельга");
    Tap("Buttons/Continue");
    WaitForState("MenuState");
    WaitFor("PlayerInterface/Settings");
  }
};

}  // namespace

TEST_F(Settings, AreKeptAndTheGameSpeaksRussianAtOnce) {
  EnterHall();
  Tap("PlayerInterface/Settings");
  WaitFor("Panel/Language/Choose");
  TakePicture("settings");
  Tap("Panel/Sound/Slider");
  Tap("Panel/Language/Choose");
  WaitFor("Languages/Russian");
  TakePicture("language");
  Tap("Languages/Russian");
  Tap("LanguageWindow/Content/Apply");
  Frame();
  WaitFor("SettingsInterfaceScreen/Content/Panel/Close");
  TakePicture("settings-russian");
  const float sound = presentation::SoundHandler::GetSfxVolume();
  EXPECT_LT(sound, 1);

  StartAgain();
  WaitForState("MenuState");
  Play(1);
  TakePicture("hall-russian");
  EXPECT_EQ(app::App::Service<presentation::LocalizationModel>().CurrentLanguage(), "Russian");
  EXPECT_EQ(presentation::SoundHandler::GetSfxVolume(), sound);
}
