/*
 * Checks the packets that ask a time server for the time, and the clock that uses the result. The
 * NtpTime tests need no network: Answer builds the server's packet from a request, and
 * ReadTimeResponse makes a time of the two. The GameClock tests exchange UDP packets with
 * LocalServer, which replies only inside AnswerWith, so the test decides when an answer comes and
 * which time it contains. Where requests are wanted, the world must be created without a stepped
 * clock.
 */
#include "game/online/GameClock.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include "tests/support/TestWorld.h"

using engine::DateTime;
using online::GameClock;
using namespace std::chrono_literals;

namespace {

const DateTime noon(2026, 1, 1, 12);
constexpr bool steppedClock = false;  // a stepped clock would prevent all requests

// Positions of the timestamps in a packet: when the request was sent, when it arrived, and when this packet was sent.
constexpr size_t requestedOffset = 24, receivedOffset = 32, sentOffset = 40;

// The server's response to a request that it received and answered at these times.
std::string Answer(const std::string& request, DateTime received, DateTime answered) {
  // A request made for the time already contains its timestamp, which is cut out here. Its last
  // byte is random, but that shifts the time by less than 0.1 microseconds.
  const auto bytesOf = [](DateTime time) { return online::CreateTimeRequest(time).substr(sentOffset, 8); };
  std::string answer(48, '\0');
  answer[0] = 0x1C;  // version 3, server
  answer[1] = 2;     // stratum
  // These bytes tie the answer to its request. They are copied because encoding the same time
  // again would usually give another random last byte.
  answer.replace(requestedOffset, 8, request, sentOffset, 8);
  answer.replace(receivedOffset, 8, bytesOf(received));
  answer.replace(sentOffset, 8, bytesOf(answered));
  return answer;
}

// A time server on this machine that responds when the test says so.
class LocalServer {
 public:
  LocalServer() : handle(socket(AF_INET, SOCK_DGRAM, 0)) {
    // The port stays 0, so bind picks a free one, and getsockname then tells which.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    if (bind(handle, reinterpret_cast<sockaddr*>(&address), size) != 0) throw std::runtime_error("No free port");
    getsockname(handle, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
  }
  ~LocalServer() { close(handle); }

  bool HasRequest() {
    char byte;
    // Peeking leaves the packet in the queue for AnswerWith. If there is none, recv returns -1 at
    // once instead of waiting.
    return recv(handle, &byte, 1, MSG_DONTWAIT | MSG_PEEK) > 0;
  }
  void AnswerWith(DateTime time) {
    std::string request(48, '\0');
    sockaddr_in client{};
    socklen_t size = sizeof client;
    // This waits until a request arrives, so the clock must have sent one. A failed ASSERT only
    // leaves this method; the test goes on.
    ASSERT_EQ(recvfrom(handle, request.data(), 48, 0, reinterpret_cast<sockaddr*>(&client), &size), 48);
    const std::string answer = Answer(request, time, time);
    sendto(handle, answer.data(), answer.size(), 0, reinterpret_cast<sockaddr*>(&client), size);
  }

  int port = 0;

 private:
  const int handle;
};

}  // namespace

TEST(NtpTimeTest, TimestampsCountSecondsSince1900) {
  const struct {
    // Unix time 0 is 2,208,988,800 seconds after 1900, or 0x83AA7E80. 1500 ms adds one second, and
    // the remaining half makes the first byte of the fraction 0x80, half of 256.
    int64_t milliseconds;
    std::string bytes;
  } cases[] = {{0, std::string("\x83\xAA\x7E\x80\0\0\0", 7)}, {1500, std::string("\x83\xAA\x7E\x81\x80\0\0", 7)}};
  for (const auto& [milliseconds, bytes] : cases) {
    const std::string request = online::CreateTimeRequest(DateTime::FromUnixMilliseconds(milliseconds));
    EXPECT_EQ(request.substr(sentOffset, 7), bytes) << "the eighth byte is random";
  }
}

TEST(NtpTimeTest, TimeIsCorrectedForTheRoundTrip) {
  TestWorld world;  // its clock stands still
  const struct {
    const char* why;
    DateTime sent;
    std::chrono::milliseconds serverIsAhead;
  } cases[] = {{"the device's clock is right", noon, 0ms},
               {"the device's clock is slow", noon, 5000ms},
               {"the device's clock is fast", noon, -5000ms},
               {"the seconds have begun again", DateTime(2036, 3, 1), 5000ms}};
  for (const auto& [why, sent, ahead] : cases) {
    const std::string request = online::CreateTimeRequest(sent);
    // The packet travels 100 ms each way. If the server is 5000 ms ahead, its timestamp is 5100 ms
    // after the sending; without half of the 200 ms round trip, 5000 remain. In the case from
    // March 2036, the 32-bit seconds have already overflowed, so they are small numbers again.
    const DateTime there = sent + 100ms + ahead;
    const online::NtpTime time = online::ReadTimeResponse(request, Answer(request, there, there), sent + 200ms);
    EXPECT_NEAR(engine::TotalSeconds(time.Now() - DateTime::UtcNow()), engine::TotalSeconds(ahead), 0.01) << why;
  }
}

TEST(NtpTimeTest, InvalidResponsesAreRejected) {
  const std::string request = online::CreateTimeRequest(noon);
  const std::string valid = Answer(request, noon, noon);
  const struct {
    const char* why;
    size_t index;
    char value;
  } cases[] = {{"from a client", 0, 0x1B},
               {"no stratum", 1, 0},
               {"not synchronised", 1, 16},
               {"a response to another request", 26, 1}};
  // The unchanged answer must pass. Otherwise, the rejections below would prove nothing about the
  // changed bytes.
  EXPECT_NO_THROW(online::ReadTimeResponse(request, valid, noon));
  EXPECT_THROW(online::ReadTimeResponse(request, valid.substr(1), noon), std::runtime_error);
  for (const auto& [why, index, value] : cases) {
    std::string broken = valid;
    broken[index] = value;
    EXPECT_THROW(online::ReadTimeResponse(request, broken, noon), std::runtime_error) << why;
  }
}

TEST(GameClockTest, TimeIsSynchronizedWithTheServer) {
  engine::World world(steppedClock);
  LocalServer server;
  GameClock time({"127.0.0.1", server.port});
  EXPECT_NEAR(engine::TotalSeconds(time.Time() - DateTime::UtcNow()), 0, 1);

  time.Update(0);  // the first frame sends a request
  server.AnswerWith(DateTime::UtcNow() + 1h);
  // The answer is taken in during later updates, so this polls for it. The limit of 20000 rounds,
  // at least 20 seconds, ends the test if nothing comes.
  for (int i = 0; i < 20000 && !time.serverTime; ++i) {
    usleep(1000);
    world.Frame(0.01);
    time.Update(0);
  }
  world.Frame(0.01);
  EXPECT_NEAR(engine::TotalSeconds(time.Time() - DateTime::UtcNow()), 3600, 1);

  time.SyncTime();
  // A request sent by mistake gets time to arrive; an immediate check could miss it.
  usleep(10000);
  EXPECT_FALSE(server.HasRequest()) << "no second request within a minute";
}

TEST(GameClockTest, FollowsTheGameServerUnlessThereIsATimeServer) {
  engine::World world(steppedClock);
  for (const std::string host : {"", "127.0.0.1"}) {
    GameClock time({host});
    time.FollowGameServer(DateTime::UtcNow() + 1h);
    EXPECT_NEAR(engine::TotalSeconds(time.Time() - DateTime::UtcNow()), host.empty() ? 3600 : 0, 1);
  }
}

TEST(GameClockTest, ServerIsAskedAgainWhenTheDeviceClockWasSetBack) {
  engine::World world(steppedClock);
  LocalServer server;
  GameClock time({"127.0.0.1", server.port});
  const DateTime beforeTheChange = DateTime::UtcNow() + 1h;
  // The last answer seems to come from an hour in the future, as it does after the device's clock
  // was set back. The pause of a minute between requests must not apply then, or the clock would
  // stay wrong for over an hour.
  time.serverTime = online::NtpTime(beforeTheChange, beforeTheChange);
  time.SyncTime();
  ASSERT_TRUE(time.IsSyncing());
  server.AnswerWith(DateTime::UtcNow());  // otherwise, the request would outlive the test
}

TEST(GameClockTest, RepeatableRunSendsNoRequests) {
  TestWorld world;
  LocalServer server;
  GameClock time({"127.0.0.1", server.port});
  time.Update(0);
  usleep(10000);
  EXPECT_FALSE(server.HasRequest());
  EXPECT_EQ(time.Time().Date(), DateTime(2026, 1, 1));
}
