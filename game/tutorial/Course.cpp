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

// Popups can open between any two lessons, so the numbers of their steps say nothing. The interrupted step counts. All
// other steps, even detours, belong to a certain lesson, and are numbered in the order of the lessons.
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
  // The player is back on the screen below. Each place has its own waiting step, so another one may have to begin.
  if (!isHandled && CurrentStep().WaitsForLevel()) HandleCurrentScreen();
}

// Sends the name of the screen where the player is, like when a screen opens. If the current step has no transition for
// it, the step goes on.
void Course::HandleCurrentScreen() {
  Handle(context.CurrentScreen());
}

void Course::ReachLevel() {
  state.owesLevelUp = true;
  if (CurrentStep().WaitsForLevel()) ContinueWaiting();
}

bool Course::Handle(std::string_view event) {
  const auto& transitions = CurrentStep().transitions;
  const auto transition = std::ranges::find_if(
      transitions, [&](const Transition& each) { return each.event == event && context.Check(each.when); });
  if (transition == transitions.end()) return false;

  const bool staysHere = transition->to == CurrentStep().id;  // the step expects the event, but goes on
  if (!staysHere) GoTo(transition->to);
  return true;
}

// Going from step to step

void Course::GoTo(StepId id) {
  // Two ids aren't steps themselves, but stand for one: `interruptedStep` after a detour, and `savedStep` when a
  // session starts.
  const bool endsDetour = id == interruptedStep;
  if (endsDetour) id = steps[state.interrupted].id;
  if (id == savedStep) id = context.SavedStep();

  const bool endsReport = CurrentStep().kind == Kind::OfflineReport;
  Begin(SkipKnown(id));
  // During a detour or a report, the player may have gone to another screen. The new step has missed that.
  if (endsDetour || endsReport) HandleCurrentScreen();
}

// If the player already knows what the step teaches, the lesson goes on with another one.
size_t Course::SkipKnown(StepId id) const {
  const size_t next = IndexOf(id, steps);
  const std::optional<Skip>& skip = steps[next].skip;
  const bool isKnown = skip && context.Check(skip->when);
  return isKnown ? SkipKnown(skip->to) : next;
}

void Course::Begin(size_t index) {
  const Step& step = steps[index];
  // If one detour follows another, both lead back to the step before the first.
  if (step.IsDetour() && !CurrentStep().IsDetour()) state.interrupted = state.step;
  state.step = index;

  // The effect of the step may open a screen. If the step has a transition for that, the next step has already begun
  // when `Prepare` returns.
  context.Prepare(step);
  const bool isAlreadyOver = state.step != index;
  if (isAlreadyOver) return;
  context.SaveAndShow(step);

  if (step.WaitsForLevel())
    ContinueWaiting();
  else
    Handle(events::Immediately);  // for steps that only prepare something
}

// Call this when a waiting step has begun, or when the hero has reached a level during one.
void Course::ContinueWaiting() {
  if (state.owesLevelUp) {
    state.owesLevelUp = false;
    context.ShowLevelUp();  // when the player closes the popup, the waiting step begins again
  } else if (context.Level() >= CurrentStep().untilLevel) {
    Handle(events::LevelReached);
  }
}

}  // namespace tutorial
