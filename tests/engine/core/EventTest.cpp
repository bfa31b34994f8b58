/*
 * Checks what happens when handlers connect, disconnect, raise or throw while an event is being
 * raised, and which of event, connection and listener may be destroyed first. The handlers write
 * to a string or a counter, so the tests compare the order and number of calls.
 */
#include "engine/core/Event.h"

#include "tests/support/ExpectLog.h"

using engine::Connection;
using engine::Event;

TEST(EventTest, ListenersAddedDuringARaiseAreCalledNextTime) {
  Event<> event;
  std::string called;
  Connection late;
  const Connection first = event.Connect([&] {
    called += "a";
    // Without this check, the second raise would connect another handler. The first raise gives
    // "ab", the second "abc".
    if (!late.Connected()) late = event.Connect([&] { called += "c"; });
  });
  const Connection second = event.Connect([&] { called += "b"; });

  event.Raise();
  EXPECT_EQ(called, "ab");
  event.Raise();
  EXPECT_EQ(called, "ababc");
}

TEST(EventTest, ListenersRemovedDuringARaiseAreSkipped) {
  Event<> event;
  std::string called;
  // Declared before the first handler, which captures it by reference and disconnects it before
  // its turn.
  Connection second;
  const Connection first = event.Connect([&] { second.Disconnect(); });
  second = event.Connect([&] { called += "b"; });
  const Connection third = event.Connect([&] { called += "c"; });
  event.Raise();
  EXPECT_EQ(called, "c");
}

TEST(EventTest, HandlersMayRaiseAndDestroyTheEvent) {
  auto event = std::make_unique<Event<int>>();
  std::string called;
  Connection leaving;
  leaving = event->Connect([&](int depth) {
    called += std::to_string(depth);
    // Raises the event from within its own handler, with depths 0, 1 and 2. At depth 2 the event
    // is destroyed while all three raises are still running, and each of them has to return
    // without touching it.
    if (depth < 2) return event->Raise(depth + 1);
    leaving.Disconnect();  // must not destroy the function that is running
    event.reset();
    called += "!";
  });
  event->Raise(0);
  EXPECT_EQ(called, "012!");
}

TEST(EventTest, ErrorsArePassedOnOrLogged) {
  Event<> event;
  int calls = 0;
  const Connection failing = event.Connect([] { throw std::runtime_error("broken"); });
  const Connection counting = event.Connect([&] { ++calls; });
  // Raise passes the exception on and skips the remaining handlers, while RaiseSafely logs it and
  // carries on with the next one.
  EXPECT_THROW(event.Raise(), std::runtime_error);
  EXPECT_EQ(calls, 0);
  ExpectLog("broken");
  event.RaiseSafely();
  EXPECT_EQ(calls, 1);
}

TEST(EventTest, DestroyedListenersAreNotCalled) {
  Event<std::string> event;
  int calls = 0;
  {
    engine::Listener listener;
    listener.Listen(event, [&](const std::string&) { ++calls; });
    // A handler may leave out the argument. The first raise calls both handlers, and the second
    // none, as the listener is gone.
    listener.Listen(event, [&] { ++calls; });
    event.Raise("x");
  }
  event.Raise("x");
  EXPECT_EQ(calls, 2);
}

TEST(EventTest, ConnectionsMayOutliveTheirEvent) {
  auto event = std::make_unique<Event<>>();
  engine::Connection connection = event->Connect([] {});
  event = nullptr;
  EXPECT_FALSE(connection.Connected());
}
