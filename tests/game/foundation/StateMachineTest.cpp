#include "game/foundation/StateMachine.h"

#include <functional>

using foundation::State;
using foundation::StateMachine;

namespace {

std::string steps;

struct Room : State {
  explicit Room(std::string next = {}) : next(std::move(next)) {}
  std::string Enter(const std::string& prevState) override {
    steps += prevState + ">" + Parent().StateName() + " ";
    if (onEnter) onEnter();
    return next;
  }
  std::string Exit(const std::string&) override {
    steps += Parent().StateName() + "! ";
    return {};
  }
  std::string next;
  std::function<void()> onEnter;
};

struct StateMachineTest : testing::Test {
  void SetUp() override { steps.clear(); }
  Room& Add(const std::string& name, std::string next = {}) {
    auto room = std::make_unique<Room>(std::move(next));
    Room& added = *room;
    machine.Add(name, std::move(room));
    return added;
  }
  StateMachine machine{"Test"};
};

}  // namespace

TEST_F(StateMachineTest, EnteredStateCanNameTheNextOne) {
  Add("Hall", "Stairs");
  Add("Stairs", "Tower");
  Add("Tower");
  int changes = 0;
  const auto connection = machine.OnStateChanged.Connect([&] { ++changes; });
  machine.ChangeState("Hall");
  EXPECT_EQ(steps, ">Hall Hall! Hall>Stairs Stairs! Stairs>Tower ");
  EXPECT_EQ(changes, 3);
  machine.ChangeState("Tower");
  EXPECT_EQ(changes, 4) << "a change to the current state leaves and enters it again";
}

TEST_F(StateMachineTest, NextStateIsEnteredAfterANestedChange) {
  Add("Hall", "Tower").onEnter = [this] { machine.ChangeState("Cellar"); };
  Add("Cellar");
  Add("Tower");
  machine.ChangeState("Hall");
  EXPECT_EQ(steps, ">Hall Hall! Hall>Cellar Cellar! Cellar>Tower ");
}

// Listeners are called before the new state is entered. If one changes the state again, the first is never entered.
TEST_F(StateMachineTest, ListenerCanReplaceAStateChange) {
  Add("Hall");
  Add("Cellar");
  const auto connection = machine.OnStateChanged.Connect([this](const std::string&, const std::string& to) {
    if (to == "Hall") machine.ChangeState("Cellar");
  });
  machine.ChangeState("Hall");
  EXPECT_EQ(steps, "Hall! Hall>Cellar ");
}

TEST_F(StateMachineTest, UnknownAndDuplicateStatesThrow) {
  machine.Event("ignored without a state");
  Room& hall = Add("Hall");
  EXPECT_THROW(Add("Hall"), std::invalid_argument);
  machine.ChangeState("Hall");
  try {
    machine.ChangeState("Attic");
    FAIL();
  } catch (const std::out_of_range& error) {
    EXPECT_STREQ(error.what(), "The given key(Attic) was not present in the dictionary");
  }
  EXPECT_EQ(machine.CurrentState(), &hall);
}
