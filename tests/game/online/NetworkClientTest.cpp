/*
 * Checks how NetworkClient sends, repeats and gives up requests, using a FakeGameServer. The fake
 * records what it receives in requests and replies through the function in answer; while there is
 * none, attempts fail with "Nobody answers". Sending returns an operation at once, and Pass then
 * alternates client updates with frames until the operation succeeds or fails. Saves follow rules
 * of their own: they outlast failed attempts, go out before other requests, and are still sent by
 * Finish.
 */
#include "game/online/NetworkClient.h"

#include "engine/core/MainThread.h"
#include "engine/core/Time.h"
#include "engine/data/Http.h"
#include "game/online/Messages.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/FakeGameServer.h"
#include "tests/support/TestWorld.h"

using services::Reply;
using services::Request;

namespace {

struct NetworkClientTest : testing::Test {
  void Pass(double seconds) {
    // There are 60 rounds to a second, so Pass(0.1) makes six of them.
    for (int i = 0; i < seconds * 60; ++i) {
      client.Update();
      world.Frames();
    }
  }
  engine::Operation<online::SyncResponse> Sync() {
    return client.Send<online::SyncResponse>("sync", online::SyncRequest{});
  }
  engine::Operation<online::NetworkResponse> SendSave(const std::string& save) {
    return client.Send<online::NetworkResponse>(online::savePath, online::SessionEndRequest{.playerSave = save});
  }

  TestWorld world;
  FakeGameServer server;
  online::NetworkClient client{server};
};

// An empty body or an empty object would not do: the client rejects both as an answer to Sync.
const std::string synced = engine::ToWire(online::SyncResponse());  // a valid response to Sync

}  // namespace

// Each request gets six attempts, which take 10.5 seconds.
TEST_F(NetworkClientTest, UnansweredRequestsAreRetried) {
  const auto first = Sync(), second = Sync();
  Pass(10.4);
  EXPECT_FALSE(first.Done());
  Pass(0.3);
  EXPECT_EQ(first.Error(), "Nobody answers");
  EXPECT_EQ(second.Error(), "Nobody answers") << "without a connection, it would only wait for as long";
  // Six, not twelve: the second request waits behind the first and fails with it, without reaching
  // the server. Repeated attempts keep the id of their request, while a new request gets a new
  // one.
  ASSERT_EQ(server.requests.size(), 6u);
  for (const Request& request : server.requests) EXPECT_EQ(request.id, server.requests[0].id);

  server.answer = [](const Request&) { return Reply{200, R"({"mrv":{"ma":1,"mi":4}})"}; };  // minimum version: 1.4
  const auto third = client.Get<online::ClientSetupInfoDto>("setup_info");
  Pass(0.1);
  EXPECT_EQ(third.Value().mrv.mi, 4);
  EXPECT_NE(server.requests.back().id, server.requests[0].id);
}

TEST_F(NetworkClientTest, NewRequestGetsAFullSeriesOfAttempts) {
  const auto first = Sync();
  Pass(10);
  // The first request alone would fail after 10.5 seconds. The second one starts a new series at
  // 10 seconds, which lasts until 20.5 and keeps the first alive too. The server recovers at 20
  // seconds, just in time for the remaining attempt.
  const auto second = Sync();
  Pass(10);
  server.answer = [](const Request&) { return Reply{200, synced}; };
  Pass(4);
  EXPECT_TRUE(first.Succeeded());
  EXPECT_TRUE(second.Succeeded());
}

TEST_F(NetworkClientTest, TimeoutsEndTheWaitEarlier) {
  for (const auto& [error, attempts] : {std::pair{engine::unreachable, 1u}, {engine::unanswered, 2u}}) {
    server.requests.clear();
    server.answer = [error = error](const Request&) -> std::optional<Reply> { throw std::runtime_error(error); };
    const auto response = Sync();
    // This is longer than the usual 10.5 seconds, so that further attempts would show up in the
    // count.
    Pass(11);
    EXPECT_EQ(response.Error(), error);
    EXPECT_EQ(server.requests.size(), attempts) << error;
  }
}

TEST_F(NetworkClientTest, SaveIsSentBeforeTheNextRequestOrAfterAMinute) {
  const auto first = SendSave("first");
  Pass(11);
  // Another request would have failed by now. The save is kept and goes out before the next
  // request, here the Sync below.
  EXPECT_FALSE(first.Done());
  server.requests.clear();
  server.answer = [](const Request& request) { return Reply{200, request.path == online::savePath ? "" : synced}; };
  Sync();
  Pass(0.1);
  ASSERT_EQ(server.requests.size(), 2u);
  EXPECT_EQ(server.requests[0].path, online::savePath);
  EXPECT_TRUE(first.Succeeded());

  // The server falls silent again, and its answers are kept for later.
  const auto answer = std::exchange(server.answer, nullptr);
  SendSave("second");
  const auto third = SendSave("third");
  Pass(11);
  server.requests.clear();
  server.answer = answer;
  // No other request is made here, so the save has to go out on its own, within a minute. Only the
  // third is left, because a newer save replaces a waiting one.
  Pass(61);
  ASSERT_EQ(server.requests.size(), 1u) << "the older save is no longer needed";
  EXPECT_NE(server.requests[0].body.find("third"), std::string::npos);
  EXPECT_TRUE(third.Succeeded());
}

TEST(PausedNetworkClientTest, RequestsAreRetriedWhileTheGameIsPaused) {
  constexpr bool steppedClock = false;
  const engine::World world(steppedClock);  // without any frames, as when the window has lost the focus
  FakeGameServer server;
  online::NetworkClient client{server};
  client.Get<online::ClientSetupInfoDto>("setup_info");
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
  while (server.requests.size() < 2 && std::chrono::steady_clock::now() < end) {
    client.Update();
    // A frame would normally do this. Without it, the results of an attempt would not get back to
    // the client, and no retry would follow.
    engine::MainThread::RunPosted();
  }
  EXPECT_EQ(server.requests.size(), 2u);
}

TEST_F(NetworkClientTest, RejectedRequestsFailImmediately) {
  int lockedOut = 0;
  const auto connection = client.onLockedOut.Connect([&] { ++lockedOut; });
  const struct {
    int status;
    // This is the total so far, since the counter isn't reset between the cases. The 403 therefore
    // has to come last.
    int lockedOut;
  } cases[] = {{400, 0}, {404, 0}, {403, 1}};
  for (const auto& [status, expected] : cases) {
    server.requests.clear();
    server.answer = [status = status](const Request&) { return Reply{status, ""}; };
    const auto response = Sync();
    Pass(0.1);
    EXPECT_EQ(response.Error(), std::to_string(status));
    EXPECT_EQ(server.requests.size(), 1u);
    EXPECT_EQ(lockedOut, expected);
  }
}

TEST_F(NetworkClientTest, RateLimitOnlyDelaysRequests) {
  int attempts = 0;
  // Unlike the other 4xx codes above, 429 is followed by another attempt, which succeeds within
  // the second.
  server.answer = [&](const Request&) { return Reply{++attempts == 1 ? 429 : 200, synced}; };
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

// Hotels and companies sometimes answer in place of the server.
TEST_F(NetworkClientTest, ResponsesFromSomebodyElseAreRetried) {
  for (const char* response : {"", "{}", "<html>", R"({"error":"maintenance"})"}) {
    ExpectLog("Error while reading the response: ");
    int attempts = 0;
    server.answer = [&](const Request&) { return Reply{200, ++attempts == 1 ? response : synced}; };
    const auto sync = Sync();
    Pass(1);
    EXPECT_TRUE(sync.Succeeded());
    EXPECT_EQ(attempts, 2) << response;
  }
  // A save may be answered with an empty body, so that isn't among the bad responses here; it is
  // the good one on the second attempt.
  for (const char* response : {"<html>", R"({"error":"maintenance"})"}) {
    ExpectLog("Error while reading the response: ");
    int attempts = 0;
    server.answer = [&](const Request&) { return Reply{200, ++attempts == 1 ? response : ""}; };
    const auto save = SendSave("save");
    Pass(1);
    EXPECT_TRUE(save.Succeeded());
    EXPECT_EQ(attempts, 2) << response;
  }
}

TEST_F(NetworkClientTest, FailingCallbackDoesntAffectOtherRequests) {
  ExpectLog("a careless listener");
  server.answer = [](const Request&) { return Reply{200, synced}; };
  const auto careless = [](const online::SyncResponse&) { throw std::runtime_error("a careless listener"); };
  const auto first = client.Send<online::SyncResponse>("sync", online::SyncRequest{}, careless);
  const auto second = Sync();
  Pass(0.1);
  // The exception is logged but doesn't turn the request into a failed one, because the response
  // itself was valid.
  EXPECT_TRUE(first.Succeeded());
  EXPECT_TRUE(second.Succeeded());
}

TEST_F(NetworkClientTest, OnlyTheSaveIsSentBeforeQuitting) {
  // Nobody answers, so this request is still waiting for its next attempt when Finish is called.
  // Finish must drop it and send the save alone.
  Sync();
  Pass(0.1);
  const auto save = SendSave("save");
  int failures = 0;
  server.requests.clear();
  // Three attempts fail with 502 and the fourth succeeds, so Finish has to go on trying before it
  // returns.
  server.answer = [&](const Request&) { return Reply{++failures < 4 ? 502 : 200, ""}; };
  client.Finish();
  EXPECT_TRUE(save.Succeeded());
  for (const Request& request : server.requests) EXPECT_EQ(request.path, online::savePath);
}

TEST_F(NetworkClientTest, SilentServerDoesntPreventQuitting) {
  struct Silent : services::GameServer {
    // An empty operation never completes, neither with a reply nor with an error, so only a time
    // limit can end the wait.
    engine::Operation<Reply> Send(const Request&) override { return {}; }
    std::string Address() const override { return "https://silent.test/"; }
  } silent;
  client.server = &silent;
  SendSave("save");
  const double start = engine::Time::RealNow();
  client.Finish();
  // Finish gives up after ten seconds of real time, and this test takes just as long.
  EXPECT_NEAR(engine::Time::RealNow() - start, 10, 0.1);
}
