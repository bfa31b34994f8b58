#include "game/tutorial/Course.h"

#include <algorithm>

namespace tutorial {

Course::Course(const std::vector<Step>& steps, std::string_view first, TutorialContext& context)
    : steps(steps), context(context) {
  state.step = IndexOf(first, steps);
}

int Course::Progress() const {
  // A popup can interrupt any step, and doesn't change how far the player has come. Its step has a negative id.
  const bool isPopup = CurrentStep().kind == Kind::Detour && CurrentStep().id < 0;
  return isPopup ? steps[state.interrupted].id : CurrentStep().id;
}

// Events

static bool Ignores(const Step& step, std::string_view event) {
  return std::ranges::find(step.ignores, event) != step.ignores.end();
}

static bool HasTransition(const Step& step, std::string_view event) {
  return std::ranges::find(step.transitions, event, &Transition::event) != step.transitions.end();
}

bool Course::Handle(std::string_view event) {
  if (LookUp(event)) return true;
  // If the player may open any window during this step, they may also do anything in it.
  return HasTransition(CurrentStep(), events::otherWindow) || Ignores(CurrentStep(), events::otherWindow);
}

bool Course::HandleWindowOpened(std::string_view name) {
  return LookUp(name) || LookUp(events::otherWindow);
}

void Course::HandleWindowClosed(std::string_view name) {
  const bool isListed = LookUp(std::string(name) + " closed");
  // While waiting for a level, follow the player to whatever screen the closed window reveals.
  if (!isListed && CurrentStep().kind == Kind::Waits) LookUp(context.CurrentScreen());
}

void Course::ReachLevel() {
  const bool isInLesson = CurrentStep().kind != Kind::Waits;
  if (isInLesson)
    state.owesLevelUp = true;
  else
    context.ShowLevelUp();
}

// Going from step to step

// Looks the event up in the current step, and does what is listed for it. Returns false if nothing is.
bool Course::LookUp(std::string_view event) {
  for (const Transition& transition : CurrentStep().transitions) {
    if (transition.event == event && context.Check(transition.when)) {
      Follow(transition);
      return true;
    }
  }
  return Ignores(CurrentStep(), event);
}

void Course::Follow(const Transition& transition) {
  const bool staysHere = transition.to == CurrentStep().name;
  if (staysHere) return;

  const bool endsReport = CurrentStep().kind == Kind::OfflineReport;
  const bool endsDetour = transition.to == destinations::interruptedStep;
  Enter(SkipKnownSteps(Destination(transition)));

  // Meanwhile, the player may have gone to another screen. The new step hasn't received an event for that.
  if (endsReport || endsDetour) LookUp(context.CurrentScreen());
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

  context.OpenGatesAndGive(step);
  const bool isAlreadyOver = state.step != index;  // the gift has opened a screen that led to another step
  if (isAlreadyOver) return;
  context.SaveAndShow(step);

  if (step.kind == Kind::Waits)
    StartLessonIfLevelReached();
  else
    LookUp(events::immediately);
}

void Course::StartLessonIfLevelReached() {
  if (state.owesLevelUp) {
    // The popup comes first. It is a detour: when it is closed, the waiting step begins again, and then the lesson.
    state.owesLevelUp = false;
    context.ShowLevelUp();
    return;
  }
  if (context.Level() >= CurrentStep().level) LookUp(events::levelReached);
}

}  // namespace tutorial
