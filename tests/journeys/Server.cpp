/*
 * Plays the game against servers that the tests control, to see how it copes with silence, delays,
 * faults and saves from other devices. A test creates a server, points the game to it with
 * UseServer and restarts, so that the new start logs in there. From then on, requests pass through
 * the server's answer function, which tests replace to lose or damage replies, while an
 * ExternalServer or a real server behind it keeps the saves. Most tests finish with Quit, because
 * the server is a local variable and is gone when the test returns.
 */
#include <set>

#include "engine/core/DateTime.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/data/LZ4.h"
#include "engine/input/Application.h"
#include "engine/scene/World.h"
#include "game/account/Rewards.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/config/TablesFile.h"
#include "game/flow/ErrorHandler.h"
#include "game/foundation/StateMachine.h"
#include "tests/journeys/support/ExternalServer.h"
#include "tests/journeys/support/Journey.h"
#include "tests/journeys/support/OtherDevice.h"
#include "tests/journeys/support/ServerProcess.h"
#include "tests/support/ExpectLog.h"

using services::Reply;
using services::Request;

namespace {

// A game with an external server. Has to quit before the server is destroyed.
struct Server : Journey {
  Server() : Journey({}) {}

  void EnterHallAndCollectRewards() {
    EnterHall();
    // Rewards arrive some time after the hall has opened. Counting crystals earlier would miss
    // them.
    PlayUntil("rewards", 20, [] { return !app::Session<account::Rewards>().IsUpdating(); });
  }
};

// Ways to damage a response

using MaybeReply = std::optional<Reply>;

// These functions get the reply that the server meant to send and return what reaches the game. An
// empty result means that no response comes at all.
MaybeReply NoReply(const Reply&) {
  return {};
}
MaybeReply ServerError(const Reply&) {
  return Reply{500, "disk full"};
}
// Keeps the status and the first half of the body: 100 bytes become 50. With status 200, only the
// broken content gives it away.
MaybeReply TruncatedReply(const Reply& answer) {
  return Reply{answer.status, answer.body.substr(0, answer.body.size() / 2)};
}
MaybeReply GarbageReply(const Reply&) {
  return Reply{200, "<html>"};
}
// Both the status and the JSON are fine here, so the game has to notice that the fields it needs
// are missing.
MaybeReply StrangePage(const Reply&) {  // of a hotel, for example
  return Reply{200, R"({"error":"maintenance"})"};
}
MaybeReply HugeReply(const Reply&) {
  // 100 << 20 is 104,857,600, so the body is 100 MiB of spaces.
  return Reply{200, std::string(100 << 20, ' ')};
}

}  // namespace

TEST_F(Server, StartWaitsForTheServer) {
  ServerProcess server;
  // Started and stopped again, so that the game gets a proper address where nobody answers for
  // now.
  server.Stop();
  UseServer(server.Address());
  Restart();
  Play(1);
  TakeScreenshot("server_waiting");
  PlayUntil("timeout screen", 15, [] { return engine::World::Current().Find("ConnectionFailed") != nullptr; });
  Play(0.5);
  TakeScreenshot("server_timeout");
  server.Start();
  Tap("Panel/Reconnect");
  EnterHall();
}

TEST_F(Server, OutdatedGameDoesntStart) {
  FakeGameServer server;
  server.answer = [](const Request&) { return Reply{200, R"({"mrv":{"ma":99}})"}; };  // requires version 99
  UseServer(server);
  Restart();
  PlayUntil("update screen", 5, [] { return engine::World::Current().Find("UpdateNeeded") != nullptr; });
  Play(1);
  TakeScreenshot("update_needed");
  // The game stops before it enters its first state.
  EXPECT_EQ(State(), "");
  Press(engine::Key::Escape);
  EXPECT_TRUE(HasQuit());
  Quit();
}

TEST_F(Server, ReconnectButtonRetriesTheServer) {
  ExternalServer server;
  UseServer(server);
  Restart();
  EnterHall();

  ExpectLog("Nobody answers");
  // Takes the answer function out and leaves none, so the server falls silent. The same function
  // goes back in below, before the button is tapped.
  const auto answer = std::exchange(server.answer, nullptr);
  app::App::FSM().Event(app::Event::Reload);
  WaitForState("ConnectionLostState");
  server.answer = answer;
  WaitFor("Panel/Reconnect");
  Tap("Panel/Reconnect");
  EnterHall();
  Quit();
}

// Players who change to another hero leave requests behind, which the game sends before it logs in again.
TEST_F(Server, ChangeOfHeroOnlyWaitsForAServerThatResponds) {
  SlowServer server;
  UseServer(server);
  Restart();
  EnterHall();
  // Without the arena, the menu would ask for less, and fewer requests would be waiting at the
  // change of hero.
  Hero().SetExperience(app::App::Service<config::Tables>().levelingExperience.At(20));  // unlocks the arena
  const auto changeHeroAfterManyRequests = [&] {
    app::App::FSM().ChangeState(app::State::Inventory);
    app::App::FSM().ChangeState(app::State::Menu);  // asks for rewards, and for the state of the arena
    // Much shorter than the delay of 4 seconds, so the requests are still on their way when the
    // reload begins.
    Play(0.5);
    app::App::FSM().Event(app::Event::Reload);
  };

  server.delay = 4;
  changeHeroAfterManyRequests();
  WaitForState("CharacterSelectionState");
  server.delay = 0;
  EnterHall();

  ExpectLog("Can't log in to the game server: Request timeout");
  // This server never responds. The game has to give up after a while instead of waiting for its
  // old requests for good.
  server.delay = INFINITY;
  changeHeroAfterManyRequests();
  WaitForState("ConnectionLostState", 60);
  Quit();
}

TEST_F(Server, ProgressFromAnotherDeviceArrivesAfterAPause) {
  ExternalServer server;
  UseServer(server);
  Restart();
  EnterHall();
  Hero().ChangeGold(1234, "gift");
  const int gold = Hero().Gold();
  engine::Application::Pause(true);
  Play(1);
  // Created after the pause has begun, so it starts from the save with the new gold. That is why
  // the gold is still there when its own save comes back.
  OtherDevice otherDevice(server.real);
  otherDevice.save.hard = 70;
  otherDevice.Leave();

  engine::Application::Pause(false);
  // There may be no game for a moment while the other save is loaded, so HasGame has to be asked
  // first.
  PlayUntil("crystals", 20, [] { return app::App::HasGame() && app::App::SavedGame().Account().Crystals() == 70; });
  EnterHall();
  EXPECT_EQ(Hero().Gold(), gold);
  Quit();
}

TEST_F(Server, WindowThatWasLeftOpenSharesProgressWithAnotherDevice) {
  ExternalServer server;
  UseServer(server);
  Restart();
  EnterHall();
  Hero().ChangeGold(1234, "gift");
  // Nobody touches the game, so it has to pause by itself within this time.
  PlayUntil("pause", 301, [] { return engine::Application::IsPaused(); });
  Play(1);
  OtherDevice otherDevice(server.real);
  // Shows that the pause has already uploaded the gold, before the other device changes anything.
  EXPECT_EQ(otherDevice.save.characters.at(0).shop.soft, Hero().Gold());
  otherDevice.save.hard = 70;
  otherDevice.save.actions += 10;  // if both devices have changed the save, the one with more actions wins
  otherDevice.Leave();

  // The player is back, so the game asks the server for other saves.
  engine::Application::Pause(false);
  engine::Input::AddSignOfLife();
  PlayUntil("crystals", 20, [] { return app::App::HasGame() && app::App::SavedGame().Account().Crystals() == 70; });
  Quit();
}

TEST_F(Server, UnusableTablesDontBlockTheGame) {
  std::string tables = engine::LZ4::Decompress(engine::ReadContent(engine::BuiltContentFolder() / "Config"));
  const size_t tokens = tables.find('[', tables.find("\"TokensParameters\""));
  // Removes what lies between the brackets: "TokensParameters": [{...}] becomes
  // "TokensParameters": []. The search stops at the first closing bracket, so the entries must not
  // contain arrays of their own. The result can still be read, but lookups in it fail.
  tables.erase(tokens + 1, tables.find(']', tokens) - tokens - 1);
  ExternalServer server;
  const engine::Files files(server.folder.path);
  files.Replace("Config." + std::string(engine::GameVersion()), engine::LZ4::Compress(tables));
  UseServer(server);
  // The second start shows that the unusable tables don't get in the way later either.
  for (int start = 1; start <= 2; ++start) {
    // In each start the tables fail twice: after the first failure they are tried once more, after
    // the second the shipped ones replace them.
    for (int attempt = 1; attempt <= 2; ++attempt) ExpectLog("Loading: No entry has the key");
    ExpectLog("tried once more: No entry has the key");
    ExpectLog("replaced with the shipped ones: No entry has the key");
    Restart();
    EnterHall();
  }
  Quit();
}

TEST_F(Server, TablesSurviveTemporaryFaults) {
  const std::string shipped = engine::LZ4::Decompress(engine::ReadContent(engine::BuiltContentFolder() / "Config"));
  // The space at the end changes the compressed bytes but not the tables, so HasSaved can tell
  // these from the shipped ones.
  const std::string tables = engine::LZ4::Compress(shipped + " ");
  const auto areInUse = [&tables] { return app::App::Service<config::TablesFile>().HasSaved(tables); };
  ExternalServer server;
  engine::Files(server.folder.path).Replace("Config." + std::string(engine::GameVersion()), tables);
  UseServer(server);
  Restart();
  EnterHall();
  EXPECT_TRUE(areInUse());

  ExpectLog("a full disk");
  app::App::Service<flow::ErrorHandler>().Handle("a full disk");
  EnterHall();
  EXPECT_TRUE(areInUse()) << "after a single fault, they get another chance";

  ExpectLog("replaced with the shipped ones: a broken model");
  // The second fault since the program started, so now the shipped tables take over.
  app::App::Service<flow::ErrorHandler>().Handle("a broken model");
  EnterHall();
  EXPECT_FALSE(areInUse());
  Restart();
  EnterHall();
  EXPECT_TRUE(areInUse()) << "after the next start of the program";

  // Damages the local copy only. The server still has the good one.
  engine::Files(app::App::SavedGame().Folder()).Replace("Config", "rubbish");
  ExpectLog("LZ4 block is corrupted");
  ExpectLog("tried once more: LZ4 block is corrupted");
  Restart();
  EnterHall();
  EXPECT_TRUE(areInUse()) << "because the server has sent them again";
  Quit();
}

TEST_F(Server, ArenaReportsAMissingServer) {
  ExternalServer server;
  UseServer(server);
  Restart();
  EnterHall();
  // Only falls silent after the login, so it is the arena that has to deal with it and not the
  // start of the game.
  server.answer = nullptr;
  Hero().SetExperience(app::App::Service<config::Tables>().levelingExperience.At(20));
  app::App::FSM().ChangeState(app::State::Arena);
  PlayUntil("message about the missing server", 60,
            [] { return engine::FindShown("ArenaScreen/Content/Nobody") != nullptr; });
  Play(0.5);
  TakeScreenshots("arena-silent");
  Quit();
}

// The first attempt at every request fails.
TEST_F(Server, RewardsAndSavesArriveOnceDespiteNetworkFaults) {
  // For the first attempt, arrives tells whether the real server handles the request, and damage
  // what the game gets back. The difference matters: if the request has arrived, a repeated one
  // must not count twice.
  const struct {
    const char* why;
    bool arrives;
    MaybeReply (*damage)(const Reply& answer);
  } faults[] = {
      {"the request is lost", false, NoReply},
      {"the response is lost", true, NoReply},
      {"the server returns an error", false, ServerError},
      {"the response is truncated", true, TruncatedReply},
      {"the response is garbage", true, GarbageReply},
      {"the response comes from somebody else", false, StrangePage},
      {"the response is huge", true, HugeReply},
  };
  const LogCapture log;  // of the responses that can't be read
  int crystals = 0;
  for (const auto& [why, arrives, damage] : faults) {
    SCOPED_TRACE(why);
    const TempFolder folder;
    const engine::Files files(folder.path);
    // The name of the fault is also the ID of the reward, so each round offers a reward that the
    // account hasn't had yet.
    files.Replace("rewards.json", fmt::format(R"([{{"reward": {{"id": "{}", "placement": "MainMenu",
      "container": {{"hard": {{"amount": 50}}}}}}}}])",
                                              why));
    server::Server real(files);
    std::set<std::string> requestIds;
    FakeGameServer server;
    server.answer = [&, arrives = arrives, damage = damage](const Request& request) {
      // A repeated attempt carries the same ID, so insert reports it as known and it gets the
      // undamaged reply.
      const bool isFirst = requestIds.insert(request.id).second;
      const Reply answer = isFirst && !arrives ? Reply{} : real.Handle(request, engine::DateTime::UtcNow());
      const MaybeReply reply = isFirst ? damage(answer) : answer;
      return reply;
    };
    UseServer(server);
    Restart();
    EnterHallAndCollectRewards();
    // The account goes on through all rounds. The first goes from 0 to 50 with the reward and to
    // 57 with the gift; the second expects 107 and then 114. A reward that was paid twice would
    // show up as 50 too many.
    EXPECT_EQ(app::App::SavedGame().Account().Crystals(), crystals + 50);
    app::App::SavedGame().Account().ChangeCrystals(7, "gift");
    Restart();
    EnterHallAndCollectRewards();
    crystals += 57;
    EXPECT_EQ(app::App::SavedGame().Account().Crystals(), crystals);
    EXPECT_EQ(app::App::SavedGame().Account().Heroes().size(), 1u);
    Restart();  // a new session uploads the save
    EnterHall();
    // Another device reads the save from the real server, so this checks the upload and not the
    // local copy.
    EXPECT_EQ(OtherDevice(real).save.hard, crystals);
    Quit();
  }
}

TEST_F(Server, PauseDuringTheLoginDoesntStopTheGame) {
  ExternalServer server;
  UseServer(server);
  Restart();
  EnterHall();
  int logins = 0;
  // The capture copies the old answer function before the assignment replaces it. Otherwise, the
  // new one would call itself.
  server.answer = [&logins, answer = server.answer](const Request& request) -> MaybeReply {
    // Other requests don't reach the increment, so only logins are counted.
    const bool isFirstLogin = request.path == "session" && ++logins == 1;
    return isFirstLogin ? Reply{500, "busy"} : answer(request);  // the game tries again a little later
  };
  Restart();
  // Exactly one login means that the first has failed and the next attempt is still to come. The
  // pause has to fall into this gap.
  PlayUntil("login", 10, [&] { return logins == 1; });
  engine::Application::Pause(true);
  engine::Application::Pause(false);
  EnterHall();
  Quit();
}
