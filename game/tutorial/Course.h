#pragma once
#include <string>

#include "game/tutorial/Step.h"

namespace tutorial {

class TutorialContext;

// Moves the player from step to step through the lessons. Whatever happens in the game, such as a window that opens, is
// an event. If the current step has a transition for it, another step begins. Otherwise, nothing changes.
//
// Apart from the steps of the lessons, there are:
//
// - Waiting steps: between two lessons, the player plays freely until the hero has reached the level of the next one.
//   Each place has its own waiting step, for example one for the dungeon and one for the hall.
// - Detours: the player does something else for a moment, such as reading a popup. Then the tutorial goes back to the
//   step before, which begins again.
//
// A popup celebrates each new level. In a lesson, it would disturb the player, so it opens in the next waiting step.
// For example, if the next lesson starts at level 8:
//
//   lesson           The hero reaches level 8. The course owes the player the popup.
//   waiting step     The lesson is over, and the popup opens. That is a detour.
//   detour           The player closes the popup. The waiting step begins again.
//   waiting step     No popup is owed any more, and the hero has reached level 8. The next lesson starts.
class Course {
 public:
  // Everything that changes
  struct State {
    size_t step = 0;           // index of the current step
    size_t interrupted = 0;    // during a detour, index of the step before it
    bool owesLevelUp = false;  // the popup for a new level has yet to be shown
    auto operator<=>(const State&) const = default;
  };

  // Starts with the first step, during which the game loads. That is a detour, too.
  Course(const std::vector<Step>& steps, TutorialContext& context);
  void ResumeAfterLoading(StepId id);  // sets the step to which that detour leads back

  const Step& CurrentStep() const { return steps[state.step]; }
  int Progress() const;  // how far the player has come, as the number of a step

  // Call these when something has happened. They return whether the current step has a transition for it.
  bool Handle(std::string_view event);
  bool HandleWindowOpened(std::string_view name);
  void HandleWindowClosed(std::string_view name);
  void ReachLevel();

  State state;

 private:
  size_t FindStep(StepId id) const;
  void GoTo(size_t next);
  void ContinueIfOver();

  const std::vector<Step>& steps;
  TutorialContext& context;
};

// What the course needs from the game
class TutorialContext {
 public:
  virtual ~TutorialContext() = default;
  virtual int Level() const = 0;
  virtual bool Check(Condition condition) const = 0;
  virtual std::string CurrentScreen() const = 0;  // the topmost window's name, or "Ingame" if a run has none open

  // Does everything that the step needs when it begins. That may open a screen, and so lead to the next step
  // immediately.
  virtual void BeginStep(const Step& step) = 0;
  virtual void ShowLevelUp() = 0;  // opens the popup that celebrates a new level
};

size_t IndexOf(StepId id, const std::vector<Step>& steps);  // throws if there is none

}  // namespace tutorial
