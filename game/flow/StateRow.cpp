#include "game/flow/StateRow.h"

#include <algorithm>
#include <optional>
#include <ranges>
#include <stdexcept>

#include "game/foundation/StateMachine.h"

namespace flow {

namespace {

const StateRow& Find(const std::vector<StateRow>& rows, std::string_view name) {
  const auto row = std::ranges::find(rows, name, &StateRow::name);
  if (row == rows.end()) throw std::logic_error("There is no state " + std::string(name));
  return *row;
}

class RowState : public foundation::State {
 public:
  RowState(const std::vector<StateRow>& rows, const StateRow& row, engine::Component& host) : host(host) {
    lineage.push_back(&row);
    while (!lineage.back()->base.empty()) lineage.push_back(&Find(rows, lineage.back()->base));
  }

  std::string Enter(const std::string&) override {
    const StateRow& own = *lineage.front();
    StartMusic();
    for (const StateRow* row : lineage | std::views::reverse) {
      if (row->enter) row->enter();
    }
    const bool isStillCurrent = Parent().CurrentState() == this;  // `enter` may have led to another state
    if (own.routine && isStillCurrent) routine.emplace(own.routine(host));
    return own.then.Resolve();
  }

  std::string Exit(const std::string&) override {
    if (routine) routine->Stop();
    routine.reset();
    for (const StateRow* row : lineage) {
      if (row->exit) row->exit();
    }
    return {};
  }

  std::string Event(const std::string& name) override {
    for (const StateRow* row : lineage) {
      const auto transition = std::ranges::find(row->transitions, name, &Transition::event);
      if (transition == row->transitions.end()) continue;
      const std::string next = transition->next.Resolve();
      const bool isCurrent = next == Parent().StateName();  // then don't enter it again
      return isCurrent ? stay : next;
    }
    return {};
  }

  void UIEvent(const std::string& viewName) override {
    for (const StateRow* row : lineage) {
      const auto button = std::ranges::find(row->buttons, viewName, [](const auto& entry) { return entry.first; });
      if (button != row->buttons.end()) return Parent().Event(button->second);
    }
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

std::unique_ptr<foundation::StateMachine> MakeStates(const std::vector<StateRow>& rows, engine::Component& host) {
  auto machine = std::make_unique<foundation::StateMachine>("AppFSM");
  for (const StateRow& row : rows) machine->Add(std::string(row.name), std::make_unique<RowState>(rows, row, host));
  return machine;
}

}  // namespace flow
