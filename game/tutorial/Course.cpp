#include "game/tutorial/Course.h"

#include <algorithm>
#include <stdexcept>

#include "game/tutorial/StepIds.h"

namespace tutorial {

const Step& FindStep(StepId id, const std::vector<Step>& steps) {
  const auto found = std::ranges::find(steps, id, &Step::id);
  if (found == steps.end()) throw std::logic_error("Unknown tutorial step " + std::string(id.name));
  return *found;
}

Course::Course(const std::vector<Step>& steps, TutorialContext& context)
    : current(&FindStep(ids::loading, steps)), steps(steps), context(context) {}

void Course::ResumeAfterLoading(StepId saved) {
  interrupted = &FindStep(saved, steps);
}

bool Course::Handle(std::string_view event) {
  const Step* next = FindNext(event);
  if (!next) return false;
  const bool staysHere = next == current;  // the event was expected, but the step goes on
  if (!staysHere) Begin(*next);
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

void Course::Begin(const Step& next) {
  const bool wasDetour = current->kind == Kind::Detour;
  if (next.kind == Kind::Detour && !wasDetour) interrupted = current;
  current = &next;
  context.BeginStep(next);

  // What the step waits for may already be the case. Then it is over, and the lines that follow are about the next one.
  Handle(events::Immediately);
  if (current->kind == Kind::Waiting && context.SeenLevel() >= current->untilLevel) Handle(events::LevelReached);
  Handle(context.CurrentScreen());
}

bool Course::HandleWindowOpened(std::string_view name) {
  return Handle(events::Opened(name)) || Handle(events::OtherWindow);
}

void Course::HandleWindowClosed(std::string_view name) {
  Handle(events::Closed(name));
  Handle(context.CurrentScreen());  // the player is back on the screen below
}

// The number of a step grows with the player's progress. Only popups have negative numbers, because they can open at
// any point of the tutorial. Then the interrupted step counts.
int Course::Progress() const {
  const bool isPopup = current->id.number < 0;
  return isPopup ? interrupted->id.number : current->id.number;
}

}  // namespace tutorial
