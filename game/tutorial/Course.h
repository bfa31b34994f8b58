#pragma once
#include <string>

#include "game/tutorial/Step.h"

namespace tutorial {

// The player and their game, as far as the lessons need to know them.
class TutorialContext {
 public:
  virtual ~TutorialContext() = default;
  virtual int Level() const = 0;
  virtual bool Check(Condition condition) const = 0;
  virtual std::string CurrentScreen() const = 0;  // the topmost window's name, or "Ingame" if a run has none open
  virtual StepId SavedStep() const = 0;           // the step at which to resume a saved tutorial
  // These two are called for each step that begins, in this order. If the gift opens a screen, that may already end the
  // step. Then it is neither saved nor shown.
  virtual void OpenGatesAndGive(const Step& step) = 0;
  virtual void SaveAndShow(const Step& step) = 0;
  virtual void ShowLevelUp() = 0;  // opens the popup that celebrates a new level
};

// Moves the player from step to step. Whatever happens in the game, such as a window that opens, is an event. If the
// current step has a transition for it, the next step begins. Otherwise, nothing changes.
//
// Two rules go beyond that:
// - A detour interrupts a step, and then leads back to it. If one detour follows another, both lead back to the step
//   before the first.
// - The popup for a new level would disturb a lesson. If the hero reaches a level during one, the popup is shown when
//   the lesson is over: when the next step begins that waits for a level.
class Course {
 public:
  // Everything that changes
  struct State {
    size_t step = 0;           // index of the current step
    size_t interrupted = 0;    // during a detour, index of the step to return to
    bool owesLevelUp = false;  // the popup for a new level has yet to be shown
    auto operator<=>(const State&) const = default;
  };

  Course(const std::vector<Step>& steps, TutorialContext& context);  // starts with the first step

  const Step& CurrentStep() const { return steps[state.step]; }
  int Progress() const;  // how far the player has come, as the number of a step

  // Call these when something has happened. They return whether the current step has a transition for it.
  bool Handle(std::string_view event);
  bool HandleWindowOpened(std::string_view name);
  void HandleWindowClosed(std::string_view name);
  void ReachLevel();

  State state;

 private:
  size_t FindNext(StepId id) const;
  void Begin(size_t index);

  const std::vector<Step>& steps;
  TutorialContext& context;
};

size_t IndexOf(StepId id, const std::vector<Step>& steps);  // throws if there is none

}  // namespace tutorial
