#include "game/flow/StateRow.h"

#include "game/flow/States.h"
#include "game/foundation/StateMachine.h"
#include "tests/support/TestWorld.h"

using flow::StateRow;

namespace {

std::string steps;
foundation::StateMachine* testMachine = nullptr;

const char* Lock() {
  steps += "lock ";
  return flow::stay;
}

engine::Routine Yawn(engine::Component&) {
  co_await engine::NextFrame();
  steps += "yawn ";
}

const std::vector<StateRow> rows = {
    {.name = "House",
     .music = [] { steps += "fiddle "; },
     .buttons = {{"Bell", "ring"}, {"Door", "leave"}},
     .transitions = {{"ring", "Hall"}, {"leave", "Street"}},
     .enter = [] { steps += "house "; },
     .exit = [] { steps += "house! "; }},
    {.name = "Hall",
     .base = "House",
     .buttons = {{"Door", "lock"}},
     .transitions = {{"lock", Lock}},
     .enter = [] { steps += "hall "; },
     .routine = Yawn,
     .exit = [] { steps += "hall! "; }},
    {.name = "Doorstep", .base = "House", .enter = [] { testMachine->Event("leave"); }, .routine = Yawn},
    {.name = "Street", .music = [] { steps += "drum "; }, .then = "Hall"},
};

struct StateRowTest : testing::Test {
  void SetUp() override {
    steps.clear();
    testMachine = machine.get();
  }
  TestWorld world;
  struct Host : engine::Component {};
  Host& host = world.Add("host").Add<Host>();
  std::unique_ptr<foundation::StateMachine> machine = flow::MakeStates(rows, host);
};

}  // namespace

TEST_F(StateRowTest, BaseStateIsEnteredFirstAndLeftLast) {
  machine->ChangeState("Hall");
  EXPECT_EQ(steps, "fiddle house hall ");
  machine->ChangeState("Street");
  EXPECT_EQ(steps, "fiddle house hall hall! house! drum fiddle house hall ")
      << "the street immediately leads to the hall";
}

TEST_F(StateRowTest, StateHandlesEventsBeforeItsBase) {
  machine->ChangeState("Hall");
  steps.clear();
  machine->UIEvent("Door");
  machine->UIEvent("Window");
  EXPECT_EQ(steps, "lock ");
  steps.clear();
  machine->Event("leave");
  EXPECT_EQ(steps, "hall! house! drum fiddle house hall ")
      << "the house leads to the street, and that back to the hall";
}

TEST_F(StateRowTest, EventLeadingToTheCurrentStateDoesNothing) {
  machine->ChangeState("Hall");
  steps.clear();
  machine->Event("ring");
  EXPECT_EQ(steps, "");
}

TEST_F(StateRowTest, RoutineEndsWithItsState) {
  for (const char* left : {"Hall", "Doorstep"}) {
    machine->ChangeState(left);
    machine->ChangeState("House");
    steps.clear();
    world.Frames(3);
    EXPECT_EQ(steps, "") << left;
  }
}

TEST_F(StateRowTest, EveryTransitionLeadsToAnExistingState) {
  const auto game = flow::MakeStates(flow::stateRows, host);
  for (const StateRow& row : flow::stateRows) {
    for (const flow::Transition& transition : row.transitions) {
      if (transition.next.act || transition.next.name == std::string_view(flow::stay)) continue;
      EXPECT_EQ(std::ranges::count(flow::stateRows, transition.next.name, &StateRow::name), 1)
          << row.name << " " << transition.event;
    }
  }
}
