#include "game/tutorial/Course.h"

#include <algorithm>
#include <stdexcept>

namespace tutorial {

const Step& FindStep(StepId id, const std::vector<Step>& steps) {
  const auto found = std::ranges::find(steps, id, &Step::id);
  if (found == steps.end()) throw std::logic_error("Unknown tutorial step " + std::string(id.name));
  return *found;
}

Course::Course(const std::vector<Step>& steps, TutorialContext& context)
    : detour(&steps.front()), steps(steps), context(context) {}

void Course::ResumeAfterLoading(StepId saved) {
  const bool hasBegun = step != nullptr;  // new players are greeted earlier, when they choose their hero
  if (!hasBegun) step = &FindStep(saved, steps);
}

bool Course::Handle(std::string_view event) {
  const Step* next = FindNext(event);
  if (!next) return false;
  if (next == &CurrentStep()) return true;  // the event was expected, and the step goes on

  const bool endsDetour = detour && next->kind != Kind::Detour;
  Begin(*next);
  // During the detour, the player may have gone to another screen. For example, they are already in the hall, and now a
  // step begins that asks them to go there. So that counts as if they had just arrived.
  if (endsDetour) Handle(context.CurrentScreen());
  return true;
}

// Returns the step to which the event leads, or null if the current step has no transition for it.
const Step* Course::FindNext(std::string_view event) const {
  const std::vector<Transition>& transitions = CurrentStep().transitions;
  const auto transition = std::ranges::find_if(
      transitions, [&](const Transition& each) { return each.event == event && context.Check(each.when); });
  if (transition == transitions.end()) return nullptr;

  const Step* next = transition->to == interruptedStep ? step : &FindStep(transition->to, steps);
  // If the player already knows what the step teaches, the lesson goes on with another one.
  while (next->skip && context.Check(next->skip->when)) next = &FindStep(next->skip->to, steps);
  return next;
}

void Course::Begin(const Step& next) {
  if (next.kind == Kind::Detour) {
    detour = &next;
  } else {
    step = &next;
    detour = nullptr;
  }

  context.BeginStep(next);
  const bool hasMovedOn = &CurrentStep() != &next;  // for example, because this has opened a window
  if (hasMovedOn) return;

  // Some steps are over immediately. They only give the hero something, or the hero already has the level that they
  // wait for.
  if (next.kind != Kind::Waiting)
    Handle(events::Immediately);
  else if (context.Level() >= next.untilLevel)
    Handle(events::LevelReached);
}

// Windows

bool Course::HandleWindowOpened(std::string_view name) {
  return Handle(name) || Handle(events::OtherWindow);
}

void Course::HandleWindowClosed(std::string_view name) {
  const bool isHandled = Handle(std::string(name) + " closed");
  // The player is back on the screen below. Each place has its own waiting step, so another one may have to begin.
  if (!isHandled && CurrentStep().kind == Kind::Waiting) Handle(context.CurrentScreen());
}

// Steps are numbered in the order of the lessons. Popups can open between any two of them, so their steps have no place
// in that order, and get negative numbers. Then the interrupted step counts.
int Course::Progress() const {
  const bool isPopup = CurrentStep().id.number < 0;
  return isPopup ? step->id.number : CurrentStep().id.number;
}

}  // namespace tutorial
