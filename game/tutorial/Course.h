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
  // A new step begins with these two. The gift may open a screen that immediately leads to yet another step. Then only
  // that one is saved and shown.
  virtual void OpenGatesAndGive(const Step& step) = 0;
  virtual void SaveAndShow(const Step& step) = 0;
  virtual void ShowLevelUp() = 0;  // opens the popup that celebrates a new level
};

// Moves the player from step to step. Whenever something happens in the game, such as a window that opens, the course
// gets it as an event and looks it up in the current step:
// - If the step has a transition for the event, the next step begins.
// - If the step ignores the event, nothing changes.
// - If the step doesn't list the event at all, nothing changes either, but the event is reported as unexpected.
//
// Two rules go beyond that:
// - A detour is a step that interrupts another one, for example while a popup is open, and then leads back to it.
// - The popup for a new level would disturb a lesson. If the hero reaches a level during one, the popup waits until the
//   lesson is over.
class Course {
 public:
  // Everything that changes
  struct State {
    size_t step = 0;           // the current step
    size_t interrupted = 0;    // during a detour, the step to return to
    bool owesLevelUp = false;  // the popup for a new level has yet to be shown
    auto operator<=>(const State&) const = default;
  };

  // Starts at the step called `first`.
  Course(const std::vector<Step>& steps, std::string_view first, TutorialContext& context);

  const Step& CurrentStep() const { return steps[state.step]; }
  // How far the player has come, as the id of a step. It decides which gates are open (see `GateRange`).
  int Progress() const;

  // Call these when something has happened. They return false if the current step didn't expect it.
  bool Handle(std::string_view event);
  bool HandleWindowOpened(std::string_view name);
  void HandleWindowClosed(std::string_view name);
  void ReachLevel();

  State state;

 private:
  bool LookUp(std::string_view event);
  void Follow(const Transition& transition);
  size_t Destination(const Transition& transition) const;
  size_t SkipKnownSteps(size_t index) const;
  void Enter(size_t index);
  void StartLessonIfLevelReached();

  const std::vector<Step>& steps;
  TutorialContext& context;
};

}  // namespace tutorial
