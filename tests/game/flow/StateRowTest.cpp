/*
 * Builds a state machine from a small table of rows and checks in which order it runs their
 * actions. The actions append words to the shared text "steps", which the tests compare as a
 * whole; a word with "!" marks leaving a state. A row can name a base, whose actions surround its
 * own and whose transitions apply where it has none. The last test checks the table of the real
 * game instead.
 */
#include "game/flow/StateRow.h"

#include "engine/core/Enumeration.h"
#include "game/app/Events.h"
#include "game/app/States.h"
#include "game/flow/States.h"
#include "game/foundation/StateMachine.h"
#include "tests/support/TestWorld.h"

using app::Event;
using app::State;
using flow::StateRow;

namespace {

// The states and events of a small house, under the names that the game has for its own
constexpr State house = State::Menu, hall = State::Shop, doorstep = State::Maze, street = State::Game,
                bed = State::Tower;
constexpr Event ring = Event::ShowHall, leave = Event::GoIntoBattle, lock = Event::ShowShop;

std::string steps;
// The actions of the rows capture nothing, so they reach the machine of the running test through
// this pointer.
app::Flow* testMachine = nullptr;

// A transition may name a function in place of a state. This one returns the state that the
// machine is already in, so nothing is left or entered.
State Lock() {
  steps += "lock ";
  return hall;
}

// Waits a frame before it adds its word, so a state that is left in the same frame must not yawn.
engine::Routine Yawn(engine::Component&) {
  co_await engine::NextFrame();
  steps += "yawn ";
}

// Stands outside the table because two rows point to it as their base; it has to outlive them.
const StateRow houseRow = {.state = house,
                           .music = [] { steps += "fiddle "; },
                           .transitions = {{ring, hall}, {leave, street}},
                           .enter = [] { steps += "house "; },
                           .exit = [] { steps += "house! "; }};
// The doorstep sends an event while it is being entered, the street goes on to the hall at once,
// and the bed is followed by itself.
const std::vector<StateRow> rows = {
    houseRow,
    {.state = hall,
     .base = &houseRow,
     .transitions = {{lock, Lock}},
     .enter = [] { steps += "hall "; },
     .routine = Yawn,
     .exit = [] { steps += "hall! "; }},
    {.state = doorstep, .base = &houseRow, .enter = [] { testMachine->Event(leave); }, .routine = Yawn},
    {.state = street, .music = [] { steps += "drum "; }, .then = hall},
    {.state = bed, .enter = [] { steps += "bed "; }, .routine = Yawn, .then = bed},
};

struct StateRowTest : testing::Test {
  // Runs after the members are built, so words from making the machine don't count.
  void SetUp() override {
    steps.clear();
    testMachine = machine.get();
  }
  TestWorld world;
  struct Host : engine::Component {};
  Host& host = world.Add("host").Add<Host>();
  // Declared last, so the machine is destroyed before its host and the world.
  std::unique_ptr<app::Flow> machine = flow::MakeStates(rows, host);
};

}  // namespace

TEST_F(StateRowTest, BaseStateIsEnteredFirstAndLeftLast) {
  machine->ChangeState(hall);
  EXPECT_EQ(steps, "fiddle house hall ");
  machine->ChangeState(street);
  // The hall and its base are left, inner state first. The street then plays its drum and leads
  // back, so fiddle, house and hall come once more.
  EXPECT_EQ(steps, "fiddle house hall hall! house! drum fiddle house hall ")
      << "the street immediately leads to the hall";
}

TEST_F(StateRowTest, StateHandlesEventsBeforeItsBase) {
  machine->ChangeState(hall);
  steps.clear();
  machine->Event(lock);
  machine->Event(Event::ShowCraft);  // nobody reacts to it
  EXPECT_EQ(steps, "lock ");
  steps.clear();
  // The hall has no transition for this event, so its base handles it.
  machine->Event(leave);
  EXPECT_EQ(steps, "hall! house! drum fiddle house hall ")
      << "the house leads to the street, and that back to the hall";
}

TEST_F(StateRowTest, EventLeadingToTheCurrentStateDoesNothing) {
  machine->ChangeState(hall);
  steps.clear();
  // The base leads from here to the hall, which is already the current state; it isn't left and
  // entered again.
  machine->Event(ring);
  EXPECT_EQ(steps, "");
}

TEST_F(StateRowTest, RoutineEndsWithItsState) {
  // Both states have the routine. The hall is left before its first frame, the doorstep already
  // during its own entry, so no yawn may follow in the three frames.
  for (const State left : {hall, doorstep}) {
    machine->ChangeState(left);
    machine->ChangeState(house);
    steps.clear();
    world.Frames(3);
    EXPECT_EQ(steps, "") << foundation::StateName(left);
  }
}

TEST_F(StateRowTest, StateFollowedByItselfGoesOn) {
  machine->ChangeState(bed);
  world.Frames(3);
  // The routine ends after one yawn. Going on to the same state neither enters it again nor
  // restarts the routine.
  EXPECT_EQ(steps, "bed yawn ");
}

// So every transition leads somewhere.
TEST_F(StateRowTest, EveryStateOfTheGameHasOneRow) {
  for (const auto& [name, state] : engine::Members<State>())
    EXPECT_EQ(std::ranges::count(flow::stateRows, state, &StateRow::state), 1) << name;
}
