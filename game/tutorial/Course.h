#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

// The player and their game, as far as the lessons need to know them.
class Pupil {
 public:
  virtual ~Pupil() = default;
  virtual int Level() const = 0;
  virtual bool Is(Fact fact) const = 0;
  virtual std::string Where() const = 0;     // the topmost window's name, or "Ingame" if a run has none open
  virtual std::string Stage() const = 0;     // name of the step at which to resume a saved tutorial
  virtual void Begin(const Step& step) = 0;  // carries out the step's effects, gifts and saving
  virtual void ShowLevelUp() = 0;
};

// Moves a pupil from step to step in response to events.
class Course {
 public:
  // The complete mutable state
  struct Place {
    size_t step = 0, left = 0;  // the current step, and the one to return to after a detour
    bool owesLevelUp = false;   // reached a level mid-lesson, so the level-up popup is still due
    auto operator<=>(const Place&) const = default;
  };

  // Starts at the step called `first`.
  Course(const std::vector<Step>& steps, std::string_view first, Pupil& pupil);

  const Step& Now() const { return steps[at.step]; }
  // Decides which gates are open. A detour with a negative id uses that of the step it interrupted.
  int Id() const;

  // Returns whether the step expects the event, or accepts any. Unexpected events never change the step, except when a
  // window opens.
  bool Hear(std::string_view event);
  bool HearOfWindow(std::string_view name) { return Follow(name) || Follow(otherWindow); }
  void HearOfClosing(std::string_view name);
  void ReachLevel();

  Place at;

 private:
  void Enter(size_t place);
  bool Follow(std::string_view event);
  void Take(const Way& way);

  const std::vector<Step>& steps;
  Pupil& pupil;
};

}  // namespace tutorial
