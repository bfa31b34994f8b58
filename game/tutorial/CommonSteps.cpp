#include "game/tutorial/CommonSteps.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/Lessons.h"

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

// The result of a fight is shown in one of these windows, depending on who has won.
Step WaitForBossFight(Step step, std::string_view next) {
  step.canDie = true;
  AddTransitions(step, {{"BossDefeated closed", next}, {"DefeatedInterface closed", next}});
  AddIgnored(step, {otherWindow});
  return step;
}

Step AskForRating(Step step, std::string_view next) {
  step.gift = Gift::AskForRating;
  AddTransitions(step, {{RatingClosed, next}});
  AddIgnored(step, {inDungeon});
  return step;
}

std::vector<Step> LeadToHall(const WayToHall& way, std::string_view firstStep, std::string_view afterBossFight) {
  Step leaveRun = way.leaveRun;
  AddTransitions(leaveRun,
                 {{inHall, firstStep}, {PortalUsed, way.bossFight.name}, {otherWindow, way.wrongScreen.name}});
  AddIgnored(leaveRun, {inDungeon, BagPressed});

  Step wrongScreen = way.wrongScreen;
  AddTransitions(wrongScreen, {{inHall, firstStep}, {inDungeon, leaveRun.name}});
  AddIgnored(wrongScreen, {otherWindow});

  return {leaveRun, wrongScreen, WaitForBossFight(way.bossFight, afterBossFight)};
}

// One step for each place where the player may be
static std::vector<Step> WaitForLevelAnywhere(const LevelStart& start) {
  Step waitInHall = WaitForLevel(start.level, start.waitInHall);
  AddTransitions(waitInHall, {{levelReached, start.firstStep}});

  Step waitInRun = WaitForLevel(start.level, start.waitInRun);
  waitInRun.resumeAt = start.resume.name;
  waitInRun.countsForAllHeroes = true;
  // Usually, the player starts a boss fight by using the portal. If a fight was already going on when this step began,
  // only the window with its result opens.
  const std::string_view bossFight = start.wayToHall.bossFight.name;
  AddTransitions(waitInRun,
                 {{levelReached, start.wayToHall.leaveRun.name}, {PortalUsed, bossFight}, {"BossDefeated", bossFight}});

  const Step waitElsewhere = WaitForLevel(start.level, start.waitElsewhere);

  std::vector<Step> steps = {waitInHall, waitInRun, waitElsewhere};
  if (start.ownScreen) {
    Step waitOnOwnScreen = WaitForLevel(start.level, start.ownScreen->wait);
    AddTransitions(waitOnOwnScreen, {{levelReached, start.ownScreen->firstStep}});
    steps.push_back(waitOnOwnScreen);
  }

  // Each of them leads to the others, depending on where the player goes.
  for (Step& step : steps) {
    AddTransitions(step, {{inHall, waitInHall.name}, {inDungeon, waitInRun.name}, {otherWindow, waitElsewhere.name}});
    if (start.ownScreen) AddTransitions(step, {{start.ownScreen->window, start.ownScreen->wait.name}});
    AddIgnored(step, {BagPressed});
  }
  return steps;
}

std::vector<Step> StartAtLevel(const LevelStart& start) {
  WayToHall way = start.wayToHall;
  // On the way, the player may also come to the lesson's own screen.
  if (start.ownScreen) AddTransitions(way.wrongScreen, {{start.ownScreen->window, start.ownScreen->firstStep}});

  return Join({{WaitForOfflineReport(start.resume, start.waitInHall.name)},
               WaitForLevelAnywhere(start),
               LeadToHall(way, start.firstStep, start.waitInRun.name)});
}

}  // namespace tutorial
