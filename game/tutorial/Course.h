#pragma once
#include <string>

#include "game/tutorial/Step.h"

namespace tutorial {

class TutorialContext;

// Leads the player from step to step through the lessons. One step is current. Whatever happens in the game is an
// event, for example that a window opens. If the current step has a transition for the event, another step begins.
// Otherwise, nothing changes.
//
// Between two lessons, there are waiting steps. The player plays freely until the hero has reached the level of the
// next lesson. Each place has its own waiting step, for example one for the dungeon and one for the hall.
//
// A detour interrupts a step, for example because the player reads a popup. Then the interrupted step begins again.
// This is what happens if the next lesson starts at level 8:
//
//   waiting step   The hero reaches level 8. First, a popup opens to celebrate that.
//   detour         The player closes the popup.
//   waiting step   It begins again. The player has seen that the hero has level 8, so it is over immediately.
//   lesson         The first step begins.
class Course {
 public:
  Course(const std::vector<Step>& steps, TutorialContext& context);

  // Each session starts with the step `loading`, as if that had interrupted the step that was saved.
  void ResumeAfterLoading(StepId saved);

  const Step& CurrentStep() const { return *current; }
  int Progress() const;  // how far the player has come, as the number of a step

  // Call these when something has happened. False means that the current step has no transition for it.
  bool Handle(std::string_view event);
  bool HandleWindowOpened(std::string_view name);
  void HandleWindowClosed(std::string_view name);

  const Step* current;
  const Step* interrupted = nullptr;  // during a detour, the step to which it leads back

 private:
  const Step* FindNext(std::string_view event) const;
  void Begin(const Step& next);

  const std::vector<Step>& steps;
  TutorialContext& context;
};

// What the course needs from the game
class TutorialContext {
 public:
  virtual ~TutorialContext() = default;
  // The hero's level in the last popup for a new one. Waiting steps wait for that, so that a lesson never comes first.
  virtual int SeenLevel() const = 0;
  virtual bool Check(Condition condition) const = 0;

  // The name of the topmost window, or "Ingame" if a run has none open. As an event, it means that the player has come
  // there.
  virtual std::string CurrentScreen() const = 0;

  // Does everything that the step needs when it begins. That may open a window, which is an event like any other. So
  // the next step may already have begun when this returns.
  virtual void BeginStep(const Step& step) = 0;
};

const Step& FindStep(StepId id, const std::vector<Step>& steps);  // throws if there is none

}  // namespace tutorial
