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

// A detour usually belongs to a certain lesson, and has a number between those of its steps. But a popup can open
// between any two lessons, so its number says nothing.
int Course::Progress() const {
  const bool isPopupOpen = CurrentStep().kind == Kind::Popup;
  return isPopupOpen ? steps[state.interrupted].id.number : CurrentStep().id.number;
}

// Events

bool Course::HandleWindowOpened(std::string_view name) {
  return Handle(name) || Handle(events::OtherWindow);
}

void Course::HandleWindowClosed(std::string_view name) {
  const bool isHandled = Handle(std::string(name) + " closed");
  // The player is back on the screen below. Go on with the waiting step of that place.
  if (!isHandled && CurrentStep().IsBetweenLessons()) Handle(context.CurrentScreen());
}

void Course::ReachLevel() {
  if (CurrentStep().IsBetweenLessons())
    context.ShowLevelUp();
  else
    state.owesLevelUp = true;
}

bool Course::Handle(std::string_view event) {
  const auto& transitions = CurrentStep().transitions;
  const auto transition = std::ranges::find_if(
      transitions, [&](const Transition& each) { return each.event == event && context.Check(each.when); });
  if (transition == transitions.end()) return false;

  const bool staysHere = transition->to == CurrentStep().id;
  if (!staysHere) GoTo(transition->to);
  return true;
}

// Going from step to step

void Course::GoTo(StepId id) {
  const bool endsDetour = id == interruptedStep;
  const bool endsReport = CurrentStep().kind == Kind::OfflineReport;

  size_t next = 0;
  if (endsDetour)
    next = state.interrupted;
  else if (id == savedStep)
    next = IndexOf(context.SavedStep(), steps);
  else
    next = IndexOf(id, steps);

  // If the player already knows what the step teaches, go on with another one.
  while (steps[next].skip && context.Check(steps[next].skip->when)) next = IndexOf(steps[next].skip->to, steps);

  Begin(next);

  // During a detour, or while reading a report, the player may have gone to another screen. The next step has missed
  // that event, so it gets it now.
  if (endsDetour || endsReport) Handle(context.CurrentScreen());
}

void Course::Begin(size_t index) {
  const Step& step = steps[index];
  // If one detour follows another, both lead back to the step before the first.
  if (step.IsDetour() && !CurrentStep().IsDetour()) state.interrupted = state.step;
  state.step = index;

  context.Prepare(step);
  const bool isAlreadyOver = state.step != index;  // its effect has opened a screen, which has led to the next step
  if (isAlreadyOver) return;
  context.SaveAndShow(step);

  if (!step.IsBetweenLessons()) {
    Handle(events::Immediately);  // for steps that only prepare something
  } else if (state.owesLevelUp) {
    state.owesLevelUp = false;
    context.ShowLevelUp();
  } else if (context.Level() >= step.untilLevel) {
    Handle(events::LevelReached);
  }
}

}  // namespace tutorial
