#include <set>

#include "engine/core/DateTime.h"
#include "engine/scene/World.h"
#include "game/account/ProfileManager.h"
#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "game/model/save/Save.h"
#include "game/server/Server.h"
#include "tests/journeys/support/Journey.h"
#include "tests/journeys/support/ServerProcess.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TestServer.h"

using services::Reply;
using services::Request;

namespace {

// A game whose server stands elsewhere.
struct Server : Journey {
  Server() : Journey({}) {}

  void EnterHall() {
    PlayUntil("hall", 60, [] {
      if (State() == "CharacterSelectionState") app::App::FSM().Event(app::events::CharacterSelected);
      return State() == "MenuState";
    });
  }
};

// What the player would find at another device.
int CrystalsElsewhere(server::Server& server) {
  const online::SessionStartRequest visit{.deviceInfo = {.uniqueId = "another"},
                                          .playerId = *app::App::Service<account::ProfileManager>().Player()};
  const Reply reply =
      server.Handle({.path = "session", .body = engine::ToWire(visit), .id = "visit"}, engine::DateTime::UtcNow());
  const auto found = engine::FromWire<online::SessionStartResponse>(reply.body);
  return engine::FromJson<model::save::PlayerSave>(found.playerProfile.playerSave).Hard;
}

}  // namespace

TEST_F(Server, HoldsUpAStartUntilSomebodyAnswers) {
  ServerProcess server;
  server.Stop();
  UseServer(server.Address());
  StartAgain();
  Play(1);
  TakePicture("gate_waiting");
  PlayUntil("end of patience", 15, [] { return engine::World::Current().Find("NobodyAnswers") != nullptr; });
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
  PlayUntil("refusal", 5, [] { return engine::World::Current().Find("UpdateNeeded") != nullptr; });
  Play(1);
  TakePicture("gate_closed");
  EXPECT_EQ(State(), "");
  End();
}

TEST_F(Server, IsAskedAgainWhenThePlayerWantsIt) {
  const TempFolder folder;
  server::Server real{engine::Files(folder.path)};
  const auto answer = [&](const Request& request) { return real.Handle(request, engine::DateTime::UtcNow()); };
  TestServer server;
  server.Answer = answer;
  UseServer(server);
  StartAgain();
  EnterHall();

  ExpectLog("Nobody answers");
  server.Answer = nullptr;
  app::App::FSM().Event(app::events::Reload);
  WaitForState("ConnectionLostState");
  server.Answer = answer;
  WaitFor("Panel/Reconnect");
  Tap("Panel/Reconnect");
  EnterHall();
  End();
}

// The first attempt of every question goes wrong.
TEST_F(Server, GivesAndTakesEverythingOnceWhateverHappensOnTheWay) {
  const struct {
    const char* why;
    bool arrives;
    std::optional<Reply> (*spoil)(const Reply& answer);
  } faults[] = {
      {"the question is lost", false, [](const Reply&) { return std::optional<Reply>(); }},
      {"the answer is lost", true, [](const Reply&) { return std::optional<Reply>(); }},
      {"the server is in trouble", false,
       [](const Reply&) {
         return std::optional(Reply{500, "no room"});
       }},
      {"the answer is cut", true,
       [](const Reply& answer) {
         return std::optional(Reply{answer.status, answer.body.substr(0, answer.body.size() / 2)});
       }},
      {"the answer is rubbish", true,
       [](const Reply&) {
         return std::optional(Reply{200, "<html>"});
       }},
      {"the answer has no end", true,
       [](const Reply&) {
         return std::optional(Reply{200, std::string(100 << 20, ' ')});
       }},
  };
  for (const auto& [why, arrives, spoil] : faults) {
    SCOPED_TRACE(why);
    const TempFolder folder;
    server::Server real{engine::Files(folder.path)};
    std::set<std::string> known;
    TestServer server;
    server.Answer = [&, arrives = arrives, spoil = spoil](const Request& request) -> std::optional<Reply> {
      const bool isFirst = known.insert(request.id).second;
      const Reply answer = isFirst && !arrives ? Reply{} : real.Handle(request, engine::DateTime::UtcNow());
      const std::optional<Reply> heard = isFirst ? spoil(answer) : answer;
      if (heard && heard->status == 200 && heard->body != answer.body)
        ExpectLog("Exception during parsing the response");
      return heard;
    };
    UseServer(server);
    StartAgain();
    EnterHall();
    app::App::Data().Player().ChangeHard(7, "gift");
    const int crystals = app::App::Data().Player().Hard;
    StartAgain();
    EnterHall();
    EXPECT_EQ(app::App::Data().Player().Hard, crystals);
    EXPECT_EQ(app::App::Data().Player().Characters().size(), 1u);
    EXPECT_EQ(CrystalsElsewhere(real), crystals);
    End();
  }
}
