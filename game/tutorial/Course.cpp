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
    : current(&steps.front()), interrupted(current), steps(steps), context(context) {}

void Course::ResumeAfterLoading(StepId id) {
  interrupted = &FindStep(id, steps);
}

bool Course::HandleWindowOpened(std::string_view name) {
  return Handle(name) || Handle(events::OtherWindow);
}

void Course::HandleWindowClosed(std::string_view name) {
  const bool isHandled = Handle(std::string(name) + " closed");
  // The player is back on the screen below. Each place has its own waiting step, so another one may have to begin.
  if (!isHandled && current->kind == Kind::Waiting) Handle(context.CurrentScreen());
}

bool Course::Handle(std::string_view event) {
  const Step* next = FindNext(event);
  if (!next) return false;
  if (next == current) return true;  // the event was expected, and the step goes on

  const bool endsDetour = current->kind == Kind::Detour;
  while (next) {
    Begin(*next);
    // The step may be over immediately: the hero already has the level that it waits for, or it waits for nothing.
    const bool isLevelReached = current->kind == Kind::Waiting && context.Level() >= current->untilLevel;
    next = FindNext(isLevelReached ? events::LevelReached : events::Immediately);
  }
  // During the detour, the player may have gone to another screen. For example, they are already in the hall, and now a
  // step begins that asks them to go there. So that counts as if they had just arrived.
  if (endsDetour) Handle(context.CurrentScreen());
  return true;
}

// Returns the step to which the event leads, or null if the current step has no transition for it.
const Step* Course::FindNext(std::string_view event) const {
  const auto transition = std::ranges::find_if(
      current->transitions, [&](const Transition& each) { return each.event == event && context.Check(each.when); });
  if (transition == current->transitions.end()) return nullptr;

  const Step* next = transition->to == interruptedStep ? interrupted : &FindStep(transition->to, steps);
  // If the player already knows what the step teaches, the lesson goes on with another one.
  while (next->skip && context.Check(next->skip->when)) next = &FindStep(next->skip->to, steps);
  return next;
}

void Course::Begin(const Step& step) {
  // If one detour follows another, both lead back to the step before the first.
  if (step.kind == Kind::Detour && current->kind != Kind::Detour) interrupted = current;
  current = &step;
  context.BeginStep(step);
}

// Steps are numbered in the order of the lessons. Popups can open between any two of them, so their steps have no place
// in that order, and get negative numbers. Then the interrupted step counts.
int Course::Progress() const {
  const bool isPopup = current->id.number < 0;
  return isPopup ? interrupted->id.number : current->id.number;
}

}  // namespace tutorial
