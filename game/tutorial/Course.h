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

// Moves the player from step to step in response to events. A detour is a step that interrupts another one and leads
// back to it, for example while a popup is open.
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
  // The id of the current step, which decides which gates are open (see `GateRange`). A detour with a negative id uses
  // that of the step it interrupted.
  int Id() const;

  // These follow the step's transition for an event, if it has one. They return false if the event was unexpected.
  bool Handle(std::string_view event);  // steps that allow any other window also expect any event
  bool HandleWindowOpened(std::string_view name) { return TryTransition(name) || TryTransition(events::otherWindow); }
  void HandleWindowClosed(std::string_view name);
  void ReachLevel();  // shows the level-up popup, if necessary once the lesson is over

  State state;

 private:
  // Returns false if no transition applies. The next step may immediately lead on to another.
  bool TryTransition(std::string_view event);
  size_t Destination(const Transition& transition) const;
  void Enter(size_t index);

  const std::vector<Step>& steps;
  TutorialContext& context;
};

}  // namespace tutorial
