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

int Course::Progress() const {
  const bool isPopupOpen = CurrentStep().kind == Kind::Popup;
  return isPopupOpen ? steps[state.interrupted].id.number : CurrentStep().id.number;
}

// Events

bool Course::HandleWindowOpened(std::string_view name) {
  return Handle(name) || Handle(events::otherWindow);
}

void Course::HandleWindowClosed(std::string_view name) {
  const bool isListed = Handle(std::string(name) + " closed");
  // There is a waiting step for each place. The closed window may reveal another place than the one where it opened.
  if (!isListed && CurrentStep().kind == Kind::Waits) Handle(context.CurrentScreen());
}

void Course::ReachLevel() {
  const bool isInLesson = CurrentStep().kind != Kind::Waits;
  if (isInLesson)
    state.owesLevelUp = true;
  else
    context.ShowLevelUp();
}

bool Course::Handle(std::string_view event) {
  const Step& step = CurrentStep();
  const auto transition = std::ranges::find_if(
      step.transitions, [&](const Transition& each) { return each.event == event && context.Check(each.when); });
  if (transition == step.transitions.end()) return false;
  if (transition->to == step.id) return true;

  Begin(FindNext(transition->to));

  // During a detour or a report, the player may have gone to another screen. The new step has yet to notice that.
  const bool wasAway = transition->to == interruptedStep || step.kind == Kind::OfflineReport;
  if (wasAway) Handle(context.CurrentScreen());
  return true;
}

// Going from step to step

size_t Course::FindNext(StepId id) const {
  size_t index = id == interruptedStep ? state.interrupted : IndexOf(id == savedStep ? context.SavedStep() : id, steps);
  // If the player already knows what the step teaches, go on with another one. No two steps skip to each other.
  while (steps[index].skip && context.Check(steps[index].skip->when)) index = IndexOf(steps[index].skip->to, steps);
  return index;
}

static bool IsDetour(const Step& step) {
  return step.kind == Kind::Detour || step.kind == Kind::Popup;
}

void Course::Begin(size_t index) {
  const Step& step = steps[index];
  if (IsDetour(step) && !IsDetour(CurrentStep())) state.interrupted = state.step;
  state.step = index;

  context.OpenGatesAndGive(step);
  const bool isAlreadyOver = state.step != index;  // the gift has opened a screen, which led to another step
  if (isAlreadyOver) return;
  context.SaveAndShow(step);

  if (step.kind != Kind::Waits) {
    Handle(events::immediately);
  } else if (state.owesLevelUp) {
    // The popup is a detour. Once the player has closed it, this step begins again.
    state.owesLevelUp = false;
    context.ShowLevelUp();
  } else if (context.Level() >= step.level) {
    Handle(events::levelReached);
  }
}

}  // namespace tutorial
