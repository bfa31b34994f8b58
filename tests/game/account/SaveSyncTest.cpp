/*
 * Checks which save and which account a device keeps when messages get lost, another device has
 * played, the account is switched or the game is killed. Device holds the game's side, and the
 * fixture adds a real server in a folder of its own and registers an account. Requests and replies
 * only move while Pass runs the client, so a test sends, passes some time, and then reads the
 * response or the files. The other device is played through the same client, with the key of
 * another session.
 */
#include "game/account/SaveSync.h"

#include <sys/wait.h>

#include "engine/core/Text.h"
#include "engine/data/Settings.h"
#include "game/account/LinkedName.h"
#include "game/account/StoredProfile.h"
#include "game/app/App.h"
#include "game/config/TablesFile.h"
#include "game/model/account/SaveMigration.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/texts/Localisation.h"
#include "game/server/Server.h"
#include "tests/support/FakeGameServer.h"
#include "tests/support/GameTables.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestContext.h"
#include "tests/support/TestWorld.h"
#include "tools/runs/Disk.h"
#include "tools/runs/Processes.h"

namespace {

constexpr const char* playerKey = "player_idhttps://server.test/";  // ends with the server's address
constexpr const char* saveKey = "local_player_save";

// The game on one of the player's devices.
struct Device {
  // The settings and the files share one folder, so a test can open that folder again and see what
  // the device has left there.
  explicit Device(const std::filesystem::path& folder) : settings(folder), files(folder) {
    savedGame.LoadLocalSave();
    savedGame.ParseSave();
  }

  // The order matters: members are constructed from top to bottom, and the later ones are built
  // from those above, such as saveSync from the client, the saved game, the tables and the clock.
  TestWorld world;
  engine::Settings settings;
  engine::Files files;
  TestContext context{GameTables()};
  FakeGameServer server;
  online::NetworkClient client{server};
  config::TablesFile tables{files};
  model::SavedGame savedGame{GameTables(), context, context.random, context.analytics, files};
  online::GameClock clock{{}};
  account::SaveSync saveSync{client, savedGame, tables, clock};
  account::LinkedName linkedName{client, savedGame};
};

// A base class, because it must exist before the device.
struct Folder {
  const TempFolder folder;
};

// Base classes are constructed from left to right, so the folder exists when Device needs its
// path. The server is a member and comes after both, but before the constructor's body sends the
// first request.
struct SaveSyncTest : testing::Test, Folder, Device {
  SaveSyncTest() : Device(folder.path / "here") {
    app::App::Services().Make<presentation::Localisation>(files);
    server.answer = [this](const services::Request& request) { return real.Handle(request, context.now); };
    client.key = Register("here").authToken;
  }
  // The services are global and would outlive the test, while the localisation in them was made
  // with the files of this device.
  ~SaveSyncTest() override { app::App::Services().Clear(); }

  // The new account has 5 crystals, which saves call "hrd".
  online::RegistrationResponse Register(const std::string& device) {
    const online::RegistrationRequest request{.deviceInfo = {.uniqueId = device}, .playerSave = R"({"hrd":5})"};
    const auto response = client.Send<online::RegistrationResponse>("registration", request);
    Pass(0.1);
    // From here on the device belongs to the new account, and saveSync.Player() returns its id.
    // The key is left to the caller, who assigns the token to client.key.
    settings.SetSecret(playerKey, engine::ToJson(response.Value().playerId));
    account::StoreProfile(response.Value().playerProfile);
    return response.Value();
  }
  void Pass(double seconds) {
    // Sixty frames make a second, so Pass(0.1) runs 6 frames, enough for a request that is
    // answered at once.
    for (int i = 0; i < seconds * 60; ++i) {
      client.Update();
      world.Frames();
    }
  }
  void PlayOnOtherDevice(int crystals) {
    const std::string save = fmt::format(R"({{"ver":{},"hrd":{}}})", model::saveVersion, crystals);
    // The key is exchanged only for the end of the other session. Afterwards this device must go
    // on with its own, or its requests would count as the other device's.
    const std::string key = client.key;
    const auto started = client.Send<online::SessionStartResponse>(
        "session", online::SessionStartRequest{.deviceInfo = {.uniqueId = "there"}, .playerId = *saveSync.Player()});
    Pass(0.1);
    client.key = started.Value().authToken;
    client.Send<online::NetworkResponse>("session/end", online::SessionEndRequest{.playerSave = save});
    client.key = key;
    Pass(0.1);
  }
  services::SignedName Signed(const std::string& name) { return {name, real.SignName(name)}; }

  server::Server real{engine::Files(folder.path / "server")};
};

}  // namespace

// Every request fails twice: first the request is lost, then the response.
TEST_F(SaveSyncTest, LinkingAndUnlinkingSurviveLostMessages) {
  int attempts = 0;
  server.answer = [&](const services::Request& request) -> std::optional<services::Reply> {
    // The remainder is 1 for a lost request, 2 for a lost response and 0 for success. The real
    // server thus handles each operation twice, but listeners hear of it once. Three attempts each
    // for linking and unlinking make 6.
    if (++attempts % 3 == 1) return {};
    const auto reply = real.Handle(request, context.now);
    return attempts % 3 == 2 ? std::nullopt : std::optional(reply);
  };
  int notifications = 0;
  const auto connection = linkedName.onChanged.Connect([&] { ++notifications; });
  linkedName.Link(Signed("Helga"));
  Pass(2);
  EXPECT_EQ(account::LinkedName::Get(), "Helga");
  linkedName.Unlink();
  Pass(2);
  EXPECT_EQ(account::LinkedName::Get(), "");
  EXPECT_EQ(notifications, 2);
  EXPECT_EQ(attempts, 6);
}

TEST_F(SaveSyncTest, AccountIsOnlySwitchedOnceThePlayerChooses) {
  linkedName.Link(Signed("Helga"));
  Pass(0.1);
  const std::string first = saveSync.Player()->id;
  // Registering again replaces the stored player, so the device now has a second account, while
  // the name still belongs to the first.
  client.key = Register("there").authToken;
  const auto linked = linkedName.Link(Signed("Helga"));
  Pass(0.1);
  ASSERT_TRUE(linkedName.BelongsToOther(linked.Value()));
  EXPECT_EQ(account::LinkedName::Get(), "");
  EXPECT_NE(saveSync.Player()->id, first);

  linkedName.SwitchAccount(linked.Value());
  EXPECT_EQ(saveSync.Player()->id, first);
  EXPECT_EQ(account::LinkedName::Get(), "Helga");
  // The game in memory still holds the account that was left. Neither saving it nor ending the
  // session may touch the stored save, which came with the other profile.
  savedGame.Account().ChangeCrystals(100, "gift");
  savedGame.ForceSave();
  saveSync.EndSession();
  EXPECT_EQ(settings.Get(saveKey), R"({"hrd":5})") << "the old account is no longer saved";
}

// Another device's save may only replace the one on this device if the server has received both and compared them.
TEST_F(SaveSyncTest, NewerSaveOnlyReplacesWhatTheServerHasReceived) {
  savedGame.Account().AddHero("dwarf_male", "Tester", {});
  int restarts = 0;
  const auto connection = saveSync.onRestartNeeded.Connect([&] { ++restarts; });
  const auto returnAfterPause = [&] {
    saveSync.StartSession();
    Pass(0.1);
  };
  // A copy, because the new function calls it. Calling server.answer there would call itself
  // without end.
  const auto answer = server.answer;
  server.answer = [&answer](const services::Request& request) {
    // Only the upload of the save is refused; sessions still start and end. The server therefore
    // knows the save with 9 crystals, but not the one of this device.
    return request.path == online::savePath ? services::Reply{413, ""} : answer(request);
  };
  saveSync.EndSession();
  Pass(0.1);
  server.answer = answer;
  PlayOnOtherDevice(9);
  returnAfterPause();
  EXPECT_EQ(restarts, 0);
  EXPECT_TRUE(savedGame.ForceSave()) << "the server hadn't received the save of this device, which has more progress";

  // This time the upload succeeds before the other device plays, so the server can compare both
  // saves and the one with 10 crystals wins.
  saveSync.EndSession();
  Pass(0.1);
  PlayOnOtherDevice(10);
  returnAfterPause();
  EXPECT_EQ(restarts, 1);
  EXPECT_FALSE(savedGame.ForceSave()) << "nothing overwrites the newer save";
  EXPECT_NE(settings.Get(saveKey).find(R"("hrd":10)"), std::string::npos);
}

// Other servers may send the account's save in each profile, even if it is older than ours.
TEST_F(SaveSyncTest, ServersSaveIsOnlyTakenIfTheServerSaysSo) {
  savedGame.Account().AddHero("dwarf_male", "Tester", {});
  saveSync.EndSession();
  Pass(0.1);
  PlayOnOtherDevice(9);
  const auto answer = server.answer;
  server.answer = [&answer](const services::Request& request) {
    auto reply = answer(request);
    // Renaming the field imitates a server that doesn't know it. The reply is otherwise unchanged,
    // and the second half of the test shows that the field alone decides.
    reply->body = engine::Replaced(reply->body, "replaces_save", "unknown");
    return reply;
  };
  saveSync.StartSession();
  Pass(0.1);
  EXPECT_FALSE(savedGame.MustRestart());

  server.answer = answer;
  saveSync.StartSession();
  Pass(0.1);
  EXPECT_TRUE(savedGame.MustRestart());
}

// Kills the game at every single change to the device's files.
TEST(AccountSwitchTest, KillDuringAnAccountSwitchLeavesOneCompleteAccount) {
  const TempFolder folder;
  const online::LinkProfileResponse other{"b", {"b", "secret"}, {.name = "b", .playerSave = R"({"hrd":9})"}};
  GameTables();  // loaded once, before the process forks
  const auto switchAccount = [&](const std::filesystem::path& deviceFolder, int fatalChange) {
    Device device(deviceFolder);
    device.settings.SetSecret(playerKey, R"({"id":"a"})");
    device.savedGame.Account().ChangeCrystals(5, "gift");
    device.savedGame.ForceSave();
    // Watching starts after the preparation, so only the changes made by SwitchAccount are
    // counted. Until then the folder holds player "a" with 5 crystals.
    runs::Disk::Watch(deviceFolder, runs::Disk::Fault::Stop, fatalChange);
    device.linkedName.SwitchAccount(other);
  };
  int kept = 0, changed = 0;
  // Each run uses a new folder and dies one change later than the last. A status of 0 means that
  // the switch was completed before the fatal change was reached. If it makes 7 changes, the
  // eighth run ends the loop.
  for (int status = -1, change = 1; status != 0; ++change) {
    const std::filesystem::path deviceFolder = folder.path / std::to_string(change);
    status = runs::RunInProcess([&] { switchAccount(deviceFolder, change); });
    ASSERT_TRUE(status == 0 || WIFSIGNALED(status));
    const engine::Settings found(deviceFolder);
    const bool isOther = found.GetSecret(playerKey).find(R"("b")") != std::string::npos;
    // The player and the save must match: "a" with 5 crystals or "b" with 9, but never a mixture.
    // After the switch, the old save must also exist as a backup.
    EXPECT_NE(found.Get(saveKey).find(isOther ? R"("hrd":9)" : R"("hrd":5)"), std::string::npos) << change;
    if (!isOther) {
      ++kept;
    } else {
      ++changed;
      EXPECT_NE(engine::Files(deviceFolder).Read("Save.backup-1").find(R"("hrd":5)"), std::string::npos);
    }
  }
  // Makes sure that the kills hit the time before the switch takes effect more than once. The
  // last, undisturbed run already counts as changed.
  EXPECT_GT(kept, 1);
  EXPECT_GT(changed, 0);
}
