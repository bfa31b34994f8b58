/*
 * Follows a new player through the legal documents, the settings and the windows that lead to web
 * pages. The helpers of the fixture bring the game to the hall, either through the windows of a
 * first start or with a services file of the test's own. Links are tapped while no browser can be
 * found, so the game shows the address in a message, and the tests read it there.
 */
#include <gmock/gmock.h>

#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/config/Tables.h"
#include "game/config/TaskRecords.h"
#include "game/foundation/StateMachine.h"
#include "game/model/save/Save.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/presentation/texts/Localisation.h"
#include "game/ui/controls/BrowserLink.h"
#include "game/ui/screens/settings/RatingWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/ExpectLog.h"

namespace {

// A new player who has yet to accept the legal documents.
struct Settings : Journey {
  Settings() : Journey({}) { AcceptLegalDocuments(false); }
  void TearDown() override { Quit(); }  // before its folder is deleted

  // Goes through the windows of a first start in their order: documents, hero, name. It ends when
  // the button for the settings is visible, because the test taps it next.
  void AcceptDocumentsAndEnterHall() {
    WaitForState("CharacterSelectionState");
    WaitFor("GDPRWindow/Content/Accept");
    TakeScreenshots("legal_documents");
    Tap("GDPRWindow/Content/Accept");
    WaitFor("Card/Done");
    Tap("Card/Done");
    WaitFor("Buttons/Continue");
    Type("Хельга");
    Tap("Buttons/Continue");
    WaitForState("MenuState");
    WaitFor("ScreenFrame/Settings");
  }

  void EnterHallWithServices(const std::string& services) {
    // The file has to be in place before the restart, which is when the game starts with this data
    // folder. Documents are accepted directly, as these tests are about other windows.
    engine::Files(data.path).Replace("services.xml", services);
    Quit();
    UseData(data.path);
    Restart();
    AcceptLegalDocuments();
    EnterHall();
  }

  // A message then shows the address.
  void TapWithoutBrowser(const std::string& link) {
    // Copied into a string, because setenv may invalidate the pointer that getenv returns. PATH
    // has to be set, as a string can't be made from null.
    const std::string path = std::getenv("PATH");
    // With an empty PATH, the command that opens a browser isn't found. The old value returns
    // right after the tap, so nothing else is affected.
    setenv("PATH", "", true);
    Tap(link);
    setenv("PATH", path.c_str(), true);
    WaitFor("MessageWindow/Content/Buttons/Confirm");
  }
  // Needs an open message window, so call it after TapWithoutBrowser, which waits for one.
  static std::string Message() {
    return engine::FindShown("MessageWindow/Content/Description")->Need<engine::Label>().Text();
  }

  // Members of this struct are destroyed before the base class, so the folder would vanish under a
  // running game if TearDown didn't quit first.
  const TempFolder data;
};

}  // namespace

TEST_F(Settings, LanguageChangesImmediatelyAndSettingsAreSaved) {
  AcceptDocumentsAndEnterHall();
  Tap("ScreenFrame/Settings");
  WaitFor("Panel/Language/Button");
  TakeScreenshots("settings");
  Tap("Panel/Sound/Slider/Handle");  // half of it is outside the track, because the volume is at its maximum
  Tap("Panel/Sound/Slider");
  Tap("Panel/Music/Slider");
  Tap("Panel/Language/Button");
  WaitFor("Languages/Russian");
  TakeScreenshots("language");
  Tap("Languages/Russian");
  Tap("LanguageWindow/Content/Apply");
  Frame();
  WaitFor("SettingsScreen/Content/Panel/Close");
  TakeScreenshots("settings-russian");
  using presentation::SoundHandler;
  // Kept from before the restart. Both are below the maximum of 1, so volumes that fell back to
  // the maximum would be noticed afterwards.
  const float sound = SoundHandler::GetSfxVolume(), music = SoundHandler::GetMusicVolume();
  EXPECT_LT(sound, 1);
  EXPECT_LT(music, 1);

  Restart();
  WaitForState("MenuState");
  Play(1);
  TakeScreenshots("hall-russian");
  EXPECT_EQ(app::App::Service<presentation::Localisation>().CurrentLanguage(), "Russian");
  EXPECT_EQ(SoundHandler::GetSfxVolume(), sound);
  EXPECT_EQ(SoundHandler::GetMusicVolume(), music);
}

TEST_F(Settings, NewerLegalDocumentsOpenOnTheWeb) {
  WaitFor("GDPRWindow/Content/Documents/Terms");
  TapWithoutBrowser("GDPRWindow/Content/Documents/Terms");
  // At first, the link leads to the documents that come with the game, in the current language.
  EXPECT_THAT(Message(), testing::EndsWith("/documents/English/terms.html"));
  Play(0.4);
  Press(engine::Key::Enter);
  WaitFor("GDPRWindow/Content/Documents/Terms");

  auto& tables = app::App::Service<config::Tables>();
  // One above the latest, so 3 would become 4, and the entry added below counts as the newest.
  const int newer = tables.GetLatestPrivacyPolicy().Version + 1;
  tables.privacyPolicyVersions.Add(newer,
                                   {.Version = newer, .TermsLink = "https://example.org/terms.html", .PolicyLink = ""});
  ExpectLog("The link to Privacy is empty");
  // A plain Tap, because an empty link only writes to the log. TapWithoutBrowser would wait for a
  // message that never comes.
  Tap("GDPRWindow/Content/Documents/Privacy");
  TapWithoutBrowser("GDPRWindow/Content/Documents/Terms");
  EXPECT_EQ(Message(), "The page is here: https://example.org/terms.html");
}

TEST_F(Settings, SettingsLinkToTheConfiguredWebPages) {
  EnterHallWithServices(R"(<services>
    <Support address="https://example.org/help"/>
    <CommunityPage name="The forum" address="https://example.org/forum"/>
    <CommunityPage name="Pictures of beards" address="https://example.org/beards"/>
  </services>)");
  Tap("ScreenFrame/Settings");
  WaitFor("Panel/Community/Button");
  TakeScreenshots("settings-community");
  Tap("Panel/Community/Button");
  WaitFor("CommunityWindow/Content/Questions");
  Play(0.5);
  TakeScreenshots("community");

  const std::filesystem::path questions = ui::BrowserLink::Questions();
  TapWithoutBrowser("CommunityWindow/Content/Questions");
  Play(0.5);
  TakeScreenshots("no-browser");
  // The questions are a page on the disk, so the message shows a path instead of a web address.
  EXPECT_THAT(Message(), testing::HasSubstr(questions.string()));
  Press(engine::Key::Enter);
  Press(engine::Key::Escape);

  // The address of the Support element has to end up as a link in that page.
  const std::string page = engine::Files(questions.parent_path()).Read("questions.html");
  EXPECT_NE(page.find("<a href=\"https://example.org/help\">"), std::string::npos);
}

TEST_F(Settings, PlayersAreAskedToRateTheGameUntilTheyHave) {
  EnterHallWithServices(R"(<services><StorePage address="https://example.org/store"/></services>)");
  Gui().ShowPopup<ui::RatingWindow>();
  WaitFor("RatingWindow/Content/Rate");
  Play(0.5);
  TakeScreenshots("rate");
  Press(engine::Key::Escape);
  Play(0.5);
  app::App::SavedGame().Account().Record().rateUs = true;
  // Once the player has rated the game, ShowPopup still returns a window, but one that isn't open.
  EXPECT_FALSE(Gui().ShowPopup<ui::RatingWindow>().IsOpen());
}
