#include "game/online/NetworkClient.h"

#include "game/online/Messages.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TestServer.h"
#include "tests/support/TestWorld.h"

using services::Reply;
using services::Request;

namespace {

struct NetworkClientTest : testing::Test {
  void Pass(double seconds) {
    for (int i = 0; i < seconds * 60; ++i) {
      client.Update();
      world.Frames();
    }
  }
  engine::Operation<online::SyncResponse> Sync() {
    return client.Ask<online::SyncResponse>("sync", online::SyncRequest{});
  }

  TestWorld world;
  TestServer server;
  online::NetworkClient client{server};
};

}  // namespace

TEST_F(NetworkClientTest, AsksAgainWhatNobodyAnswers) {
  const auto first = Sync();
  const auto second = client.Look<online::ClientSetupInfoDto>("setup_info");
  Pass(10.4);
  EXPECT_FALSE(first.Done());
  Pass(0.3);
  EXPECT_EQ(first.Error(), "Nobody answers");
  ASSERT_GE(server.Asked.size(), 7u);
  for (size_t i = 0; i < 6; ++i) EXPECT_EQ(server.Asked[i].id, server.Asked[0].id);
  EXPECT_EQ(server.Asked[6].path, "setup_info") << "requests are sent one after the other";
  EXPECT_NE(server.Asked[6].id, server.Asked[0].id);

  server.Answer = [](const Request&) { return Reply{200, R"({"mrv":{"ma":1,"mi":4}})"}; };
  Pass(1);
  EXPECT_EQ(second.Value().mrv.mi, 4);
}

TEST_F(NetworkClientTest, EndsAtOnceWhatTheServerRefuses) {
  int lockedOut = 0;
  const auto heard = client.OnLockedOut.Connect([&] { ++lockedOut; });
  const struct {
    int status;
    int lockedOut;
  } cases[] = {{400, 0}, {404, 0}, {403, 1}};
  for (const auto& [status, expected] : cases) {
    server.Asked.clear();
    server.Answer = [status = status](const Request&) { return Reply{status, ""}; };
    const auto asked = Sync();
    Pass(0.1);
    EXPECT_EQ(asked.Error(), std::to_string(status));
    EXPECT_EQ(server.Asked.size(), 1u);
    EXPECT_EQ(lockedOut, expected);
  }
}

TEST_F(NetworkClientTest, AsksAgainWhatItCannotRead) {
  ExpectLog("Error while reading the response: ");
  int answers = 0;
  server.Answer = [&](const Request&) { return Reply{200, ++answers == 1 ? "<html>" : "{}"}; };
  const auto asked = Sync();
  Pass(1);
  EXPECT_TRUE(asked.Succeeded());
}

TEST_F(NetworkClientTest, TellsWhoeverListensAndGoesOn) {
  ExpectLog("a careless listener");
  server.Answer = [](const Request&) { return Reply{}; };
  const auto careless = [](const online::SyncResponse&) { throw std::runtime_error("a careless listener"); };
  const auto first = client.Ask<online::SyncResponse>("sync", online::SyncRequest{}, careless);
  const auto second = Sync();
  Pass(0.1);
  EXPECT_TRUE(first.Succeeded());
  EXPECT_TRUE(second.Succeeded());
}

TEST_F(NetworkClientTest, SendsWhatWaitsBeforeTheProgramEnds) {
  const auto first = Sync();
  Pass(0.1);
  ASSERT_EQ(server.Asked.size(), 1u) << "it is still unanswered";
  server.Answer = [](const Request&) { return Reply{}; };
  const auto second = Sync();
  client.Finish();
  EXPECT_TRUE(second.Succeeded());
}

TEST_F(NetworkClientTest, DoesNotKeepTheProgramFromEnding) {
  struct Silent : services::GameServer {
    engine::Operation<Reply> Ask(const Request&) override { return {}; }
  } silent;
  client.Server = &silent;
  Sync();
  const auto start = std::chrono::steady_clock::now();
  client.Finish();
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
}
