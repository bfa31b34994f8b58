/*
 * Carries one account between two devices by signing in with a name that the server's owner has
 * signed. A server process runs beside the game, and each device is a folder with its own data and
 * its own services.xml. SwitchTo restarts the game on the other folder, so a hero can get from one
 * to the other only through the server. A device that already has a hero must be asked before that
 * hero is replaced.
 */
#include "game/account/LinkedName.h"
#include "game/foundation/StateMachine.h"
#include "game/server/Server.h"
#include "tests/bots/Possessions.h"
#include "tests/journeys/support/Journey.h"
#include "tests/journeys/support/ServerProcess.h"

namespace {

// A player with two computers, and a server whose owner has signed the player's name.
struct SignIn : Journey {
  SignIn() : Journey({}) {}

  std::string ServicesOf(const std::string& name, const std::string& proof) const {
    return fmt::format("<services><GameServer address=\"{}\"/><SignIn name=\"{}\" proof=\"{}\"/></services>",
                       server.Address(), name, proof);
  }
  // Only prepares the folders. The game starts on one of them in SwitchTo, so a test can still
  // change services.xml before that.
  void SetUp() override {
    // Signs with the folder of the running server, so that the proof fits the server that will
    // check it.
    const std::string proof = server::Server(engine::Files(server.folder.path)).SignName("Helga");
    for (const TempFolder* device : {&first, &second})
      engine::Files(device->path).Replace("services.xml", ServicesOf("Helga", proof));
  }
  void TearDown() override { Quit(); }  // before its folder is deleted
  void SwitchTo(const TempFolder& device) {
    // The order matters: the old game must end while its own folder is still in use, and the new
    // one needs its folder before it starts.
    Quit();
    UseData(device.path);
    Restart();
    AcceptLegalDocuments();
  }
  void TapSignIn() {
    WaitFor("ScreenFrame/Settings");
    Tap("ScreenFrame/Settings");
    WaitFor("SignIn/Button");
    Tap("SignIn/Button");
  }
  static bool IsSignedIn() { return account::LinkedName::Get() == "Helga"; }
  static std::map<std::string, int> Possessions() { return PossessionsOf(app::App::SavedGame().Account()); }

  ServerProcess server;
  TempFolder first, second;
};

}  // namespace

TEST_F(SignIn, SigningInBringsTheHeroToAnotherDeviceOnceConfirmed) {
  SwitchTo(first);
  WaitFor("Card/Done");
  Play(0.5);
  TakeScreenshots("signin-choice");
  Tap("Card/Done");
  WaitFor("Buttons/Continue");
  Type("Bromgar");
  Tap("Buttons/Continue");
  WaitForState("MenuState");
  TapSignIn();
  PlayUntil("sign-in", 5, IsSignedIn);
  Play(0.5);
  TakeScreenshots("signin-settings");
  // These gains come after signing in, so they reach the second device only if the server hears of
  // them too.
  Hero().AddExperience(3000);
  Hero().ChangeGold(1234, "gift");
  const auto possessions = Possessions();

  SwitchTo(second);
  EnterHall();
  const std::string localName = Hero().name;
  TapSignIn();
  WaitFor("OtherAccountWindow/Content/Buttons/Cancel");
  Play(0.5);
  TakeScreenshots("signin-question");
  Tap("OtherAccountWindow/Content/Buttons/Cancel");
  Play(1);
  // Cancelling must change nothing: the device stays unlinked and keeps its own hero.
  EXPECT_FALSE(IsSignedIn());
  EXPECT_EQ(Hero().name, localName);

  Tap("SignIn/Button");
  WaitFor("OtherAccountWindow/Content/Buttons/Ok");
  Tap("OtherAccountWindow/Content/Buttons/Ok");
  WaitForState("CharacterSelectionState");
  WaitFor("Card/Done");
  Play(0.5);
  TakeScreenshots("signin-arrived");
  Tap("Card/Done");
  WaitForState("MenuState");
  EXPECT_EQ(Hero().name, "Bromgar");
  EXPECT_EQ(Possessions(), possessions);
  EXPECT_TRUE(IsSignedIn());

  // The way back is tested as well: gold earned on the second device must appear on the first.
  Hero().ChangeGold(1000, "gift");
  SwitchTo(first);
  EnterHall();
  EXPECT_EQ(Possessions().at("gold"), possessions.at("gold") + 1000) << "both devices share one hero now";
}

TEST_F(SignIn, SigningInBeforeCreatingAHeroRestoresTheAccount) {
  SwitchTo(first);
  EnterHall();
  TapSignIn();
  PlayUntil("sign-in", 5, IsSignedIn);

  SwitchTo(second);
  WaitFor("SignIn/Button");
  Tap("SignIn/Button");
  WaitFor("OtherAccountWindow/Content/Buttons/Ok");
  Play(0.5);
  TakeScreenshots("signin-first");
  Tap("OtherAccountWindow/Content/Buttons/Ok");
  // Seeing the game load first shows that the character selection awaited next comes after the
  // sign-in.
  WaitForState("LoadingState");
  WaitForState("CharacterSelectionState");
  WaitFor("Card/Done");
  Tap("Card/Done");
  WaitForState("MenuState");
  EXPECT_TRUE(IsSignedIn());
}

TEST_F(SignIn, UnsignedNameIsRejected) {
  // Replaces the file from SetUp before the game starts. This proof was made up and not obtained
  // from SignName.
  engine::Files(first.path).Replace("services.xml", ServicesOf("Olga", "1234"));
  SwitchTo(first);
  EnterHall();
  TapSignIn();
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  Play(0.5);
  TakeScreenshots("signin-refused");
  Tap("MessageWindow/Content/Buttons/Confirm");
  Play(1);
  WaitFor("SignIn/Button");
  EXPECT_EQ(account::LinkedName::Get(), "");
}
