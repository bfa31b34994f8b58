#include "game/tutorial/Course.h"

#include <algorithm>
#include <stdexcept>

namespace tutorial {

size_t IndexOf(StepId id, const std::vector<Step>& steps) {
  const auto found = std::ranges::find(steps, id, &Step::id);
  if (found == steps.end()) throw std::logic_error("Unknown tutorial step " + std::string(id.name));
  return static_cast<size_t>(found - steps.begin());
}

Course::Course(const std::vector<Step>& steps, TutorialContext& context) : steps(steps), context(context) {}

void Course::ResumeAfterLoading(StepId id) {
  state.interrupted = IndexOf(id, steps);
}

// Numbers of steps grow from lesson to lesson. Only popups can open between any two lessons, so their steps have
// negative numbers. Then the interrupted step counts.
int Course::Progress() const {
  const bool isPopupOpen = CurrentStep().id.number < 0;
  return isPopupOpen ? steps[state.interrupted].id.number : CurrentStep().id.number;
}

// Events

bool Course::HandleWindowOpened(std::string_view name) {
  return Handle(name) || Handle(events::OtherWindow);
}

void Course::HandleWindowClosed(std::string_view name) {
  const bool isHandled = Handle(std::string(name) + " closed");
  // The player is back on the screen below. Each place has its own waiting step, so another one may have to begin.
  if (!isHandled && CurrentStep().kind == Kind::Waiting) Handle(context.CurrentScreen());
}

void Course::ReachLevel() {
  state.owesLevelUp = true;
  ContinueIfOver();
}

bool Course::Handle(std::string_view event) {
  const auto& transitions = CurrentStep().transitions;
  const auto transition = std::ranges::find_if(
      transitions, [&](const Transition& each) { return each.event == event && context.Check(each.when); });
  if (transition == transitions.end()) return false;

  const size_t next = FindStep(transition->to);
  if (next != state.step) GoTo(next);  // otherwise, the event was expected, and the step goes on
  return true;
}

// Going from step to step

size_t Course::FindStep(StepId id) const {
  const size_t found = id == interruptedStep ? state.interrupted : IndexOf(id, steps);
  // If the player already knows what the step teaches, the lesson goes on with another one.
  const std::optional<Skip>& skip = steps[found].skip;
  const bool isKnown = skip && context.Check(skip->when);
  return isKnown ? FindStep(skip->to) : found;
}

void Course::GoTo(size_t next) {
  const Step& step = steps[next];
  const bool isAfterDetour = CurrentStep().kind == Kind::Detour;
  // If one detour follows another, both lead back to the step before the first.
  if (step.kind == Kind::Detour && !isAfterDetour) state.interrupted = state.step;
  state.step = next;

  context.BeginStep(step);
  ContinueIfOver();
  // During a detour, the player may have gone to another screen. Whichever step is current by now, it has missed that.
  if (isAfterDetour) Handle(context.CurrentScreen());
}

// What the current step waits for may already be the case. Then the next one begins immediately.
void Course::ContinueIfOver() {
  if (CurrentStep().kind != Kind::Waiting) {
    Handle(events::Immediately);
  } else if (state.owesLevelUp) {
    state.owesLevelUp = false;
    context.ShowLevelUp();  // the popup is a detour, after which the waiting step begins again
  } else if (context.Level() >= CurrentStep().untilLevel) {
    Handle(events::LevelReached);
  }
}

}  // namespace tutorial
