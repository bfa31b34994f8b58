#include "game/tutorial/Course.h"

#include <algorithm>
#include <utility>

namespace tutorial {

static bool IsAside(const Step& step) {
  return std::ranges::find(step.ways, back, &Way::to) != step.ways.end();
}

Course::Course(const std::vector<Step>& steps, std::string_view first, Pupil& pupil) : steps(steps), pupil(pupil) {
  at.step = PlaceOf(first, steps);
}

int Course::Id() const {
  const bool isNowhere = IsAside(Now()) && Now().id < 0;
  return isNowhere ? steps[at.left].id : Now().id;
}

void Course::Enter(size_t place) {
  if (IsAside(steps[place]) && !IsAside(Now())) at.left = at.step;
  at.step = place;
  const Step& step = steps[place];
  // A player who already knows the lesson skips it, including its gifts.
  for (const Way& way : step.ways) {
    if (way.event == atOnce && way.when != Fact::Always && pupil.Is(way.when)) return Take(way);
  }
  pupil.Begin(step);
  if (at.step != place) return;  // Begin has already moved on
  if (step.kind == Kind::Waits && std::exchange(at.owesLevelUp, false)) return pupil.ShowLevelUp();
  const bool isReached = step.kind == Kind::Waits && pupil.Level() >= step.level;
  Follow(isReached ? level : atOnce);
}

bool Course::Hear(std::string_view event) {
  return Follow(event) || std::ranges::find(Now().ways, otherWindow, &Way::event) != Now().ways.end();
}

void Course::ReachLevel() {
  at.owesLevelUp = Now().kind != Kind::Waits;
  if (!at.owesLevelUp) pupil.ShowLevelUp();
}

// While waiting for a level, follow the player to whatever screen the closed window reveals.
void Course::HearOfClosing(std::string_view name) {
  if (!Follow(std::string(name) + " closed") && Now().kind == Kind::Waits) Follow(pupil.Where());
}

bool Course::Follow(std::string_view event) {
  const auto leads = [&](const Way& way) { return way.event == event && pupil.Is(way.when); };
  const auto way = std::ranges::find_if(Now().ways, leads);
  if (way == Now().ways.end()) return false;
  Take(*way);
  return true;
}

void Course::Take(const Way& way) {
  if (way.to == stay || way.to == Now().name) return;
  const bool wasAway = Now().kind == Kind::Away || way.to == back;
  if (way.to == back)
    Enter(at.left);
  else
    Enter(way.to == saved ? PlaceOf(pupil.Stage(), steps) : way.goal);
  if (wasAway) Follow(pupil.Where());  // the player may be on another screen by now
}

}  // namespace tutorial
