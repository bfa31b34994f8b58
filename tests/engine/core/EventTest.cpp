#include "engine/core/Event.h"

#include "tests/support/ExpectLog.h"

using engine::Connection;
using engine::Event;

TEST(Event, CallsThoseWhoWereThereWhenTheRaiseBegan) {
  Event<> event;
  std::string heard;
  Connection late;
  const Connection first = event.Connect([&] {
    heard += "a";
    if (!late.Connected()) late = event.Connect([&] { heard += "c"; });
  });
  const Connection second = event.Connect([&] { heard += "b"; });

  event.Raise();
  EXPECT_EQ(heard, "ab");
  event.Raise();
  EXPECT_EQ(heard, "ababc");
}

TEST(Event, LeavesOutWhoWasDisconnectedMeanwhile) {
  Event<> event;
  std::string heard;
  Connection second;
  const Connection first = event.Connect([&] { second.Disconnect(); });
  second = event.Connect([&] { heard += "b"; });
  const Connection third = event.Connect([&] { heard += "c"; });
  event.Raise();
  EXPECT_EQ(heard, "c");
}

TEST(Event, MayBeNestedAndDestroyedByItsHandlers) {
  auto event = std::make_unique<Event<int>>();
  std::string heard;
  Connection leaving;
  leaving = event->Connect([&](int depth) {
    heard += std::to_string(depth);
    if (depth < 2) return event->Raise(depth + 1);
    leaving.Disconnect();  // must not destroy the function that is running
    event.reset();
    heard += "!";
  });
  event->Raise(0);
  EXPECT_EQ(heard, "012!");
}

TEST(Event, PassesErrorsOnOrLogsEach) {
  Event<> event;
  int calls = 0;
  const Connection failing = event.Connect([] { throw std::runtime_error("broken"); });
  const Connection counting = event.Connect([&] { ++calls; });
  EXPECT_THROW(event.Raise(), std::runtime_error);
  EXPECT_EQ(calls, 0);
  ExpectLog("broken");
  event.RaiseEach();
  EXPECT_EQ(calls, 1);
}

TEST(Event, ForgetsListenersThatDied) {
  Event<std::string> event;
  int calls = 0;
  {
    engine::Listener listener;
    listener.Listen(event, [&](const std::string&) { ++calls; });
    listener.Listen(event, [&] { ++calls; });
    event.Raise("x");
  }
  event.Raise("x");
  EXPECT_EQ(calls, 2);
}

TEST(Event, MayGoBeforeConnectionsThatItEnded) {
  auto event = std::make_unique<Event<>>();
  engine::Connection connection = event->Connect([] {});
  event->DisconnectAll();
  event = nullptr;
  EXPECT_FALSE(connection.Connected());
}
