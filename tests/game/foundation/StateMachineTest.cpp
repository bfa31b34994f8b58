/*
 * Checks the order in which a state machine leaves and enters states, above all when a change is
 * requested while another is under way. Rooms write a trace into a shared text: "Hall>Stairs" when
 * Stairs is entered from Hall, and "Hall!" when Hall is left. Hooks in the rooms and in listeners
 * request the nested changes, and the tests compare the whole trace.
 */
#include "game/foundation/StateMachine.h"

#include <functional>

namespace {

enum class Place { Hall, Stairs, Tower, Cellar, Attic };
enum class Bell { Rings };
using enum Place;
using StateMachine = foundation::StateMachine<Place, Bell>;

// Outlives the single test, so SetUp has to clear it.
std::string steps;

// No state gives an empty name, which is why a trace starts with ">Hall".
std::string NameOf(std::optional<Place> place) {
  return place ? std::string(engine::NameOf(*place)) : "";
}

struct Room : StateMachine::Behaviour {
  explicit Room(std::optional<Place> next = {}) : next(next) {}
  std::optional<Place> Enter(std::optional<Place> previous) override {
    // On entry the machine already reports the new state as current. On exit it still reports the
    // old one.
    steps += NameOf(previous) + ">" + NameOf(Parent().CurrentState()) + " ";
    if (onEnter) onEnter();
    return next;
  }
  void Exit(Place) override {
    steps += NameOf(Parent().CurrentState()) + "! ";
    // The hook is taken out before it runs, so a change it requests can't trigger it a second
    // time.
    if (const auto act = std::exchange(onExit, nullptr)) act();
  }
  std::optional<Place> next;
  std::function<void()> onEnter, onExit;
};

struct StateMachineTest : testing::Test {
  void SetUp() override { steps.clear(); }
  // The machine takes ownership of the room. The reference is for setting hooks afterwards and is
  // valid as long as the machine keeps the room.
  Room& Add(Place place, std::optional<Place> next = {}) {
    auto room = std::make_unique<Room>(next);
    Room& added = *room;
    machine.Add(place, std::move(room));
    return added;
  }
  StateMachine machine{"Test"};
};

}  // namespace

TEST_F(StateMachineTest, EnteredStateCanNameTheNextOne) {
  Add(Hall, Stairs);
  Add(Stairs, Tower);
  Add(Tower);
  int changes = 0;
  const auto connection = machine.onStateChanged.Connect([&] { ++changes; });
  machine.ChangeState(Hall);
  // One call runs through the whole chain: Hall names Stairs, Stairs names Tower, and Tower names
  // none. That makes three changes.
  EXPECT_EQ(steps, ">Hall Hall! Hall>Stairs Stairs! Stairs>Tower ");
  EXPECT_EQ(changes, 3);
  machine.ChangeState(Tower);
  EXPECT_EQ(changes, 4) << "a change to the current state leaves and enters it again";
}

TEST_F(StateMachineTest, NextStateIsEnteredAfterANestedChange) {
  // Hall asks for Cellar while it is being entered and then returns Tower. The nested change is
  // carried out at once, so Tower is entered from Cellar and not from Hall.
  Add(Hall, Tower).onEnter = [this] { machine.ChangeState(Cellar); };
  Add(Cellar);
  Add(Tower);
  machine.ChangeState(Hall);
  EXPECT_EQ(steps, ">Hall Hall! Hall>Cellar Cellar! Cellar>Tower ");
}

TEST_F(StateMachineTest, ChangeDuringExitFollowsTheOneUnderWay) {
  // A change requested during an exit has to wait. Stairs and its successor Tower come first, then
  // Cellar.
  Add(Hall).onExit = [this] { machine.ChangeState(Cellar); };
  Add(Stairs, Tower);
  Add(Tower);
  Add(Cellar);
  machine.ChangeState(Hall);
  machine.ChangeState(Stairs);
  EXPECT_EQ(steps, ">Hall Hall! Hall>Stairs Stairs! Stairs>Tower Tower! Tower>Cellar ");
}

// Listeners are called before the new state is entered. If one changes the state again, the first is never entered.
TEST_F(StateMachineTest, ListenerCanReplaceAStateChange) {
  Add(Hall);
  Add(Cellar);
  const auto connection = machine.onStateChanged.Connect([this](std::optional<Place>, Place to) {
    // The condition ends the recursion, as the nested change calls this listener again with
    // Cellar.
    if (to == Hall) machine.ChangeState(Cellar);
  });
  machine.ChangeState(Hall);
  EXPECT_EQ(steps, "Hall! Hall>Cellar ");
}

TEST_F(StateMachineTest, UnknownAndDuplicateStatesThrow) {
  machine.Event(Bell::Rings);  // ignored without a state
  Add(Hall);
  EXPECT_THROW(Add(Hall), std::invalid_argument);
  machine.ChangeState(Hall);
  try {
    machine.ChangeState(Attic);
    // Reached only if the change didn't throw.
    FAIL();
  } catch (const std::out_of_range& error) {
    EXPECT_STREQ(error.what(), "The given key(AtticState) was not present in the dictionary");
  }
  // The failed change must leave the current state as it was.
  EXPECT_EQ(machine.CurrentState(), Hall);
}
