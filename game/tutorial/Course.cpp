#include "game/tutorial/Course.h"

#include <algorithm>

namespace tutorial {

static bool Mentions(const Step& step, std::string_view event) {
  return std::ranges::find(step.ignores, event) != step.ignores.end() ||
         std::ranges::find(step.transitions, event, &Transition::event) != step.transitions.end();
}

Course::Course(const std::vector<Step>& steps, std::string_view first, TutorialContext& context)
    : steps(steps), context(context) {
  state.step = IndexOf(first, steps);
}

int Course::Id() const {
  const Step& step = CurrentStep();
  const bool isPopup = step.kind == Kind::Detour && step.id < 0;
  return isPopup ? steps[state.interrupted].id : step.id;
}

// Events

bool Course::Handle(std::string_view event) {
  // A step that is prepared for any window is prepared for any event.
  return React(event) || Mentions(CurrentStep(), events::otherWindow);
}

bool Course::HandleWindowOpened(std::string_view name) {
  return React(name) || React(events::otherWindow);
}

void Course::HandleWindowClosed(std::string_view name) {
  const bool isExpected = React(std::string(name) + " closed");
  // While waiting for a level, follow the player to whatever screen the closed window reveals.
  if (!isExpected && CurrentStep().kind == Kind::Waits) React(context.CurrentScreen());
}

void Course::ReachLevel() {
  const bool isInLesson = CurrentStep().kind != Kind::Waits;
  state.owesLevelUp = isInLesson;
  if (!isInLesson) context.ShowLevelUp();
}

// Going from step to step

bool Course::React(std::string_view event) {
  const Step& step = CurrentStep();
  for (const Transition& transition : step.transitions) {
    if (transition.event == event && context.Check(transition.when)) {
      Follow(transition);
      return true;
    }
  }
  return std::ranges::find(step.ignores, event) != step.ignores.end();
}

void Course::Follow(const Transition& transition) {
  const Step& from = CurrentStep();
  if (transition.to == from.name) return;

  Enter(SkipKnownSteps(Destination(transition)));

  // During a detour or a report, the player may have come to another screen. The new step has yet to learn about it.
  const bool mayBeElsewhere = from.kind == Kind::OfflineReport || transition.to == destinations::interruptedStep;
  if (mayBeElsewhere) React(context.CurrentScreen());
}

size_t Course::Destination(const Transition& transition) const {
  if (transition.to == destinations::interruptedStep) return state.interrupted;
  if (transition.to == destinations::savedStep) return IndexOf(context.SavedStep(), steps);
  return transition.toIndex;
}

// If the player already knows what a step teaches, returns the one to continue with. No two steps skip to each other.
size_t Course::SkipKnownSteps(size_t index) const {
  while (!steps[index].skipTo.empty() && context.Check(steps[index].skipIf))
    index = IndexOf(steps[index].skipTo, steps);
  return index;
}

void Course::Enter(size_t index) {
  const Step& step = steps[index];
  const bool interrupts = step.kind == Kind::Detour && CurrentStep().kind != Kind::Detour;
  if (interrupts) state.interrupted = state.step;

  state.step = index;
  context.Begin(step);
  if (state.step != index) return;  // a gift, such as opening a screen, has already led to the next step

  if (step.kind == Kind::Waits)
    CheckLevel();
  else
    React(events::immediately);
}

// Called between lessons. The next lesson starts if the hero already has the level, but not before the popup for it has
// been closed: that leads back to this step, and here again.
void Course::CheckLevel() {
  if (state.owesLevelUp) {
    state.owesLevelUp = false;
    context.ShowLevelUp();
  } else if (context.Level() >= CurrentStep().level) {
    React(events::levelReached);
  }
}

}  // namespace tutorial
