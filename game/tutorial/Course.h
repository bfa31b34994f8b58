#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

// The player and his game, as far as the lessons have to know them.
class Pupil {
 public:
  virtual ~Pupil() = default;
  virtual int Level() const = 0;
  virtual bool Is(Fact fact) const = 0;
  virtual std::string Where() const = 0;     // the name of the topmost window, or "Ingame"
  virtual std::string Stage() const = 0;     // where an earlier start has come to
  virtual void Begin(const Step& step) = 0;  // does, gives and saves what belongs to it
  virtual void ShowLevelUp() = 0;
};

// Leads a pupil from step to step by what it hears.
class Course {
 public:
  // All of it that changes
  struct Place {
    size_t step = 0, left = 0;  // the step that he is at, and the one that he left for a moment
    bool owesLevelUp = false;   // reached in the middle of a lesson, which has put off the news
    auto operator<=>(const Place&) const = default;
  };

  // It begins at the step of that name.
  Course(const std::vector<Step>& steps, std::string_view first, Pupil& pupil);

  const Step& Now() const { return steps[at.step]; }
  int Id() const;  // by which gates go: for a moment aside it is that of the step that was left

  // Whether the step has expected it, or is ready for anything. Of what it hasn't expected, only a window that opens
  // leads him elsewhere.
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
