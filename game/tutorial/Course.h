#pragma once
#include <string>

#include "game/tutorial/Step.h"

namespace tutorial {

class TutorialContext;

// Moves the player from step to step through the lessons. Whatever happens in the game, such as a window that opens, is
// an event. If the current step has a transition for it, the next step begins. Otherwise, nothing changes.
//
// Apart from the steps of the lessons, there are:
//
// - Waiting steps: between two lessons, the player plays freely until the hero has reached the level of the next one.
//   Each place has its own waiting step, for example one for the dungeon and one for the hall.
// - Detours: the player does something else for a moment, such as reading a popup. Then the step before begins again.
//
// For example, if the next lesson starts at level 8:
//
//   waiting step   The hero reaches level 8, and a popup opens to celebrate that.
//   detour         The player closes the popup.
//   waiting step   It begins again. The hero has level 8 by now, so it is over immediately.
//   lesson         The first step begins.
class Course {
 public:
  Course(const std::vector<Step>& steps, TutorialContext& context);  // begins with the first step: the game loads
  void ResumeAfterLoading(StepId id);  // loading is a detour, too; this sets the step to which it leads back

  // Call these when something has happened. They return false if the current step has no transition for it.
  bool HandleWindowOpened(std::string_view name);
  void HandleWindowClosed(std::string_view name);
  bool Handle(std::string_view event);  // anything else

  int Progress() const;  // how far the player has come, as the number of a step

  const Step* current;
  const Step* interrupted;  // during a detour, the step before it

 private:
  const Step* FindNext(std::string_view event) const;
  void Begin(const Step& step);

  const std::vector<Step>& steps;
  TutorialContext& context;
};

// What the course needs from the game
class TutorialContext {
 public:
  virtual ~TutorialContext() = default;
  virtual int Level() const = 0;  // of the hero
  virtual bool Check(Condition condition) const = 0;
  virtual std::string CurrentScreen() const = 0;  // the topmost window's name, or "Ingame" if a run has none open

  // Does everything that the step needs when it begins. If that opens a window, the course handles it immediately. So
  // the next step may already have begun when this returns.
  virtual void BeginStep(const Step& step) = 0;
};

const Step& FindStep(StepId id, const std::vector<Step>& steps);  // throws if there is none

}  // namespace tutorial
