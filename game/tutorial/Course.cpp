#include "game/tutorial/Course.h"

#include <algorithm>
#include <utility>

namespace tutorial {

static bool IsDetour(const Step& step) {
  return std::ranges::find(step.transitions, destinations::back, &Transition::to) != step.transitions.end();
}

Course::Course(const std::vector<Step>& steps, std::string_view first, TutorialContext& context)
    : steps(steps), context(context) {
  state.step = IndexOf(first, steps);
}

int Course::Id() const {
  const bool hasOwnId = !IsDetour(CurrentStep()) || CurrentStep().id >= 0;
  return hasOwnId ? CurrentStep().id : steps[state.interrupted].id;
}

bool Course::Handle(std::string_view event) {
  if (TryTransition(event)) return true;
  const auto& transitions = CurrentStep().transitions;
  return std::ranges::find(transitions, events::otherWindow, &Transition::event) != transitions.end();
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
  const Step& from = CurrentStep();
  const auto applies = [&](const Transition& transition) {
    return transition.event == event && context.Check(transition.when);
  };
  const auto transition = std::ranges::find_if(from.transitions, applies);
  if (transition == from.transitions.end()) return false;
  if (transition->to == destinations::stay || transition->to == from.name) return true;

  const bool wasAway = from.kind == Kind::OfflineReport || transition->to == destinations::back;
  Enter(Destination(*transition));
  if (wasAway) TryTransition(context.CurrentScreen());  // the player may be on another screen by now
  return true;
}

// Skips steps that teach what the player already knows.
size_t Course::Destination(const Transition& transition) const {
  size_t index = transition.toIndex;
  if (transition.to == destinations::back) index = state.interrupted;
  if (transition.to == destinations::saved) index = IndexOf(context.SavedStep(), steps);

  const auto skipsStep = [&](const Transition& next) {
    return next.event == events::immediately && next.when != Condition::Always && context.Check(next.when);
  };
  const auto skip = std::ranges::find_if(steps[index].transitions, skipsStep);
  return skip == steps[index].transitions.end() ? index : Destination(*skip);
}

void Course::Enter(size_t index) {
  const Step& step = steps[index];
  if (IsDetour(step) && !IsDetour(CurrentStep())) state.interrupted = state.step;
  state.step = index;
  context.Begin(step);
  if (state.step != index) return;  // Begin has already moved on
  if (step.kind != Kind::Waits) {
    TryTransition(events::immediately);
  } else if (std::exchange(state.owesLevelUp, false)) {
    context.ShowLevelUp();
  } else if (context.Level() >= step.level) {
    TryTransition(events::levelReached);
  }
}

}  // namespace tutorial
