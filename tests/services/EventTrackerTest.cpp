/*
 * Tests EventTracker from the outside: by the requests that a local web server received and by the
 * lines left in the buffer file. Sending goes on after Flush has returned, so the tests poll for
 * the expected state before they check it. The number `n` in the attributes of an event tells
 * which events were sent or kept, and in which order.
 */
#include "services/EventTracker.h"

#include <gmock/gmock.h>

#include "engine/data/ServiceSettings.h"
#include "tests/support/ReadOnlyFolder.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWebServer.h"

using services::EventTracker;
using testing::HasSubstr;

namespace {

constexpr const char* accepted = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";

struct EventTrackerTest : testing::Test {
  static void Track(EventTracker& tracker, const std::string& topic, int number) {
    // The attributes are a JSON object of their own here, but in a request their members stand
    // beside event_name and timestamp. The topic becomes part of the path instead.
    tracker.Track(
        {.topic = topic, .name = "fight", .timestamp = 7, .attributes = {fmt::format("{{\"n\":{}}}", number)}});
  }
  static void WaitFor(const TestWebServer& server, size_t requests) {
    // Gives up after 2000 waits of 10 ms, about 20 seconds, without failing. The caller has to
    // check the result itself.
    for (int tries = 0; server.Requests().size() < requests && tries < 2000; ++tries) usleep(10'000);
  }
  static long Count(const std::string& text, const std::string& what) {
    long count = 0;
    for (size_t at = text.find(what); at != std::string::npos; at = text.find(what, at + 1)) ++count;
    return count;
  }
  // A missing file counts as empty. Each event takes one line, and a line without its line break
  // isn't counted.
  long BufferedCount() const { return files.Exists(buffer) ? Count(files.Read(buffer), "\n") : 0; }
  void WaitUntilBuffered(long count) const {
    for (int tries = 0; BufferedCount() != count && tries < 2000; ++tries) usleep(10'000);
  }

  static constexpr const char* buffer = "eventsbuffer.log";
  const TempFolder folder;
  // Built from the path of `folder`, which therefore has to be declared first.
  const engine::Files files{folder.path};
};

}  // namespace

TEST_F(EventTrackerTest, EventsAreSentInOrderAndInBatches) {
  TestWebServer server(Respond(accepted));
  {
    EventTracker tracker(files, server.url, "Basic a2luZw==");
    // The 1201 events need four requests: a batch holds at most 500, so 1200 of one topic make 500
    // + 500 + 200, and the other topic gets its own.
    for (int i = 0; i < 1200; ++i) Track(tracker, "play", i);
    Track(tracker, "errors", 1200);
    tracker.Flush();
    WaitFor(server, 4);
    WaitUntilBuffered(0);
  }
  const auto requests = server.Requests();
  ASSERT_EQ(requests.size(), 4u);
  const struct {
    const char* path;
    long count;
    int first;
  } batches[] = {
      {"/topics/play", 500, 0}, {"/topics/play", 500, 500}, {"/topics/play", 200, 1000}, {"/topics/errors", 1, 1200}};
  // The first number and the count together pin down a batch: the second one starts at 500 and
  // holds 500 events, so the third has to start at 1000.
  for (size_t i = 0; i < std::size(batches); ++i) {
    EXPECT_THAT(requests[i], HasSubstr(fmt::format("POST {} HTTP", batches[i].path)));
    EXPECT_THAT(requests[i], HasSubstr("Authorization: Basic a2luZw=="));
    EXPECT_THAT(requests[i],
                HasSubstr(fmt::format(R"({{"records":[{{"value":{{"event_name":"fight","timestamp":7,"n":{}}}}})",
                                      batches[i].first)));
    EXPECT_EQ(Count(requests[i], "\"value\""), batches[i].count);
  }
  EXPECT_EQ(BufferedCount(), 0);
}

// Any HTTP response settles an event, even a refusal with status 500. Without a valid one the
// event stays in the buffer for the next tracker. All cases share one buffer, so the expected
// count grows from 0, 0 to 1 and 2.
TEST_F(EventTrackerTest, EventsWithoutAResponseAreKept) {
  const struct {
    const char *why, *response;
    bool isKept;
  } cases[] = {
      {"accepted", accepted, false},
      {"refused", "HTTP/1.1 500 No\r\nContent-Length: 0\r\nConnection: close\r\n\r\n", false},
      {"not HTTP", "gold, gold, gold\r\n\r\n", true},
      {"no response", "", true},
  };
  int total = 0;  // kept from all cases so far
  for (const auto& [why, response, isKept] : cases) {
    TestWebServer server(Respond(response));
    EventTracker tracker(files, server.url, "");
    Track(tracker, "play", 1);
    tracker.Flush();
    WaitFor(server, 1);
    // The event is already in the buffer at this point, so the count would match at once and a
    // later deletion would go unnoticed.
    if (isKept) usleep(300'000);  // enough time for the event to be deleted by mistake
    total += isKept;
    WaitUntilBuffered(total);
    EXPECT_EQ(BufferedCount(), total) << why;
  }
}

// The buffer looks as if the program had been killed while writing a line.
TEST_F(EventTrackerTest, OnlyTheTruncatedLineIsLost) {
  const std::string line = R"({"topic":"play","name":"fight","timestamp":7,"attributes":{"n":1}})";
  files.Replace(buffer, line + "\n" + line.substr(0, 30));
  TestWebServer server(Respond(accepted));
  {
    EventTracker tracker(files, server.url, "");
    Track(tracker, "play", 2);
    tracker.Flush();
    WaitFor(server, 1);
  }
  // Event 2 follows event 1 directly in the same request, so the 30 characters of the broken line
  // have left nothing between them.
  EXPECT_THAT(server.Requests().at(0), HasSubstr(R"("n":1}},{"value":{"event_name":"fight","timestamp":7,"n":2}}]})"));
}

TEST_F(EventTrackerTest, BufferKeepsTheLastTenThousandEvents) {
  // Each tracker continues the file of the one before, which makes 4000, 8000 and then 12000
  // events. The limit is thus crossed during the third start, and the newest event, 11999, has to
  // survive.
  for (int start = 0; start < 3; ++start) {
    EventTracker tracker(files, "http://localhost:1/", "");
    for (int i = 0; i < 4000; ++i) Track(tracker, "play", 4000 * start + i);
    tracker.Flush();
  }
  EXPECT_LE(BufferedCount(), 10'000);
  EXPECT_GE(BufferedCount(), 9'500) << "a full buffer makes room for 500 more";
  EXPECT_THAT(files.Read(buffer), testing::EndsWith("{\"n\":11999}}\n"));
}

// There is no services.xml any more, so nothing is tracked, and earlier events should be deleted.
TEST_F(EventTrackerTest, UndeletableEventsOfAnEarlierReceiverAreIgnored) {
  files.Replace(buffer, "{}\n");
  // Locked only after the buffer has been written, as the file couldn't be created afterwards.
  const ReadOnlyFolder locked(folder.path);
  EXPECT_EQ(services::MakeEventTracker(engine::ServiceSettings(files), files), nullptr);
}
