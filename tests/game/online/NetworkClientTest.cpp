#include "game/online/NetworkClient.h"

#include "engine/core/MainThread.h"
#include "game/online/Messages.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/FakeGameServer.h"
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
    return client.Send<online::SyncResponse>("sync", online::SyncRequest{});
  }

  TestWorld world;
  FakeGameServer server;
  online::NetworkClient client{server};
};

}  // namespace

// Each request gets six attempts, which take 10.5 seconds.
TEST_F(NetworkClientTest, UnansweredRequestsAreRetried) {
  const auto first = Sync();
  const auto second = client.Get<online::ClientSetupInfoDto>("setup_info");
  Pass(10.4);
  EXPECT_FALSE(first.Done());
  Pass(0.3);
  EXPECT_EQ(first.Error(), "Nobody answers");
  ASSERT_GE(server.Requests.size(), 7u);
  for (size_t i = 0; i < 6; ++i) EXPECT_EQ(server.Requests[i].id, server.Requests[0].id);
  EXPECT_EQ(server.Requests[6].path, "setup_info") << "requests are sent one after the other";
  EXPECT_NE(server.Requests[6].id, server.Requests[0].id);

  server.Answer = [](const Request&) { return Reply{200, R"({"mrv":{"ma":1,"mi":4}})"}; };  // minimum version: 1.4
  Pass(1);
  EXPECT_EQ(second.Value().mrv.mi, 4);
}

TEST(PausedNetworkClientTest, RequestsAreRetriedWhileTheGameIsPaused) {
  constexpr bool steppedClock = false;
  const engine::World world(steppedClock);  // without any frames, as when the window has lost the focus
  FakeGameServer server;
  online::NetworkClient client{server};
  client.Get<online::ClientSetupInfoDto>("setup_info");
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
  while (server.Requests.size() < 2 && std::chrono::steady_clock::now() < end) {
    client.Update();
    engine::MainThread::RunPosted();
  }
  EXPECT_EQ(server.Requests.size(), 2u);
}

TEST_F(NetworkClientTest, RejectedRequestsFailImmediately) {
  int lockedOut = 0;
  const auto connection = client.OnLockedOut.Connect([&] { ++lockedOut; });
  const struct {
    int status;
    int lockedOut;
  } cases[] = {{400, 0}, {404, 0}, {403, 1}};
  for (const auto& [status, expected] : cases) {
    server.Requests.clear();
    server.Answer = [status = status](const Request&) { return Reply{status, ""}; };
    const auto response = Sync();
    Pass(0.1);
    EXPECT_EQ(response.Error(), std::to_string(status));
    EXPECT_EQ(server.Requests.size(), 1u);
    EXPECT_EQ(lockedOut, expected);
  }
}

TEST_F(NetworkClientTest, RateLimitOnlyDelaysRequests) {
  int attempts = 0;
  server.Answer = [&](const Request&) { return Reply{++attempts == 1 ? 429 : 200, ""}; };
  const auto response = Sync();
  Pass(1);
  EXPECT_TRUE(response.Succeeded());
}

TEST_F(NetworkClientTest, LogSaysWhyThereIsNoConnection) {
  std::string log;
  const auto listening = engine::OnLog().Connect([&](const engine::LogEntry& entry) { log += entry.text + "\n"; });
  Sync();
  Pass(0.1);
  EXPECT_EQ(log, "https://server.test/sync: Nobody answers\n");
}

TEST_F(NetworkClientTest, UnreadableResponsesAreRetried) {
  ExpectLog("Error while reading the response: ");
  int attempts = 0;
  server.Answer = [&](const Request&) { return Reply{200, ++attempts == 1 ? "<html>" : "{}"}; };
  const auto response = Sync();
  Pass(1);
  EXPECT_TRUE(response.Succeeded());
}

TEST_F(NetworkClientTest, FailingCallbackDoesntAffectOtherRequests) {
  ExpectLog("a careless listener");
  server.Answer = [](const Request&) { return Reply{}; };
  const auto careless = [](const online::SyncResponse&) { throw std::runtime_error("a careless listener"); };
  const auto first = client.Send<online::SyncResponse>("sync", online::SyncRequest{}, careless);
  const auto second = Sync();
  Pass(0.1);
  EXPECT_TRUE(first.Succeeded());
  EXPECT_TRUE(second.Succeeded());
}

TEST_F(NetworkClientTest, PendingRequestsAreSentBeforeQuitting) {
  const auto first = Sync();
  Pass(0.1);
  ASSERT_EQ(server.Requests.size(), 1u) << "it is still unanswered";
  server.Answer = [](const Request&) { return Reply{}; };
  const auto second = Sync();
  client.Finish();
  EXPECT_TRUE(second.Succeeded());
}

TEST_F(NetworkClientTest, SilentServerDoesntPreventQuitting) {
  struct Silent : services::GameServer {
    engine::Operation<Reply> Send(const Request&) override { return {}; }
  } silent;
  client.Server = &silent;
  Sync();
  const auto start = std::chrono::steady_clock::now();
  client.Finish();
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
}
