#include "game/tutorial/CommonSteps.h"

#include "game/app/PlayerActions.h"

namespace tutorial {

using namespace app::actions;
using namespace events;

namespace {

void AddTransitions(Step& step, std::initializer_list<Transition> transitions) {
  step.transitions.insert(step.transitions.end(), transitions);
}

void AddIgnored(Step& step, std::initializer_list<std::string_view> events) {
  step.ignores.insert(step.ignores.end(), events);
}

}  // namespace

Step WaitForLevel(int level, Step step) {
  step.kind = Kind::Waits;
  step.level = level;
  step.canDie = true;
  AddTransitions(step,
                 {{"LevelUp", "AwaitingClosingLevelupWindow"}, {"SpecialOffer", "AwaitingClosingSpecialOfferWindow"}});
  AddIgnored(step, {NoOffer});
  return step;
}

Step WaitForOfflineReport(Step step, std::string_view next) {
  step.kind = Kind::OfflineReport;
  AddTransitions(step, {{NoOfflineProgress, next}, {"OfflineProgress closed", next}});
  AddIgnored(step, {"OfflineProgress"});
  return step;
}

Step WaitForBossFight(Step step, std::string_view next) {
  step.canDie = true;
  AddTransitions(step, {{"BossDefeated closed", next}, {"DefeatedInterface closed", next}});
  AddIgnored(step, {otherWindow});
  return step;
}

Step AskForRating(Step step, std::string_view next) {
  step.gift = Gift::AskForRating;
  AddTransitions(step, {{RatingClosed, next}});
  AddIgnored(step, {"Ingame"});
  return step;
}

// The steps that wait for the level, one for each kind of screen
static std::vector<Step> WaitingSteps(const LevelStart& start) {
  Step inHall = WaitForLevel(start.level, start.waitInHall);
  AddTransitions(inHall, {{levelReached, start.firstInHall}});

  Step inRun = WaitForLevel(start.level, start.waitInRun);
  AddTransitions(inRun, {{levelReached, start.leaveRun.name},
                         {PortalUsed, start.bossFight.name},
                         {"BossDefeated", start.bossFight.name}});

  // Reaching the level isn't enough here: the lesson starts once the player is back on a screen that it knows.
  Step elsewhere = WaitForLevel(start.level, start.waitElsewhere);

  std::vector<Step> steps = {inHall, inRun, elsewhere};
  if (start.ownScreen) {
    Step onOwnScreen = WaitForLevel(start.level, start.ownScreen->wait);
    AddTransitions(onOwnScreen, {{levelReached, start.ownScreen->first}});
    steps.push_back(onOwnScreen);
  }

  // Each of them leads to the others, depending on where the player goes.
  for (Step& step : steps) {
    AddTransitions(step, {{"MainMenu", inHall.name}, {"Ingame", inRun.name}, {otherWindow, elsewhere.name}});
    if (start.ownScreen) AddTransitions(step, {{start.ownScreen->window, start.ownScreen->wait.name}});
    AddIgnored(step, {BagPressed});
  }
  return steps;
}

std::vector<Step> StartAtLevel(const LevelStart& start) {
  std::vector<Step> steps = WaitingSteps(start);
  steps.push_back(WaitForBossFight(start.bossFight, start.waitInRun.name));

  Step leaveRun = start.leaveRun;
  AddTransitions(leaveRun, {{"MainMenu", start.firstInHall},
                            {PortalUsed, start.bossFight.name},
                            {otherWindow, start.returnFromElsewhere.name}});
  AddIgnored(leaveRun, {"Ingame", BagPressed});
  steps.push_back(leaveRun);

  Step returnFromElsewhere = start.returnFromElsewhere;
  AddTransitions(returnFromElsewhere, {{"MainMenu", start.firstInHall}, {"Ingame", leaveRun.name}});
  if (start.ownScreen) AddTransitions(returnFromElsewhere, {{start.ownScreen->window, start.ownScreen->first}});
  AddIgnored(returnFromElsewhere, {otherWindow});
  steps.push_back(returnFromElsewhere);
  return steps;
}

}  // namespace tutorial
