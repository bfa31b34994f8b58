#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

// The player and their game, as far as the lessons need to know them.
class TutorialContext {
 public:
  virtual ~TutorialContext() = default;
  virtual int Level() const = 0;
  virtual bool Check(Condition condition) const = 0;
  virtual std::string CurrentScreen() const = 0;  // the topmost window's name, or "Ingame" if a run has none open
  virtual std::string SavedStep() const = 0;      // name of the step at which to resume a saved tutorial
  virtual void Begin(const Step& step) = 0;       // carries out the step's effects, gifts and saving
  virtual void ShowLevelUp() = 0;
};

// Moves the player from step to step in response to events.
class Course {
 public:
  // The complete mutable state
  struct State {
    size_t step = 0, interrupted = 0;  // the current step, and the one to return to after a detour
    bool owesLevelUp = false;          // reached a level mid-lesson, so the level-up popup is still due
    auto operator<=>(const State&) const = default;
  };

  // Starts at the step called `first`.
  Course(const std::vector<Step>& steps, std::string_view first, TutorialContext& context);

  const Step& CurrentStep() const { return steps[state.step]; }
  // Decides which gates are open. A detour with a negative id uses that of the step it interrupted.
  int Id() const;

  // Returns whether the step expects the event, or accepts any. Unexpected events never change the step, except when a
  // window opens.
  bool Handle(std::string_view event);
  bool HandleWindowOpened(std::string_view name) { return TryTransition(name) || TryTransition(otherWindow); }
  void HandleWindowClosed(std::string_view name);
  void ReachLevel();

  State state;

 private:
  void Enter(size_t index);
  bool TryTransition(std::string_view event);
  void Take(const Transition& transition);

  const std::vector<Step>& steps;
  TutorialContext& context;
};

}  // namespace tutorial
