#pragma once
#include <string>

#include "game/tutorial/Step.h"

namespace tutorial {

class TutorialContext;

// Leads the player from step to step through the lessons. One step is current. Whatever happens in the game is an
// event, for example that a window opens. If the current step has a transition for the event, another step begins.
// Otherwise, nothing changes.
//
// Between two lessons, a waiting step lets the player play freely until the hero has reached the level of the next one.
// If that is level 8, for example:
//
//   waiting step   The hero reaches level 8. First, a popup opens to celebrate that.
//                  The player closes the popup. They have seen that the hero has level 8, so the step is over.
//   lesson         The first step begins.
class Course {
 public:
  Course(const std::vector<Step>& steps, TutorialContext& context);

  // Each session starts with the step `loading`, as if that had interrupted the step that was saved.
  void ResumeAfterLoading(StepId saved);

  const Step& CurrentStep() const { return *current; }
  int Progress() const;  // how far the player has come, as the number of a step

  // Call these when something has happened.
  void Handle(std::string_view event);
  void HandleWindowClosed(std::string_view name);

  // The whole state. Only public so that tests can begin anywhere.
  const Step* current;
  const Step* interrupted = nullptr;  // the step that goes on after `loading`

 private:
  void Begin(const Step& next);
  void HandleSituation();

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

  // Does everything that the step needs when it begins.
  virtual void BeginStep(const Step& step) = 0;
};

const Step& FindStep(StepId id, const std::vector<Step>& steps);  // throws if there is none

}  // namespace tutorial
