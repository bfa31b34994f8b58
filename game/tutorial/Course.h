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
  virtual std::string SavedStep() const = 0;      // name of the step at which to resume a saved tutorial
  virtual void Begin(const Step& step) = 0;       // carries out the step's effects, gifts and saving
  virtual void ShowLevelUp() = 0;
};

// Moves the player from step to step. It receives events from the game, such as a window that opens. If the current
// step has a transition for an event, the next step begins.
//
// Two rules go beyond that:
// - Some steps are detours: they interrupt another step, for example while a popup is open, and then lead back to it.
// - The popup that celebrates a new level would disturb a lesson. So it is only shown between lessons, while a step
//   waits for a level. If the hero reaches a level during a lesson, the popup follows as soon as the lesson is over.
class Course {
 public:
  // Everything that changes
  struct State {
    size_t step = 0;           // the current step
    size_t interrupted = 0;    // during a detour, the step to return to
    bool owesLevelUp = false;  // the level-up popup has yet to be shown
    auto operator<=>(const State&) const = default;
  };

  // Starts at the step called `first`.
  Course(const std::vector<Step>& steps, std::string_view first, TutorialContext& context);

  const Step& CurrentStep() const { return steps[state.step]; }
  // How far the player has come, which decides which gates are open (see `GateRange`). That is the id of the current
  // step. Popups can interrupt any step, so they have negative ids, and the id of the interrupted step counts.
  int Id() const;

  // Call these when something has happened. They return false if the current step didn't expect it.
  bool Handle(std::string_view event);
  bool HandleWindowOpened(std::string_view name);
  void HandleWindowClosed(std::string_view name);
  void ReachLevel();

  State state;

 private:
  // Follows the current step's transition for this event. Returns false if the step doesn't list the event at all.
  bool React(std::string_view event);
  void Follow(const Transition& transition);
  size_t Destination(const Transition& transition) const;
  size_t SkipKnownSteps(size_t index) const;
  void Enter(size_t index);
  void CheckLevel();

  const std::vector<Step>& steps;
  TutorialContext& context;
};

}  // namespace tutorial
