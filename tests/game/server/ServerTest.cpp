/*
 * Plays the devices of a player against the account server, in one process and with real files in
 * a temporary folder. SaveOf turns a few numbers into a save; Register creates an account with it,
 * Start opens a session and returns the save to continue with, and End uploads a later one. Each
 * request passes through Send as serialised text and leaves its status and failure reason in the
 * fixture. Register and Start also replace the session key, so whatever follows acts for the
 * device that came last. The clock stands still unless a test moves it.
 */
#include "game/server/Server.h"

#include <set>

#include "engine/core/MainThread.h"
#include "engine/core/Text.h"
#include "engine/data/Base64.h"
#include "engine/data/Folders.h"
#include "game/model/save/Save.h"
#include "game/online/Messages.h"
#include "game/server/Arena.h"
#include "game/server/Progress.h"
#include "game/server/Season.h"
#include "tests/game/config/SmallData.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/ReadOnlyFolder.h"
#include "tests/support/TempFolder.h"
#include "tools/tables/Tables.h"

namespace {

using online::PlayerId;

// The few values in which the saves of these tests differ. The experience gained away is part of
// the experience, not an addition to it: 90 with 80 away means that 10 were played.
struct Played {
  int64_t experience = 0, awayExperience = 0;
  int64_t secondHero = 0, secondHeroAway = 0;
  int gold = 0, crystals = 0, actions = 0;
  int version = 1;
  int minute = 0;  // time of the save; the market has new goods every minute
  std::vector<std::string> rewards;
};
// Equal input gives equal text, so tests can compare whole saves as strings.
std::string SaveOf(const Played& played) {
  model::save::PlayerSave save{.version = played.version, .hard = played.crystals, .grantedRewards = played.rewards};
  save.lastUpdate = engine::DateTime(2026, 5, 1, 12, played.minute);
  // The second hero is added first, because the lines below reach the main hero through
  // characters.back().
  save.characters.push_back({.experience = played.secondHero, .awayExperience = played.secondHeroAway});
  save.characters.push_back({.experience = played.experience, .shop = {.soft = played.gold}});
  // The total for the account includes what the second hero has gained away, so callers must not
  // add that to awayExperience themselves.
  save.awayExperience = played.awayExperience + played.secondHeroAway;
  save.actions = played.actions;
  save.characters.back().lastUpdate = save.lastUpdate;
  save.characters.back().rolls.attempts.GetOrCreate("market") = played.minute;
  return engine::ToJson(save);
}

struct ServerTest : testing::Test {
  // Sends a request and decodes the reply. A failed or empty reply gives a default Response, so
  // tests must look at status to tell a failure from an empty answer. Without an id, each request
  // gets a new number; passing the same id twice imitates a repeated request.
  template <class Response = online::NetworkResponse, class Request>
  Response Send(const std::string& path, const Request& request, const std::string& key = {}, std::string id = {}) {
    if (id.empty()) id = std::to_string(++requestCount);
    const auto reply = server.Handle({.path = path, .body = engine::ToWire(request), .key = key, .id = id}, now);
    status = reply.status;
    reason = status == 200 ? "" : reply.body;
    EXPECT_EQ(reason.empty(), status == 200) << "the log gives a reason for each failure: " << path;
    return reply.status == 200 && !reply.body.empty() ? engine::FromWire<Response>(reply.body) : Response{};
  }

  // Starts a session with this save. Returns the save to continue with: the server's, if it has another.
  std::string Start(const std::string& device, const std::string& save, int saveVersion = 0) {
    const auto response =
        Send<online::SessionStartResponse>("session", online::SessionStartRequest{.deviceInfo = {.uniqueId = device},
                                                                                  .clientInfo = {"0.1.0", saveVersion},
                                                                                  .playerId = player,
                                                                                  .playerSave = save});
    // A rejected session clears the key, since the default response has no token. Requests after
    // it are no longer authorised until another Register or Start succeeds.
    key = response.authToken;
    return response.playerProfile.playerSave.empty() ? save : response.playerProfile.playerSave;
  }
  // Uses the current key, so this ends the session of the device that registered or started last.
  void End(const std::string& save) { Send("session/end", online::SessionEndRequest{.playerSave = save}, key); }

  // Returns the new ID without storing it: tests assign it to player themselves, and some keep an
  // earlier account there on purpose.
  PlayerId Register(const std::string& device, const std::string& save, const std::string& id = {}) {
    const auto response = Send<online::RegistrationResponse>(
        "registration", online::RegistrationRequest{{.uniqueId = device}, {"0.1.0"}, save}, {}, id);
    key = response.authToken;
    return response.playerId;
  }
  std::vector<online::RewardDto> Rewards() {
    return Send<online::GetRewardsResponse>("get_rewards", online::RewardsRequest{}, key).rewards;
  }

  // Whether the operator could still restore this save.
  bool IsKept(const std::string& save) const {
    // Looks for the text in each file of the folder, so it doesn't depend on how the server names
    // the saves it has set aside.
    const std::filesystem::directory_iterator all(folder.path);
    return std::any_of(begin(all), end(all), [&](const auto& file) { return engine::ReadFile(file.path()) == save; });
  }

  // The order of these members matters: files needs the path of the folder, and the server works
  // on files. Destruction runs the other way round, so the folder goes last.
  TempFolder folder;
  engine::Files files{folder.path};
  server::Server server{files};
  // Passed to the server with each request. Tests change it to reach another day.
  engine::DateTime now{2026, 5, 1};
  PlayerId player;
  std::string key;
  int status = 0, requestCount = 0;
  std::string reason;  // if the last request has failed
};

}  // namespace

TEST_F(ServerTest, SaveMovesBetweenDevices) {
  // The third save has less gold than the second at the same experience. It must still win,
  // because it continues from the second one and no other device has played meanwhile.
  const std::string first = SaveOf({.experience = 10}), second = SaveOf({.experience = 20, .gold = 5}),
                    third = SaveOf({.experience = 20, .gold = 1});
  player = Register("A", first);
  EXPECT_EQ(Start("B", first), first) << "the second device starts as a copy";
  End(second);
  EXPECT_EQ(Start("A", first), second);
  End(third);
  EXPECT_EQ(Start("B", second), third);
}

TEST_F(ServerTest, MostProgressWinsIfBothDevicesHavePlayed) {
  const std::string begin = SaveOf({.experience = 10}), more = SaveOf({.experience = 30}),
                    less = SaveOf({.experience = 20});
  player = Register("A", begin);
  Start("B", begin);
  End(more);
  // Both saves continue from the first one, so they compete: 30 beats 20, and device A gets the
  // save of device B.
  EXPECT_EQ(Start("A", less), more);
  EXPECT_EQ(Start("A", less), more) << "repeated because the response was lost";
  EXPECT_TRUE(IsKept(less));
  const std::string most = SaveOf({.experience = 40});
  // Device A now brings 40 against the stored 30, so its own save wins, and device B receives it
  // below although it still holds the one with 30.
  EXPECT_EQ(Start("A", most), most);
  EXPECT_EQ(Start("B", more), most);
}

// Experience can't be compared directly, because higher heroes gain it much faster. In the first
// case, 8'800 for a new hero stand for an evening and 18'000 at level 40 for four minutes, so the
// smaller gain has to win. Experience gained away is taken off first: in the last case, the second
// hero has gained 60'000, of which 40'000 were played.
TEST_F(ServerTest, TimeWeighsTheSameAtAnyLevel) {
  constexpr int64_t level40 = 3'820'000, level30 = 700'000, level20 = 126'000;
  const struct {
    const char* what;
    Played begin, longer, shorter;
  } cases[] = {
      {"an evening with a new hero, and four minutes with the other one",
       {.experience = level40},
       {.experience = level40, .secondHero = 8'800},
       {.experience = level40 + 18'000}},
      {"an evening with the higher hero, and the first minutes of a new one",
       {.experience = level40},
       {.experience = level40 + 500'000},
       {.experience = level40, .secondHero = 600}},
      {"four minutes, and a night in which the second hero has fought alone",
       {.experience = level40, .secondHero = level30},
       {.experience = level40 + 18'000, .secondHero = level30},
       {.experience = level40, .secondHero = level30 + 120'000, .secondHeroAway = 120'000}},
      {"an hour with the second hero after a night, and four minutes with the first one",
       {.experience = level40, .secondHero = level20},
       {.experience = level40, .secondHero = level20 + 60'000, .secondHeroAway = 20'000},
       {.experience = level40 + 18'000, .secondHero = level20}},
  };
  for (const auto& [what, begin, longer, shorter] : cases) {
    SCOPED_TRACE(what);
    // Tries both orders of arrival, since the result must not depend on which save reaches the
    // server first.
    for (const auto& [first, second] : {std::pair{longer, shorter}, {shorter, longer}}) {
      // Each registration has a new request id and so creates a separate account; nothing carries
      // over from the previous round.
      player = Register("A", SaveOf(begin));
      Start("B", SaveOf(begin));
      End(SaveOf(first));
      EXPECT_EQ(Start("A", SaveOf(second)), SaveOf(longer));
    }
  }
}

TEST_F(ServerTest, TimeAwayDoesntCountAsPlayed) {
  // The save with 90 experience has only 10 that were played, no more than at the beginning. The
  // one with 20 has 10 more and wins, whichever device asks.
  const std::string begin = SaveOf({.experience = 10}), played = SaveOf({.experience = 20}),
                    away = SaveOf({.experience = 90, .awayExperience = 80});
  player = Register("A", begin);
  Start("B", begin);
  End(away);
  EXPECT_EQ(Start("A", played), played);
  EXPECT_EQ(Start("B", away), played);
}

TEST_F(ServerTest, SavesWithoutProgressAreIgnored) {
  const std::string begin = SaveOf({.experience = 10});
  player = Register("A", begin);
  Start("B", begin);
  const std::string played = SaveOf({.experience = 10, .gold = 7});
  End(played);
  // This save has a later time and other market rolls, but neither experience nor gold has changed
  // since the beginning. Being newer isn't enough to replace the save with 7 gold.
  EXPECT_EQ(Start("A", SaveOf({.experience = 10, .minute = 9})), played);
}

TEST_F(ServerTest, TimeAwayAndGiftsOfANewDayReplaceNothing) {
  const std::string begin = SaveOf({.crystals = 10}), newDay = SaveOf({.crystals = 15}),
                    away = SaveOf({.experience = 80, .awayExperience = 80, .gold = 50, .crystals = 10});
  // Neither played save has gained experience, and the second one has even spent 8 of its 10
  // crystals. What sets them apart from the idle saves is their action count of 1; the idle ones
  // have more crystals, gold or experience but no action.
  for (const std::string& played : {SaveOf({.gold = 7, .actions = 1}), SaveOf({.crystals = 2, .actions = 1})}) {
    for (const std::string& idle : {newDay, away}) {
      // The played save has to win both when it is already stored and when it arrives later.
      for (const bool isFirst : {true, false}) {
        player = Register("A", begin);
        Start("B", begin);
        End(isFirst ? played : idle);
        EXPECT_EQ(Start("A", isFirst ? idle : played), played);
        EXPECT_EQ(Start("B", isFirst ? played : idle), played);
      }
    }
  }
  // An idle save is only ignored in favour of a played one. Here it has no rival, so the gift of 5
  // crystals is accepted and reaches device B as well.
  player = Register("A", begin);
  End(newDay);
  EXPECT_EQ(Start("A", newDay), newDay) << "nobody else has played";
  EXPECT_EQ(Start("B", begin), newDay);
}

TEST_F(ServerTest, UpdateOfTheServerKeepsTheNewestSave) {
  const std::string begin = SaveOf({}), played = SaveOf({.gold = 7});
  player = Register("A", begin);
  Start("B", begin);
  End(played);
  // The server recognises saves by their marks. These differ if saves had other members before the update.
  const std::string file = player.id + ".json";
  std::string account = files.Read(file);
  for (const std::string& save : {begin, played}) {
    // Reversing a mark keeps its length and characters, so the account stays readable while the
    // server no longer recognises either save.
    const std::string mark = server::ProgressOf(save).mark;
    account = engine::Replaced(account, mark, std::string(mark.rbegin(), mark.rend()));
  }
  // It also used to store the experience, not the play time.
  const std::string earlier = engine::Replaced(account, "playTime", "experience");
  // Without this check, a renamed member would turn the replacement into a no-op, and the test
  // would pass without covering the earlier format.
  ASSERT_NE(earlier, account);
  files.Replace(file, earlier);
  // Device A offers a save that the server can't recognise as an old one. It must not take the
  // place of the stored save, which has 7 gold.
  EXPECT_EQ(Start("A", begin), played);
}

TEST_F(ServerTest, UndoneChangeIsKept) {
  // The gold goes from 5 to 4 and back to 5. The first and the last save then differ only in their
  // time and market rolls, and the server has to tell them apart: the first is outdated, the last
  // is the newest.
  const std::string begin = SaveOf({.gold = 5}), changed = SaveOf({.gold = 4, .minute = 1}),
                    undone = SaveOf({.gold = 5, .minute = 2});
  player = Register("A", begin);
  End(changed);
  EXPECT_EQ(Start("A", begin), changed) << "the device has lost its latest save";
  EXPECT_EQ(Start("A", undone), undone);
  EXPECT_EQ(Start("A", undone), undone) << "repeated because the response was lost";

  // The same again, but undone on another device. Device A still holds the changed save and must
  // receive the one that undid it.
  const std::string changedAgain = SaveOf({.gold = 4, .minute = 3}), undoneElsewhere = SaveOf({.gold = 5, .minute = 4});
  End(changedAgain);
  EXPECT_EQ(Start("B", begin), changedAgain);
  End(undoneElsewhere);
  EXPECT_EQ(Start("A", changedAgain), undoneElsewhere);
}

TEST_F(ServerTest, RunningGameReceivesProgressFromAnotherDevice) {
  const std::string begin = SaveOf({.experience = 10}), played = SaveOf({.experience = 20});
  player = Register("A", begin);
  // Start replaces the key, so the key of device A is set aside. Its session has to stay valid
  // while device B plays.
  const std::string first = key;
  // Takes the time of the last change that the device knows of; 0 stands for a device that has
  // received nothing yet.
  const auto sync = [&](int64_t known) {
    return Send<online::SyncResponse>("sync", online::SyncRequest{.profileLastModified = known}, first).playerProfile;
  };
  EXPECT_EQ(sync(0).playerSave, "") << "no news: the last save came from this device";
  Start("B", begin);
  End(played);
  const auto profile = sync(0);
  EXPECT_EQ(profile.playerSave, played);
  EXPECT_EQ(sync(profile.lastModified).playerSave, "") << "the device already has that save";
}

TEST_F(ServerTest, LostSaveIsRestoredFromTheServer) {
  const std::string played = SaveOf({.experience = 20});
  player = Register("A", played);
  // The request has no save at all, so the server's copy comes back although it was this very
  // device that sent it.
  const auto response = Send<online::SessionStartResponse>(
      "session", online::SessionStartRequest{.deviceInfo = {.uniqueId = "A"}, .playerId = player});
  EXPECT_EQ(response.playerProfile.playerSave, played);
}

TEST_F(ServerTest, OlderGameCantOverwriteANewerSave) {
  player = Register("A", SaveOf({.experience = 10, .version = 2}));
  // The save of version 1 has five times the experience, but progress doesn't matter here: status
  // 426 asks for an update of the game before anything is compared.
  Start("B", SaveOf({.experience = 50, .version = 1}));
  EXPECT_EQ(status, 426);
}

TEST_F(ServerTest, GameContinuesWithANewerSaveAfterItsUpdate) {
  const std::string older = SaveOf({.experience = 10, .version = 1}), newer = SaveOf({.experience = 20, .version = 2});
  player = Register("A", older);
  // The last argument is the save version that the game can read. A game that has been updated may
  // still hold a save of version 1, and it is let in because it can read version 2.
  Start("B", older, 2);
  End(newer);
  // The same device with the same save is refused while its game reads only version 1, and
  // receives the newer save as soon as it reads version 2.
  Start("A", older, 1);
  EXPECT_EQ(status, 426);
  EXPECT_EQ(Start("A", older, 2), newer);
}

// The server reads the account with every request, and all other players have to wait.
TEST_F(ServerTest, AccountStaysSmallWhateverIsSent) {
  player = Register("A", SaveOf({}));
  const auto size = [&] { return file_size(folder.path / (player.id + ".json")); };
  // 50'000 empty reward ids would take at least 100'000 bytes as JSON. The upload is accepted, but
  // the account file has to stay below 10'000.
  End(SaveOf({.rewards = std::vector<std::string>(50'000)}));
  EXPECT_EQ(status, 200);
  EXPECT_LT(size(), 10'000u);

  // Twelve devices with 100'000 characters each would make 1'200'000, more than the limit checked
  // below. So a request must be refused with status 413 before all of them are stored.
  for (int device = 0; device < 12; ++device)
    Send("session", online::SessionStartRequest{
                        .deviceInfo = {.language = std::string(100'000, 'x'), .uniqueId = std::to_string(device)},
                        .playerId = player});
  EXPECT_EQ(status, 413);
  EXPECT_LT(size(), 1'000'000u);
}

TEST_F(ServerTest, NamesFollowTheLanguageOfTheGame) {
  player = Register("A", SaveOf({}));
  std::set<std::string> names;
  // Three languages but two different names: a missing language has to lead to the same names as
  // one of the others.
  for (const char* language : {"English", "Russian", ""}) {  // older games don't send it
    Send("sync", online::SyncRequest{.language = language}, key);
    const auto ranking = Send<online::GetRatingsResponse>("pvp/get_season", online::GetRatingsRequest{}, key);
    names.insert(ranking.Season.value().Leaderboard.front().CharacterName);
  }
  EXPECT_EQ(names.size(), 2u);
}

TEST_F(ServerTest, HugeNumbersInASaveDontOverflow) {
  using Limits = std::numeric_limits<int64_t>;
  // The played part is the experience minus the part gained away. With these limits, the
  // difference doesn't fit into 64 bits, and overflow of signed numbers is undefined behaviour.
  player = Register("A", SaveOf({.experience = Limits::max(), .awayExperience = Limits::min()}));
  EXPECT_EQ(status, 200);
}

TEST_F(ServerTest, PlayerIdWithoutItsSecretIsRejected) {
  const std::string save = SaveOf({});
  player = Register("A", save, "the same request");
  // A repeated request id returns the account of the first attempt, so a lost response doesn't
  // leave the player with two. A new id creates another account, even for the same device and
  // save.
  EXPECT_EQ(Register("A", save, "the same request").id, player.id);
  EXPECT_NE(Register("A", save).id, player.id);

  const std::string right = key;
  // No key, one with its first character missing, one with a character too many, and one made up
  // from a player ID without any secret.
  for (const std::string& wrong : {std::string(), right.substr(1), right + "0", player.id + ".A."}) {
    Send("sync", online::SyncRequest{}, wrong);
    EXPECT_EQ(status, 403) << wrong;
  }
  // Changes one bit of the secret while the ID stays right. The answer is the same 404 as for an
  // ID that doesn't exist, so it doesn't reveal which IDs are in use.
  player.secret.back() ^= 1;
  Start("A", save);
  EXPECT_EQ(status, 404);
  // Accounts are stored in files named after their ID, so an ID that contains a path must not lead
  // out of the folder.
  player = {.id = "../settings", .secret = "x"};
  Start("A", save);
  EXPECT_EQ(status, 404);
}

TEST_F(ServerTest, SignedNameOpensItsAccount) {
  const std::string proof = server.SignName("Helga"), first = SaveOf({.experience = 10});
  // Works on the account of the current key; the tests below switch accounts by changing that key.
  const auto link = [&](const std::string& name, const std::string& givenProof) {
    return Send<online::LinkProfileResponse>("linkProfile", online::LinkProfileRequest{name, givenProof}, key);
  };
  const auto unlink = [&] {
    return Send<online::UnlinkProfileResponse>("unlinkProfile", online::UnlinkProfileRequest{}, key);
  };
  player = Register("A", first);
  const std::string firstKey = key;
  // A missing proof, an altered one, and a valid one that belongs to another name.
  for (const auto& [name, givenProof] : {std::pair{"Helga", std::string()}, {"Helga", "x" + proof}, {"Olga", proof}}) {
    EXPECT_EQ(link(name, givenProof).playerId.secret, "");
    EXPECT_EQ(status, 401) << name;
  }
  EXPECT_EQ(link("Helga", proof).playerProfile.linkedName, "Helga");

  // The second account has 99 experience against 10, but the name decides and not the progress:
  // linking hands over the first account with its save.
  const PlayerId second = Register("B", SaveOf({.experience = 99}));
  const auto other = link("Helga", proof);
  EXPECT_EQ(other.linkedPlayerName, player.id) << "the ID of the account with this name";
  EXPECT_EQ(other.playerProfile.playerSave, first);
  player = other.playerId;
  EXPECT_EQ(Start("B", first), first);
  EXPECT_EQ(status, 200) << "the returned ID opens the account";

  // Back to the second account, which never got the name. Its unlink must have no effect on the
  // account that has it.
  player = second;
  Start("B", first);
  unlink();
  EXPECT_EQ(link("Helga", proof).linkedPlayerName, other.linkedPlayerName)
      << "only the account with the name can give it up";
  // The key from the first registration still works and belongs to the account with the name, so
  // this unlink frees it. Afterwards, the second account can take it.
  key = firstKey;
  EXPECT_EQ(unlink().playerProfile.linkedName, "");
  player = second;
  Start("B", first);
  EXPECT_EQ(link("Helga", proof).linkedPlayerName, second.id);
}

TEST_F(ServerTest, NameCanMoveFromAnAccountWithoutHeroes) {
  const std::string proof = server.SignName("Helga"), played = SaveOf({.experience = 10});
  // Registers an account without a save, then signs in with the name and perhaps a save. Returns
  // whether the name belongs to the new account afterwards, or still opens an earlier one.
  const auto opensNewAccount = [&](const std::optional<std::string>& save) {
    const auto registered = Send<online::RegistrationResponse>(
        "registration", online::RegistrationRequest{{.uniqueId = "A"}, {"0.1.0"}, {}});
    const auto linked = Send<online::LinkProfileResponse>(
        "linkProfile", online::LinkProfileRequest{"Helga", proof, save}, registered.authToken);
    return linked.linkedPlayerName == registered.playerId.id;
  };
  // The order of these calls matters. The first takes a free name; the second takes it over from
  // an account without heroes and brings a save with heroes; the third finds those heroes and gets
  // the second account.
  EXPECT_TRUE(opensNewAccount({}));
  EXPECT_TRUE(opensNewAccount(played));
  EXPECT_FALSE(opensNewAccount(played)) << "the account with the name has heroes now";
}

TEST_F(ServerTest, PlayerWhoseNameIsDamagedCanLogInAndSignInAgain) {
  const std::string save = SaveOf({}), proof = server.SignName("Helga");
  const auto signIn = [&] {
    return Send<online::LinkProfileResponse>("linkProfile", online::LinkProfileRequest{"Helga", proof}, key)
        .playerProfile.linkedName;
  };
  player = Register("A", save);
  signIn();
  for (const auto& file : std::filesystem::directory_iterator(folder.path)) {
    const std::string name = file.path().filename();
    // A single brace is incomplete JSON, so the link between name and account can be opened but
    // not parsed.
    if (name.starts_with("name.")) files.Replace(name, "{");
  }
  // One message is expected for each of the two requests: the session, which has to work without
  // the name, and the new sign-in, which has to restore it.
  ExpectLog("name.");
  Start("A", save);
  EXPECT_EQ(status, 200);
  ExpectLog("name.");
  EXPECT_EQ(signIn(), "Helga");
}

// If the game were told that there is no such player, it would create another account.
TEST_F(ServerTest, PlayerIsntUnknownWhileTheirAccountCantBeRead) {
  const std::string save = SaveOf({});
  player = Register("A", save);
  const std::string file = player.id + ".json", content = files.Read(file);
  {
    // Root may read files whatever their mode, so without this the chmod below would have no
    // effect.
    const WithoutRootPrivileges notRoot;
    chmod((folder.path / file).c_str(), 0);
    ExpectLog(file);
    Start("A", save);
    // Has to be 500 and not 404, the status at which the game registers again.
    EXPECT_EQ(status, 500);
    EXPECT_NE(reason.find(file), std::string::npos) << reason;
    chmod((folder.path / file).c_str(), 0600);
  }
  ExpectLog(file);
  // A file that can be opened but not parsed has to be treated like one that can't be opened.
  files.Replace(file, "{");
  Start("A", save);
  EXPECT_EQ(status, 500);
  EXPECT_NE(reason.find(file), std::string::npos) << reason;

  // With the content back, the same request succeeds, so the failures in between have done no
  // lasting harm to the account.
  files.Replace(file, content);
  Start("A", save);
  EXPECT_EQ(status, 200);
}

TEST_F(ServerTest, ServerRecoversFromDamagedFiles) {
  const std::string begin = SaveOf({.experience = 10}), played = SaveOf({.experience = 20});
  player = Register("A", begin);
  End(played);
  // Cuts a file in half, as if writing it had been interrupted.
  const auto truncate = [&](const std::string& name) {
    const std::string whole = files.Read(name);
    files.Replace(name, whole.substr(0, whole.size() / 2));
  };
  ExpectLog(player.id + ".json");
  truncate(player.id + ".json");
  // Device A had already uploaded 20 experience, but the account falls back to the state before
  // that upload. Once device A returns, its save counts as progress again.
  EXPECT_EQ(Start("B", begin), begin) << "the previous save of the account";
  EXPECT_EQ(Start("A", played), played) << "the device brings back what the server has lost";

  // Expected twice, because more than one stored save is damaged below.
  ExpectLog("Can't read a save of player " + player.id);
  ExpectLog("Can't read a save of player " + player.id);
  // Saves are in files of their own, apart from the account. This time the account stays readable
  // and only the saves are lost, so the copy on the device has to fill the gap.
  for (const auto& file : std::filesystem::directory_iterator(folder.path))
    if (file.path().extension() == ".save") truncate(file.path().filename());
  EXPECT_EQ(Start("A", played), played);

  // Removes the folder itself and not just its files, while the server keeps running. Registering
  // has to work without a restart.
  std::filesystem::remove_all(folder.path);
  Start("A", played);
  EXPECT_EQ(status, 404) << "the game must register again";
  player = Register("A", played);
  EXPECT_EQ(Start("B", begin), played);
}

TEST_F(ServerTest, RewardsFromTheOperatorAreDelivered) {
  player = Register("A", SaveOf({}));
  EXPECT_TRUE(Rewards().empty());
  // The file is replaced under a running server, which has to notice it with the next request. A
  // reward without a player is for everybody; the other one must be neither listed nor claimable
  // here.
  files.Replace("rewards.json", R"([{"reward": {"id": "sorry", "container": {"hard": {"amount": 20}}}},
    {"player": "somebody else", "reward": {"id": "theirs"}}])");
  ASSERT_EQ(Rewards().size(), 1u);
  EXPECT_EQ(Rewards()[0].Container.Hard->Amount, 20);

  const auto consume = [&](const std::string& id) {
    return Send<online::ConsumeRewardResponse>("consume_reward", online::ConsumeRewardRequest{.rewardId = id}, key)
        .reward.has_value();
  };
  EXPECT_FALSE(consume("theirs"));
  EXPECT_TRUE(consume("sorry"));
  EXPECT_TRUE(consume("sorry")) << "the first response may have been lost";
  // Claiming alone doesn't remove a reward. It stays on the list until a save arrives that
  // contains it, or it would be lost if the game stopped before saving.
  EXPECT_EQ(Rewards().size(), 1u);
  End(SaveOf({.rewards = {"sorry"}}));
  // The second save doesn't mention the reward. It follows the one that did, so the claim has to
  // be remembered on the server.
  End(SaveOf({.gold = 1}));
  EXPECT_TRUE(Rewards().empty()) << "it stays claimed, even if the next save doesn't list it";
  EXPECT_FALSE(consume("sorry"));

  ExpectLog("rewards.json");
  files.Replace("rewards.json", "[{");
  Rewards();
  // A missing file means that there are no rewards, as at the start of this test. A damaged or
  // empty one means that the server doesn't know, so it has to answer with an error.
  EXPECT_EQ(status, 404) << "must not look like an empty list";
  ExpectLog("rewards.json");
  files.Replace("rewards.json", "");
  Rewards();
  EXPECT_EQ(status, 404);
  files.Replace("rewards.json", R"([{"reward": {"id": "new"}}])");
  EXPECT_EQ(Rewards().size(), 1u);
}

TEST_F(ServerTest, RewardIsOfferedAgainIfAnotherSaveReplacesTheOneThatHadIt) {
  files.Replace("rewards.json", R"([{"reward": {"id": "sorry"}}])");
  const std::string begin = SaveOf({.experience = 10}), most = SaveOf({.experience = 30});
  player = Register("A", begin);
  Start("B", begin);
  End(SaveOf({.experience = 20, .rewards = {"sorry"}}));
  EXPECT_TRUE(Rewards().empty());
  // The save with 30 experience replaces the one with 20 that contained the reward. The player
  // goes on without the reward, so it has to be offered again, unlike after a save that merely
  // continues from the one with it.
  EXPECT_EQ(Start("A", most), most);
  EXPECT_EQ(Rewards().size(), 1u);
}

TEST_F(ServerTest, RewardsWithoutAUniqueIdAreSkipped) {
  player = Register("A", SaveOf({}));
  // Rewards are claimed by their id, so an empty or repeated one can't be tracked. Only the first
  // entry remains.
  files.Replace("rewards.json", R"([{"reward": {"id": "sorry"}}, {"reward": {}}, {"reward": {"id": "sorry"}},
    {"player": "somebody else", "reward": {"id": "sorry"}}])");
  ExpectLog("ignoring a reward with the id \"\"");
  ExpectLog("ignoring a reward with the id \"sorry\"");
  EXPECT_EQ(Rewards().size(), 1u);
}

// Earlier versions added a suffix to the ids of prizes.
TEST_F(ServerTest, SeasonIsRewardedOnceUnderItsOldAndNewId) {
  // A moment seven days ago lies in a season that is over by now, so a prize is due for it.
  const int64_t season = server::SeasonOf(now - std::chrono::days(7));
  const std::string id = fmt::format("season-dwarf_male-{}", season), oldId = id + "@12345678";
  struct Earlier {
    std::vector<std::string> granted;       // according to the save
    std::vector<online::RewardDto> listed;  // by the server
  };
  // Creates a new player whose hero fought in the past season, then starts a session and returns
  // the rewards on offer. The arena record has to be in place before Start, since it stands for
  // what an earlier version left behind.
  const auto prizesAfter = [&](const Earlier& prizes) {
    player = Register("A", SaveOf({}));
    files.Replace(player.id + ".arena.dwarf_male.json",
                  engine::ToJson(server::ArenaRecord{.season = season, .hasFought = true, .prizes = prizes.listed}));
    Start("A", SaveOf({.rewards = prizes.granted}));
    return Rewards();
  };
  const auto prizes = prizesAfter({});
  ASSERT_EQ(prizes.size(), 1u);
  EXPECT_EQ(prizes[0].Id, id);
  EXPECT_TRUE(prizesAfter({.granted = {id}}).empty());
  // The old id is in the save and in the record. Neither the old prize nor a second one under the
  // new id may appear.
  EXPECT_TRUE(prizesAfter({.granted = {oldId}, .listed = {{.Id = oldId}}}).empty());
  // The old prize was listed but never granted. It must stay available, yet without another prize
  // for the same season next to it.
  EXPECT_EQ(prizesAfter({.listed = {{.Id = oldId}}}).size(), 1u) << "the old prize is still waiting";
}

TEST_F(ServerTest, UnreadableSecretIsntReplaced) {
  const std::string proof = server.SignName("Helga");
  {
    const ReadOnlyFolder locked(folder.path);
    chmod((folder.path / server::secretFile).c_str(), 0);
    // Starting with a new secret would make all earlier proofs worthless, so the server has to
    // refuse to start while the existing one can't be read.
    EXPECT_THROW(server::Server{files}, engine::FileError);
    ExpectLog(server::secretFile);
    // The game's built-in server starts nevertheless.
    server::BuiltInServer builtIn(engine::Files(folder.path), engine::DateTime::UtcNow);
    // An unknown path is enough to show that the built-in server answers. Its reply arrives
    // through the main thread, so the loop below has to run the posted work until it is there.
    const auto reply = builtIn.Send({.path = "unknown"});
    while (!reply.Done()) engine::MainThread::RunPosted();
    EXPECT_EQ(reply.Value().status, 404);
  }
  // The same proof as at the beginning means that the secret has survived both attempts.
  EXPECT_EQ(server::Server(files).SignName("Helga"), proof);

  files.Replace(server::secretFile, "");
  // Constructing the server is the whole step: it has to replace the empty secret at once, before
  // any request.
  server::Server{files};
  EXPECT_NE(files.Read(server::secretFile), "") << "an empty secret would let anybody sign";
}

// With the first one and a folder Config.old, a stranger would get the secret instead of tables. Each version like the
// second one would keep another copy of the tables in memory.
TEST_F(ServerTest, InvalidVersionsOfTheGameAreRejected) {
  // The length of 7 is needed for the second version: five characters, the null and the x. Without
  // it, the string would end at the null and be the valid version 0.1.0.
  for (const std::string& version : {std::string("old/../server.key"), std::string("0.1.0\0x", 7)}) {
    Send("registration", online::RegistrationRequest{.clientInfo = {version}});
    EXPECT_EQ(status, 400) << version;
  }
}

TEST_F(ServerTest, TablesAreSentOnceAndOnlyToTheirVersion) {
  player = Register("A", SaveOf({}));
  // Asks for the tables as a game that already has those of the given time.
  const auto tables = [&](int64_t known) {
    return Send<online::SyncResponse>("sync", online::SyncRequest{.configLastModified = known}, key).config;
  };
  files.Replace("Config.0.2.0", "for others");
  EXPECT_EQ(tables(5).bodyLz4Base64, "");
  // With nothing to send, the time that the game knows comes back unchanged, so it keeps the
  // tables it has.
  EXPECT_EQ(tables(5).lastModified, 5);
  files.Replace("Config.0.1.0", "tables");
  const auto sent = tables(5);
  // The content of the file is passed on as it is, only encoded as Base64. This text isn't valid
  // compressed data, and the server doesn't mind.
  EXPECT_EQ(sent.bodyLz4Base64, engine::ToBase64("tables"));
  EXPECT_EQ(tables(sent.lastModified).bodyLz4Base64, "");

  files.Delete("Config.0.1.0");
  // A folder under the name of the tables exists but can't be read as a file.
  std::filesystem::create_directory(folder.path / "Config.0.1.0");
  ExpectLog("Config.0.1.0");
  tables(5);
  EXPECT_EQ(status, 200) << "unreadable tables must not block players";
}

// Otherwise, players could win stars with crystals that they have again afterwards.
TEST_F(ServerTest, StarsBelongToTheSaveInWhichTheyWereWon) {
  const auto hero = online::CharacterType::Dwarf;
  // Puts the arena state into the hero's progress, as the game does with the text that it gets
  // after a fight.
  const auto saveWith = [](int64_t experience, const std::string& arena) {
    model::save::Hero dwarf{.id = "dwarf_male", .experience = experience};
    dwarf.progress.arena = arena;
    return engine::ToJson(model::save::PlayerSave{.version = 1, .characters = {dwarf}});
  };
  // Fights the first opponent on offer and reports that the bot has lost. Returns the text that
  // the next save has to contain for the victory to count.
  const auto win = [&] {
    const auto arena = Send<online::ArenaResponse>("pvp/get_arena", online::ArenaRequest{hero, 0, 20}, key).Arena;
    const online::FinishFightRequest victory{arena->Bots.at(0).Id, hero, online::ArenaFightResultEnum::BotLoss};
    return Send<online::FinishFightResponse>("pvp/finish_fight", victory, key).arena->ForSave;
  };
  const auto stars = [&] {
    return Send<online::GetRatingsResponse>("pvp/get_season", online::GetRatingsRequest{hero}, key)
        .Season->OwnPosition->Stars;
  };
  const std::string begin = saveWith(10, "");
  player = Register("A", begin);
  Start("B", begin);
  // The victory is reported by device B, but its save isn't uploaded yet. Until then, the server
  // has to count the stars of the save that it has.
  const std::string won = saveWith(20, win());
  Start("A", begin);
  EXPECT_EQ(stars(), 0) << "the save with the victory hasn't arrived";
  const std::string longest = saveWith(30, "");
  // Device A has played longer without the victory, so 30 beats the 20 of device B, and the star
  // goes with the save that lost.
  End(longest);
  EXPECT_EQ(Start("B", won), longest);
  EXPECT_EQ(stars(), 0) << "the player has lost the save with the victory";

  // Device B wins again in the session that gave it the longest save. With 40 experience its save
  // is accepted this time, and the star counts on both devices.
  const std::string wonAgain = saveWith(40, win());
  Start("B", wonAgain);
  EXPECT_EQ(stars(), 1);
  EXPECT_EQ(Start("A", longest), wonAgain);
  EXPECT_EQ(stars(), 1);

  // Nothing is left on the server, so the star can only come from the save itself.
  std::filesystem::remove_all(folder.path);
  player = Register("A", wonAgain);
  EXPECT_EQ(stars(), 1) << "another server";
  // Negative stars and an impossible season must count as a fresh start with 0 stars, and the next
  // victory as the first one.
  Start("A", saveWith(50, R"({"stars": -5, "season": -9000000000000000000, "open": 7})"));
  EXPECT_EQ(stars(), 0) << "nonsense in a save";
  win();
  EXPECT_EQ(stars(), 1);
}

TEST_F(ServerTest, ArenaUsesTheTablesThatPlayersGet) {
  // The returned ID isn't needed: the requests below identify the account by the key that Register
  // has stored.
  Register("A", SaveOf({}));
  config::TablesDocument document = tables::ReadTables(engine::ContentFolder() / "tables");
  const auto fightTokens = [&] {
    const online::ArenaRequest request{.characterType = online::CharacterType::Drow, .level = 20};
    return Send<online::ArenaResponse>("pvp/get_arena", request, key).Arena->Tokens.FightTokens;
  };
  // The second round replaces tables that the server has already used. It must give 9 tokens and
  // not go on with the 7 from before.
  for (const int most : {7, 9}) {
    // Leaves a single row in which only the number of tokens is set, so the expected value can't
    // come from the game's own tables.
    document.ArenaConfig->assign(1, config::ArenaConfig{.MaxFightTokens = most});
    files.Replace("Config.0.1.0", Pack(document));
    now = now + std::chrono::days(1);
    EXPECT_EQ(fightTokens(), most);
  }
}
