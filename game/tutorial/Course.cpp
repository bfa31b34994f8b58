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

void Course::Handle(std::string_view event) {
  const auto transition = std::ranges::find(current->transitions, event, &Transition::event);
  if (transition == current->transitions.end()) return;

  const Step* next = transition->to == ids::interruptedStep ? interrupted : &FindStep(transition->to, steps);
  // If the player already knows what the step teaches, the lesson goes on with another one.
  while (next->skip && context.Check(next->skip->when)) next = &FindStep(next->skip->to, steps);
  if (next != current) Begin(*next);
}

void Course::Begin(const Step& next) {
  if (next.id == ids::loading) interrupted = current;
  current = &next;
  context.BeginStep(next);
  HandleSituation();
}

// What the current step waits for may already be the case. Then it is over, and the last line is about the next one.
void Course::HandleSituation() {
  if (current->IsWaiting() && context.SeenLevel() >= current->untilLevel) Handle(events::LevelReached);
  Handle(context.CurrentScreen());
}

void Course::HandleWindowClosed(std::string_view name) {
  Handle(events::Closed(name));
  HandleSituation();  // the player is back on the screen below, and may just have learned of a new level
}

int Course::Progress() const {
  const bool isLoading = current->id == ids::loading && interrupted;
  return isLoading ? interrupted->id.number : current->id.number;
}

}  // namespace tutorial
