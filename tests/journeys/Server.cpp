#include <set>

#include "engine/core/DateTime.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/data/LZ4.h"
#include "engine/input/Application.h"
#include "engine/scene/World.h"
#include "game/account/ProfileManager.h"
#include "game/account/Rewards.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/config/StuffStorage.h"
#include "game/flow/GameFlow.h"
#include "game/foundation/StateMachine.h"
#include "game/model/save/Save.h"
#include "tests/journeys/support/Journey.h"
#include "tests/journeys/support/OwnServer.h"
#include "tests/journeys/support/ServerProcess.h"
#include "tests/support/ExpectLog.h"

using services::Reply;
using services::Request;

namespace {

// A game with an external server.
struct Server : Journey {
  Server() : Journey({}) {}

  void TakeRewards() {
    EnterHall();
    PlayUntil("rewards", 20, [] { return !app::Session<account::Rewards>().IsAsking(); });
  }
};

// Ways to spoil a response

using Heard = std::optional<Reply>;

Heard Nothing(const Reply&) {
  return {};
}
Heard Trouble(const Reply&) {
  return Reply{500, "no room"};
}
Heard Half(const Reply& answer) {
  return Reply{answer.status, answer.body.substr(0, answer.body.size() / 2)};
}
Heard Rubbish(const Reply&) {
  return Reply{200, "<html>"};
}
Heard Blanks(const Reply&) {
  return Reply{200, std::string(100 << 20, ' ')};
}

// The player on another device.
struct Elsewhere {
  explicit Elsewhere(server::Server& server) : server(server) {
    const online::SessionStartRequest visit{.deviceInfo = {.uniqueId = "another"},
                                            .playerId = *app::App::Service<account::ProfileManager>().Player()};
    const auto found = engine::FromWire<online::SessionStartResponse>(Ask("session", engine::ToWire(visit)));
    key = found.authToken;
    save = engine::FromJson<model::save::PlayerSave>(found.playerProfile.playerSave);
  }
  std::string Ask(const std::string& path, const std::string& question) {
    return server.Handle({.path = path, .body = question, .key = key, .id = "visit"}, engine::DateTime::UtcNow()).body;
  }
  void Leave() { Ask("session/end", engine::ToWire(online::SessionEndRequest{.playerSave = engine::ToJson(save)})); }

  server::Server& server;
  std::string key;
  model::save::PlayerSave save;
};

}  // namespace

TEST_F(Server, HoldsUpAStartUntilSomebodyAnswers) {
  ServerProcess server;
  server.Stop();
  UseServer(server.Address());
  StartAgain();
  Play(1);
  TakePicture("gate_waiting");
  PlayUntil("timeout screen", 15, [] { return engine::World::Current().Find("NobodyAnswers") != nullptr; });
  Play(0.5);
  TakePicture("gate_silent");
  server.Start();
  Tap("Panel/Reconnect");
  EnterHall();
}

TEST_F(Server, LetsNoGameStartThatIsTooOld) {
  TestServer server;
  server.Answer = [](const Request&) { return Reply{200, R"({"mrv":{"ma":99}})"}; };
  UseServer(server);
  StartAgain();
  PlayUntil("update screen", 5, [] { return engine::World::Current().Find("UpdateNeeded") != nullptr; });
  Play(1);
  TakePicture("gate_closed");
  EXPECT_EQ(State(), "");
  End();
}

TEST_F(Server, IsAskedAgainWhenThePlayerWantsIt) {
  OwnServer server;
  UseServer(server);
  StartAgain();
  EnterHall();

  ExpectLog("Nobody answers");
  const auto answer = std::exchange(server.Answer, nullptr);
  app::App::FSM().Event(app::events::Reload);
  WaitForState("ConnectionLostState");
  server.Answer = answer;
  WaitFor("Panel/Reconnect");
  Tap("Panel/Reconnect");
  EnterHall();
  End();
}

TEST_F(Server, BringsWhatWasWonElsewhereWhileTheGameWasOpen) {
  OwnServer server;
  UseServer(server);
  StartAgain();
  EnterHall();
  Hero().ChangeSoft(1234, "gift");
  const int gold = Hero().Soft;
  engine::Application::Pause(true);
  Play(1);
  Elsewhere elsewhere(server.real);
  elsewhere.save.Hard = 70;
  elsewhere.Leave();

  engine::Application::Pause(false);
  PlayUntil("crystals", 20, [] { return app::App::HasGame() && app::App::Data().Player().Hard == 70; });
  EnterHall();
  EXPECT_EQ(Hero().Soft, gold);
  End();
}

TEST_F(Server, KeepsNobodyOutByTablesWithWhichTheGameCannotBegin) {
  std::string tables = engine::LZ4::Decompress(engine::ReadContent(engine::BuiltContentFolder() / "Config"));
  const size_t tokens = tables.find('[', tables.find("\"TokensParameters\""));
  tables.erase(tokens + 1, tables.find(']', tokens) - tokens - 1);
  OwnServer server;
  const engine::Files files(server.folder.path);
  files.Replace("Config." + std::string(engine::GameVersion()), engine::LZ4::Compress(tables));
  UseServer(server);
  for (int start = 1; start <= 2; ++start) {
    for (int attempt = 1; attempt <= 2; ++attempt) ExpectLog("Loading: No entry has the key");
    ExpectLog("tried once more: No entry has the key");
    ExpectLog("replaced with the shipped ones: No entry has the key");
    StartAgain();
    EnterHall();
  }
  End();
}

TEST_F(Server, LosesItsTablesByNoFaultThatPasses) {
  const std::string shipped = engine::LZ4::Decompress(engine::ReadContent(engine::BuiltContentFolder() / "Config"));
  const std::string tables = engine::LZ4::Compress(shipped + " ");
  const auto areInUse = [&tables] { return app::App::Service<config::StuffStorage>().Holds(tables); };
  OwnServer server;
  engine::Files(server.folder.path).Replace("Config." + std::string(engine::GameVersion()), tables);
  UseServer(server);
  StartAgain();
  EnterHall();
  EXPECT_TRUE(areInUse());

  ExpectLog("a full disk");
  flow::GameFlow::Instance().FailLoading("a full disk");
  EnterHall();
  EXPECT_TRUE(areInUse()) << "immediately, because the fault was temporary";

  ExpectLog("replaced with the shipped ones: a broken model");
  flow::GameFlow::Instance().FailLoading("a broken model");
  EnterHall();
  EXPECT_FALSE(areInUse());
  StartAgain();
  EnterHall();
  EXPECT_TRUE(areInUse()) << "after the next start of the program";

  engine::Files(app::App::Data().Folder()).Replace("Config", "rubbish");
  ExpectLog("LZ4 block is corrupted");
  ExpectLog("tried once more: LZ4 block is corrupted");
  StartAgain();
  EnterHall();
  EXPECT_TRUE(areInUse()) << "because the server has sent them again";
  End();
}

TEST_F(Server, IsMissedInTheArena) {
  OwnServer server;
  UseServer(server);
  StartAgain();
  EnterHall();
  server.Answer = nullptr;
  Hero().SetExperience(app::App::Service<config::StuffTables>().LevelingExperience.At(20));
  app::App::FSM().ChangeState("ArenaState");
  PlayUntil("message about the missing server", 60,
            [] { return engine::FindShown("ArenaInterface/Content/Nobody") != nullptr; });
  Play(0.5);
  TakePicture("arena-silent");
  End();
}

// The first attempt at every request fails.
TEST_F(Server, GivesAndTakesEverythingOnceWhateverHappensOnTheWay) {
  const struct {
    const char* why;
    bool arrives;
    Heard (*spoil)(const Reply& answer);
  } faults[] = {
      {"the request is lost", false, Nothing},         {"the response is lost", true, Nothing},
      {"the server returns an error", false, Trouble}, {"the response is truncated", true, Half},
      {"the response is garbage", true, Rubbish},      {"the response is huge", true, Blanks},
  };
  int crystals = 0;
  for (const auto& [why, arrives, spoil] : faults) {
    SCOPED_TRACE(why);
    const TempFolder folder;
    const engine::Files files(folder.path);
    files.Replace("rewards.json", fmt::format(R"([{{"reward": {{"id": "{}", "placement": "MainMenu",
      "container": {{"hard": {{"amount": 50}}}}}}}}])",
                                              why));
    server::Server real(files);
    std::set<std::string> known;
    TestServer server;
    server.Answer = [&, arrives = arrives, spoil = spoil](const Request& request) {
      const bool isFirst = known.insert(request.id).second;
      const Reply answer = isFirst && !arrives ? Reply{} : real.Handle(request, engine::DateTime::UtcNow());
      const Heard heard = isFirst ? spoil(answer) : answer;
      if (heard && heard->status == 200 && heard->body != answer.body) ExpectLog("Error while reading the response");
      return heard;
    };
    UseServer(server);
    StartAgain();
    TakeRewards();
    EXPECT_EQ(app::App::Data().Player().Hard, crystals + 50);
    app::App::Data().Player().ChangeHard(7, "gift");
    StartAgain();
    TakeRewards();
    EXPECT_EQ(app::App::Data().Player().Hard, crystals += 57);
    EXPECT_EQ(app::App::Data().Player().Characters().size(), 1u);
    StartAgain();  // a new session uploads the save
    EnterHall();
    EXPECT_EQ(Elsewhere(real).save.Hard, crystals);
    End();
  }
}
