/*
 * Builds a state machine from rows. Each state keeps the chain of its row and bases: entering
 * walks it from the outermost base, while leaving, events and the choice of music start at its own
 * row. `Enter` and `Event` return the state to change to, or nothing to stay.
 */
#include "game/flow/StateRow.h"

#include <algorithm>
#include <optional>
#include <ranges>

#include "game/foundation/StateMachine.h"

namespace flow {

namespace {

class RowState : public app::Flow::Behaviour {
 public:
  RowState(const StateRow& own, engine::Component& host) : host(host) {
    for (const StateRow* row = &own; row; row = row->base) lineage.push_back(row);
  }

  std::optional<app::State> Enter(std::optional<app::State>) override {
    const StateRow& own = *lineage.front();
    StartMusic();
    for (const StateRow* row : lineage | std::views::reverse) {
      if (row->enter) row->enter();
    }
    if (Parent().CurrentState() != own.state) return {};  // `enter` has led to another state
    // `Resolve` may call a function with effects, so it waits until this state is known to be
    // still current.
    const app::State next = own.then ? own.then->Resolve() : own.state;
    if (next != own.state) return next;
    if (own.routine) routine.emplace(own.routine(host));
    return {};
  }

  void Exit(app::State) override {
    // Stopped before the `exit` functions, so that it can't run on while they clear up.
    if (routine) routine->Stop();
    routine.reset();
    for (const StateRow* row : lineage) {
      if (row->exit) row->exit();
    }
  }

  std::optional<app::State> Event(app::Event event) override {
    for (const StateRow* row : lineage) {
      // The nearest row wins: in `Menu`, `ShowHall` finds `CloseWindowsInHall` before the entry in
      // `Screen`.
      const auto transition = std::ranges::find(row->transitions, event, &Transition::event);
      if (transition == row->transitions.end()) continue;
      // A function has its effects even if it returns the current state.
      const app::State next = transition->next.Resolve();
      if (next == Parent().CurrentState()) return {};  // don't enter it again
      return next;
    }
    return {};
  }

 private:
  void StartMusic() const {
    for (const StateRow* row : lineage) {
      if (row->music) return row->music();
    }
  }

  std::vector<const StateRow*> lineage;  // the state's own row, its base, the base's base, and so on
  engine::Component& host;
  std::optional<engine::Routine> routine;
};

}  // namespace

std::unique_ptr<app::Flow> MakeStates(const std::vector<StateRow>& rows, engine::Component& host) {
  auto machine = std::make_unique<app::Flow>("AppFSM");
  for (const StateRow& row : rows) machine->Add(row.state, std::make_unique<RowState>(row, host));
  return machine;
}

}  // namespace flow
