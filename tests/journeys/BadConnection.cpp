#include <gmock/gmock.h>
#include <sys/stat.h>

#include "engine/input/Application.h"
#include "game/account/SaveSync.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/States.h"
#include "game/arena/Arena.h"
#include "game/config/Tables.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingQueue.h"
#include "game/online/Messages.h"
#include "tests/journeys/support/ExternalServer.h"
#include "tests/journeys/support/Journey.h"
#include "tests/journeys/support/OtherDevice.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/ReadOnlyFolder.h"

using services::Reply;
using services::Request;

namespace {

// A game whose server is far away.
struct BadConnection : Journey {
  BadConnection() : Journey({}) { UseServer(server); }
  void TearDown() override { Quit(); }  // before the server is destroyed

  void Start() {
    Restart();
    PlayUntil("hall", 200, [] {  // three responses may take half a minute each
      const bool choosesHero = State() == "CharacterSelectionState" && !loading::LoadingQueue::Instance().IsLoading();
      if (choosesHero) app::App::FSM().Event(app::Event::CharacterSelected);
      return State() == "MenuState";
    });
    Frame();
  }
  // The player returns after ten minutes, and the server doesn't respond any more. Returns how it did before.
  auto ReturnWithoutServer() {
    engine::Application::Pause(true);
    Play(0.1);
    SetDate(engine::DateTime::UtcNow() + std::chrono::minutes(10));
    auto answer = std::exchange(server.answer, nullptr);
    engine::Application::Pause(false);
    return answer;
  }
  static online::PlayerId Player() { return *app::App::Service<account::SaveSync>().Player(); }
  void ReachLevel(int level) { Hero().SetExperience(app::App::Service<config::Tables>().levelingExperience.At(level)); }

  SlowServer server;
};

// What a hotel or a company may show instead of the server's response
const Reply strangePage{200, R"({"error":"maintenance"})"};

}  // namespace

// The save doesn't wait behind other requests, and is sent again if its first response isn't a confirmation.
TEST_F(BadConnection, OtherDeviceHasEverythingThatWasWonBeforeQuitting) {
  const struct {
    const char* what;
    std::optional<Reply> firstResponse;
  } cases[] = {{"no response", {}}, {"the server is restarting", Reply{502, ""}}, {"a strange page", strangePage}};
  Start();
  ReachLevel(20);  // with the arena, there are more requests
  const auto answer = server.answer;
  for (const auto& [what, firstResponse] : cases) {
    SCOPED_TRACE(what);
    Start();
    server.delay = 3;
    int saves = 0;
    server.answer = [&, firstResponse = firstResponse](const Request& request) {
      const bool isFirstSave = request.path == "session/end" && ++saves == 1;
      return isFirstSave ? firstResponse : answer(request);
    };
    if (firstResponse && firstResponse->status == 200) ExpectLog("Error while reading the response");
    Hero().ChangeGold(1000, "gift");
    const int gold = Hero().Gold();
    const online::PlayerId player = Player();
    app::App::FSM().ChangeState(app::State::Inventory);
    app::App::FSM().ChangeState(app::State::Menu);  // asks for rewards, and for the state of the arena
    Play(0.1);
    Quit();
    EXPECT_EQ(OtherDevice(server.real, player).save.characters.at(0).shop.soft, gold);
    server.delay = 0;
    server.answer = answer;
  }
}

// The player pauses the game without a connection, and then plays somewhere else.
TEST_F(BadConnection, SaveArrivesOnceThereIsAConnectionAgain) {
  Start();
  Hero().ChangeGold(1000, "gift");
  const int gold = Hero().Gold();
  const auto answer = std::exchange(server.answer, [](const Request&) { return std::nullopt; });
  app::App::Service<account::SaveSync>().EndSession();
  Play(60);
  server.answer = answer;
  Play(70);
  EXPECT_EQ(OtherDevice(server.real).save.characters.at(0).shop.soft, gold);
}

// A laptop that wakes up has no network at first.
TEST_F(BadConnection, RunGoesOnUntilALaptopHasReconnected) {
  Start();
  EnterLocation();
  const auto answer = ReturnWithoutServer();
  Play(40);
  std::string requests;
  server.answer = [&](const Request& request) {
    requests += request.path + " ";
    return answer(request);
  };
  Play(12);
  server.answer = answer;
  EXPECT_THAT(requests, testing::HasSubstr("session "));
  EXPECT_TRUE(app::App::Game().isInLocation);
}

TEST_F(BadConnection, RunGoesOnWithoutTheServer) {
  Start();
  EnterLocation();
  const auto answer = ReturnWithoutServer();
  Play(150);
  EXPECT_TRUE(app::App::Game().isInLocation);
  Hero().ChangeGold(1000, "gift");
  const int gold = Hero().Gold();
  const online::PlayerId player = Player();
  server.answer = answer;
  Quit();
  EXPECT_GE(OtherDevice(server.real, player).save.characters.at(0).shop.soft, gold) << "the server has the latest save";
}

TEST_F(BadConnection, SlowServerLetsThePlayerIn) {
  Start();
  server.delay = 25;
  Restart();
  Play(10);
  TakeScreenshot("server_slow");
  EXPECT_EQ(loading::LoadingQueue::Instance().Text(), "Waiting for the game server to answer");
  PlayUntil("hall", 100, [] { return State() == "MenuState"; });
}

TEST_F(BadConnection, SilentServerIsNoticed) {
  Start();
  server.delay = INFINITY;
  Restart();
  PlayUntil("message", 60, [] { return engine::World::Current().Find("ConnectionFailed") != nullptr; });
}

TEST_F(BadConnection, PurchaseStaysEvenIfTheServerNeverConfirmsIt) {
  Start();
  ReachLevel(20);
  app::App::SavedGame().Account().ChangeCrystals(1000, "gift");
  Play(1);
  const auto tokens = [] { return app::Session<arena::Arena>().tokens.Count(arena::Token::Fight); };
  const int before = tokens();
  const auto answer = server.answer;
  server.answer = [&](const Request& request) {
    return request.path == "pvp/refill_tokens" ? strangePage : answer(request);
  };
  for (int attempt = 1; attempt <= 6; ++attempt) ExpectLog("Error while reading the response");
  app::Session<arena::Arena>().Buy(arena::Token::Fight, arena::PaymentMethod::Crystals);
  const int bought = tokens() - before;
  EXPECT_GT(bought, 0);
  Play(15);
  server.answer = answer;
  Start();
  Play(1);
  EXPECT_EQ(tokens(), before + bought);
}

// For example after the owner of the server has restored a backup as root.
TEST_F(BadConnection, PlayerKeepsTheirAccountWhileItCantBeRead) {
  Start();
  const std::string player = Player().id;
  const WithoutRootPrivileges notRoot;
  const auto setMode = [&](mode_t mode) { chmod((server.folder.path / (player + ".json")).c_str(), mode); };
  setMode(0);
  const LogCapture log;
  Restart();
  WaitForState("ConnectionLostState");
  EXPECT_NE(log.text.find("Can't log in to the game server: 500"), std::string::npos) << log.text;
  setMode(0600);
  WaitFor("Panel/Reconnect");
  Tap("Panel/Reconnect");
  EnterHall();
  EXPECT_EQ(Player().id, player);
}
