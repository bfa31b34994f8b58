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
// - Detours: the player does something else for a moment, such as reading a popup. Then the interrupted step begins
//   again.
//
// For example, if the next lesson starts at level 8:
//
//   waiting step   The hero reaches level 8. First, a popup opens to celebrate that.
//   detour         The player closes the popup.
//   waiting step   It begins again. The hero already has level 8, so it is over immediately.
//   lesson         The first step begins.
class Course {
 public:
  // Each session starts with a detour, too: the game loads. Then the tutorial goes on with the step that was saved.
  Course(const std::vector<Step>& steps, TutorialContext& context);
  void ResumeAfterLoading(StepId saved);  // call this before loading ends; changes nothing for new players

  const Step& CurrentStep() const { return detour ? *detour : *step; }
  int Progress() const;  // how far the player has come, as the number of a step

  // Call these when something has happened. False means that the current step has no transition for it.
  bool Handle(std::string_view event);
  bool HandleWindowOpened(std::string_view name);
  void HandleWindowClosed(std::string_view name);

  const Step* step = nullptr;  // during a detour, the step that it interrupts; null before the first one
  const Step* detour;          // null if there is none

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
  virtual int Level() const = 0;  // of the hero
  virtual bool Check(Condition condition) const = 0;
  virtual std::string CurrentScreen() const = 0;  // the topmost window's name, or "Ingame" if a run has none open

  // Does everything that the step needs when it begins. That may open a window, which is an event like any other. So
  // the next step may already have begun when this returns.
  virtual void BeginStep(const Step& step) = 0;
};

const Step& FindStep(StepId id, const std::vector<Step>& steps);  // throws if there is none

}  // namespace tutorial
