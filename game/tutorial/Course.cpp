#include "game/tutorial/Course.h"

#include <algorithm>
#include <utility>

namespace tutorial {

static bool IsDetour(const Step& step) {
  return std::ranges::find(step.transitions, back, &Transition::to) != step.transitions.end();
}

Course::Course(const std::vector<Step>& steps, std::string_view first, TutorialContext& context)
    : steps(steps), context(context) {
  state.step = IndexOf(first, steps);
}

int Course::Id() const {
  const bool hasOwnId = !IsDetour(CurrentStep()) || CurrentStep().id >= 0;
  return hasOwnId ? CurrentStep().id : steps[state.interrupted].id;
}

void Course::Enter(size_t index) {
  if (IsDetour(steps[index]) && !IsDetour(CurrentStep())) state.interrupted = state.step;
  state.step = index;
  const Step& step = steps[index];
  // A player who already knows the lesson skips it, including its gifts.
  for (const Transition& transition : step.transitions) {
    if (transition.event == immediately && transition.when != Condition::Always && context.Check(transition.when))
      return Take(transition);
  }
  context.Begin(step);
  if (state.step != index) return;  // Begin has already moved on
  if (step.kind == Kind::Waits && std::exchange(state.owesLevelUp, false)) return context.ShowLevelUp();
  const bool hasReachedLevel = step.kind == Kind::Waits && context.Level() >= step.level;
  TryTransition(hasReachedLevel ? level : immediately);
}

bool Course::Handle(std::string_view event) {
  if (TryTransition(event)) return true;
  const auto& transitions = CurrentStep().transitions;
  return std::ranges::find(transitions, otherWindow, &Transition::event) != transitions.end();
}

void Course::ReachLevel() {
  state.owesLevelUp = CurrentStep().kind != Kind::Waits;
  if (!state.owesLevelUp) context.ShowLevelUp();
}

// While waiting for a level, follow the player to whatever screen the closed window reveals.
void Course::HandleWindowClosed(std::string_view name) {
  if (!TryTransition(std::string(name) + " closed") && CurrentStep().kind == Kind::Waits)
    TryTransition(context.CurrentScreen());
}

bool Course::TryTransition(std::string_view event) {
  const auto applies = [&](const Transition& transition) {
    return transition.event == event && context.Check(transition.when);
  };
  const auto transition = std::ranges::find_if(CurrentStep().transitions, applies);
  if (transition == CurrentStep().transitions.end()) return false;
  Take(*transition);
  return true;
}

void Course::Take(const Transition& transition) {
  if (transition.to == stay || transition.to == CurrentStep().name) return;
  const bool wasAway = CurrentStep().kind == Kind::OfflineReport || transition.to == back;
  if (transition.to == back)
    Enter(state.interrupted);
  else
    Enter(transition.to == saved ? IndexOf(context.SavedStep(), steps) : transition.goal);
  if (wasAway) TryTransition(context.CurrentScreen());  // the player may be on another screen by now
}

}  // namespace tutorial
