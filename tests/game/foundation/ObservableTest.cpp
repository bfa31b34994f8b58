/*
 * Checks values and lists that tell listeners about their changes. A set stores the value first
 * and then calls the listeners, and an exception from one of them ends up in the log instead of
 * reaching the caller. Lists collect additions and removals until they are sent, either at once or
 * on request, and start afresh afterwards.
 */
#include "game/foundation/Observable.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/support/ExpectLog.h"

using namespace foundation;
using testing::IsEmpty;

TEST(ObservableTest, ListenersAreNotifiedOfEverySetOrOnlyOfChanges) {
  // Both start at true. The values true, false, false are three sets but just one change, from
  // true to false.
  Observable<bool> always(true), changes(true, Notify::Changes);
  int calls = 0, callsForChanges = 0;
  const auto a = always.onChange.Connect([&] { ++calls; });
  const auto b = changes.onChange.Connect([&] { ++callsForChanges; });
  for (bool value : {true, false, false}) {
    always.SetValue(value);
    changes.SetValue(value);
  }
  EXPECT_EQ(calls, 3);
  EXPECT_EQ(callsForChanges, 1);
}

TEST(ObservableTest, FailingListenerDoesntStopOthers) {
  ObservableInt item(1);
  int received = 0;
  // The failing listener is connected first. The second one gets its call only if the exception is
  // caught for each listener separately.
  const auto failing = item.onChange.Connect([] { throw std::runtime_error("The view is broken"); });
  const auto connection = item.onChange.Connect([&] { received = item; });
  // The expectation is set up before the call that logs the message.
  ExpectLog("The view is broken");
  item.SetValue(2);
  EXPECT_EQ(received, 2);
}

TEST(FixedPointTest, ValueKeepsFiveDecimals) {
  // Further decimals are cut off towards zero, not rounded: 1.234567 reads as 1.23456 and not
  // 1.23457. The smallest step, 0.00001, must survive the cut.
  const struct {
    float written, read;
  } cases[] = {{1.234567f, 1.23456f}, {-1.234567f, -1.23456f}, {0.000004f, 0}, {0.00001f, 0.00001f}};
  for (const auto& [written, read] : cases) {
    ObservableFloat item;
    item.SetValue(written);
    EXPECT_EQ(item.Value(), read);
  }
}

TEST(ObservableListTest, EventContainsTheNetChanges) {
  using Change = std::function<void(ObservableList<char>&)>;
  // Each change starts from a list with x and y. The expected texts hold what is left after
  // additions and removals of equal items cancel out.
  const struct {
    const char* why;
    Change change;
    std::string added, removed;
  } cases[] = {
      {"an undone addition", [](auto& list) { list.Add('a'), list.Add('b'), list.Remove('a'); }, "b", ""},
      {"an undone removal", [](auto& list) { list.Remove('x'), list.Add('x'); }, "", ""},
      {"one of two equal items", [](auto& list) { list.Add('a'), list.Add('a'), list.Remove('a'); }, "a", ""},
      {"a missing item is reported as well", [](auto& list) { list.Remove('q'); }, "", "q"},
      {"by index", [](auto& list) { list.RemoveAt(1); }, "", "y"},
      {"all", [](auto& list) { list.Clear(); }, "", "xy"},
  };
  for (const auto& [why, change, added, removed] : cases) {
    ObservableList<char> list;
    list.Add('x');
    list.Add('y');
    // Switched off only after x and y were added, so these two have already been sent and don't
    // show up among the changes.
    list.SetSendsAutomatically(false);
    // Stays empty until the listener runs. A call without net changes would leave "|", which tells
    // "not called" from "called with nothing".
    std::string received;
    const auto connection = list.onChange.Connect([&] {
      received = std::string(list.AddedItem().begin(), list.AddedItem().end()) + "|" +
                 std::string(list.RemovedItem().begin(), list.RemovedItem().end());
    });
    change(list);
    EXPECT_EQ(received, "") << why;
    list.SendChanges();
    // The undone removal expects "|", so SendChanges raises the event even if nothing is left to
    // report.
    EXPECT_EQ(received, added + "|" + removed) << why;
    EXPECT_THAT(list.AddedItem(), IsEmpty());
    EXPECT_THAT(list.RemovedItem(), IsEmpty());
  }
}

TEST(ObservableListTest, FailingListenerIsLoggedAndChangesAreCleared) {
  ObservableList<int> list;
  const auto failing = list.onChange.Connect([] { throw std::runtime_error("The view is broken"); });
  ExpectLog("The view is broken");
  list.Add(1);
  EXPECT_EQ(list.Count(), 1u);
  // The lists of changes are emptied although the listener threw. Otherwise the 1 would be
  // reported again with the next change.
  EXPECT_THAT(list.AddedItem(), IsEmpty());
}
