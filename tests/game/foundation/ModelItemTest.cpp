/*
 * Tests the observable values and lists of the model: when they tell their listeners, what they
 * report and what happens if a listener throws. Single values tell of each set or just of changes,
 * while a list collects additions and removals until it sends them. In both, an exception in a
 * listener is logged and doesn't reach the code that made the change.
 */
#include "game/foundation/ModelItem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/support/ExpectLog.h"

using namespace foundation;
using testing::IsEmpty;

TEST(ModelItem, TellsOfEverySetUnlessItIsMadeForChanges) {
  ModelItem<bool> always(true), changes(true, Notify::Changes);
  int told = 0, toldOfChanges = 0;
  const auto a = always.OnChange.Connect([&] { ++told; });
  const auto b = changes.OnChange.Connect([&] { ++toldOfChanges; });
  // Both start as true, so only the step from true to false is a change: three calls against one.
  for (bool value : {true, false, false}) {
    always.SetValue(value);
    changes.SetValue(value);
  }
  EXPECT_EQ(told, 3);
  EXPECT_EQ(toldOfChanges, 1);
}

TEST(ModelItem, GoesOnWhenAListenerFails) {
  ModelPInt item(1);
  int told = 0;
  // Connected first, so the second listener shows that the others are still called.
  const auto failing = item.OnChange.Connect([] { throw std::runtime_error("The view is broken"); });
  const auto listening = item.OnChange.Connect([&] { told = item; });
  ExpectLog("The view is broken");
  item.SetValue(2);
  EXPECT_EQ(told, 2);
}

TEST(ProtectedFloat, KeepsFiveDecimals) {
  // Digits after the fifth are cut off and not rounded: 1.234567 becomes 1.23456, where rounding
  // would give 1.23457. The last case is delicate, as the float for 0.00001 is slightly below that
  // number and must still not become 0.
  const struct {
    float written, read;
  } cases[] = {{1.234567f, 1.23456f}, {-1.234567f, -1.23456f}, {0.000004f, 0}, {0.00001f, 0.00001f}};
  for (const auto& [written, read] : cases) {
    ModelPFloat item;
    item.SetValue(written);
    EXPECT_EQ(item.Value(), read);
  }
}

TEST(ModelItemList, ReportsWhatRemainsOfTheChanges) {
  using Change = std::function<void(ModelItemList<char>&)>;
  // Every case starts from the list "xy". Opposite changes cancel out, but removing an item that
  // isn't in the list is still reported.
  const struct {
    const char* why;
    Change change;
    std::string added, removed;
  } cases[] = {
      {"an addition taken back", [](auto& list) { list.Add('a'), list.Add('b'), list.Remove('a'); }, "b", ""},
      {"a removal taken back", [](auto& list) { list.Remove('x'), list.Add('x'); }, "", ""},
      {"one of two alike", [](auto& list) { list.Add('a'), list.Add('a'), list.Remove('a'); }, "a", ""},
      {"one that was not there", [](auto& list) { list.Remove('q'); }, "", "q"},
      {"by index", [](auto& list) { list.RemoveAt(1); }, "", "y"},
      {"all", [](auto& list) { list.Clear(); }, "", "xy"},
  };
  for (const auto& [why, change, added, removed] : cases) {
    ModelItemList<char> list;
    list.Add('x');
    list.Add('y');
    // Switched off after x and y were sent, so they don't appear among the changes. From here on
    // nothing is sent before SendChanges.
    list.SetIsAutoSendEvent(false);
    std::string seen;
    const auto listening = list.OnChange.Connect([&] {
      // Joins both lists with a bar: "b|" means that b was added and nothing removed.
      seen = std::string(list.AddedItem().begin(), list.AddedItem().end()) + "|" +
             std::string(list.RemovedItem().begin(), list.RemovedItem().end());
    });
    change(list);
    EXPECT_EQ(seen, "") << why;
    list.SendChanges();
    // If the changes cancel out, the text is "|" and not empty, so the event is raised even then.
    EXPECT_EQ(seen, added + "|" + removed) << why;
    EXPECT_THAT(list.AddedItem(), IsEmpty());
    EXPECT_THAT(list.RemovedItem(), IsEmpty());
  }
}

TEST(ModelItemList, LogsAFailingListenerAndStartsAfresh) {
  ModelItemList<int> list;
  const auto failing = list.OnChange.Connect([] { throw std::runtime_error("The view is broken"); });
  ExpectLog("The view is broken");
  list.Add(1);
  EXPECT_EQ(list.Count(), 1u);
  // The changes are dropped although the listener failed, so the next event won't repeat them.
  EXPECT_THAT(list.AddedItem(), IsEmpty());
}
