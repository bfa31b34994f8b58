#include "game/tutorial/Lessons.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"

namespace tutorial {

namespace {

using namespace events;
using namespace ids;

// Every session starts with `loading`. New players then choose a hero. The others come to the hall, from where their
// saved step leads them on.
std::vector<Step> Start() {
  return {{.id = loading, .transitions = {{"CharacterSelection", greet}, {InHall, savedStep}}}};
}

// Popups that may interrupt the player while they wait for the next lesson. They can follow each other.
std::vector<Step> Popups() {
  return {
      {.id = closeLevelUp,
       .kind = Kind::Popup,
       .canDie = true,
       .transitions = {{"LevelUp closed", interruptedStep}, {"SpecialOffer", closeSpecialOffer}}},
      {.id = closeSpecialOffer,
       .kind = Kind::Popup,
       .transitions = {{"SpecialOffer closed", interruptedStep}, {app::actions::NoOffer, interruptedStep}}},
  };
}

void AllowPopups(std::vector<Step>& steps) {
  for (Step& step : steps) {
    if (!step.WaitsForLevel()) continue;
    step.transitions.push_back({"LevelUp", closeLevelUp});
    step.transitions.push_back({"SpecialOffer", closeSpecialOffer});
  }
}

// After the last lesson, the tutorial waits for a level that no hero reaches.
std::vector<Step> End() {
  constexpr int unreachableLevel = 9999;
  Step resume = ReadOfflineReport(resumeAfterEnd, tutorialEnded);
  resume.isForAllHeroes = true;
  return {resume,
          {.id = tutorialEnded,
           .untilLevel = unreachableLevel,
           .resumeAt = resumeAfterEnd,
           .transitions = {{OtherWindow, tutorialEnded}}}};
}

}  // namespace

std::vector<Step> AllSteps() {
  std::vector<Step> steps = Join({Start(), Popups(), FirstLessons(), HallLessons(), End()});
  AllowPopups(steps);
  return steps;
}

}  // namespace tutorial
