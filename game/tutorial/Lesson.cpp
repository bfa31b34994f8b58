/*
 * Builds a lesson as a list of steps through chained calls. `Step` appends a step, and setters
 * such as `On`, `Say` and `Save` change the one added last, so they must follow the call that adds
 * it. `Wait`, `Summary`, `Fight` and `Begin` combine these calls into recurring steps or whole
 * sequences. Targets are kept as given until `Steps` completes them with the lesson's prefix,
 * which lets a step lead to one that is added later.
 */
#include "game/tutorial/Lesson.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/app/PlayerActions.h"

namespace tutorial {

using namespace app::actions;
using namespace destinations;
using namespace events;

// A name with a dot counts as complete, and any other gets the lesson's prefix.
Lesson& Lesson::Step(int id, std::string_view name) {
  const bool isFullName = name.find('.') != std::string_view::npos;
  std::string fullName = isFullName ? std::string(name) : prefix + std::string(name);
  // The new step is what `next` meant in the step before it. This has to run before `push_back`,
  // while `Last()` is still that previous step.
  if (!steps.empty()) {
    for (Transition& transition : Last().transitions)
      if (transition.to == next) transition.to = fullName;
  }
  steps.push_back({.id = id, .name = std::move(fullName)});
  return *this;
}

Lesson& Lesson::Wait(int id, std::string_view name, int forLevel, std::string_view to) {
  Step(id, name).CanDie().On(levelReached, to);
  On("LevelUp", "AwaitingClosingLevelupWindow").On("SpecialOffer", "AwaitingClosingSpecialOfferWindow");
  Stay({NoOffer});
  Last().kind = Kind::Waits;
  Last().level = forLevel;
  return *this;
}

Lesson& Lesson::Summary(int id, std::string_view text) {
  Step(id, "Summary").Say(text);
  // Has to come after `Say`, which turns a plain step into `Kind::Points`.
  Last().kind = Kind::Summary;
  return *this;
}

Lesson& Lesson::OfflineReport(int id, std::string_view name, std::string_view to) {
  Step(id, name).On({NoOfflineProgress, "OfflineProgress closed"}, to).Stay({"OfflineProgress"});
  Last().kind = Kind::OfflineReport;
  return *this;
}

Lesson& Lesson::Rate(int id, std::string_view to) {
  return Step(id, "Rateus").Give(Gift::AskForRating).On(RatingClosed, to).Stay({"Ingame"});
}

// Winning and losing both lead to `to`, once the window with the result is closed.
Lesson& Lesson::Fight(int id, std::string_view to) {
  return Step(id, fight).CanDie().On({"BossDefeated closed", "DefeatedInterface closed"}, to).Stay({otherWindow});
}

// Adds the waiting steps, the boss fight and the way out of the dungeon. Targets in `beginning`
// should be names: `next` would turn into whichever step is added here afterwards.
Lesson& Lesson::Begin(const Beginning& beginning) {
  constexpr const char* strayed = "AwaitingRetutnIngameOrMenu";
  const std::string name = fmt::format("AwaitingLevel{}", beginning.level);
  // For level 10 with a screen, the hall's step is `AwaitingLevel10Menu`, the dungeon's
  // `AwaitingLevel10Ingame`, and the screen's own `AwaitingLevel10`. Without a screen, the hall's
  // step takes that short name.
  const std::string hall = beginning.screen.empty() ? name : name + "Menu", run = name + "Ingame";
  const std::string elsewhere = name + "IngameOrMenu";
  // Moves between the waiting steps as the player changes places. It applies to the step added
  // last, so it is called right after each `Wait`.
  const auto followPlayer = [&] {
    On("MainMenu", hall).On("Ingame", run);
    if (!beginning.screen.empty()) On(beginning.screen, name);
    Stay({BagPressed}).On(otherWindow, elsewhere);
  };

  Wait(beginning.ids.hall, hall, beginning.level, beginning.first);
  followPlayer();
  Wait(beginning.ids.run, run, beginning.level, beginning.leave).SaveForAll("AwaitOfflineResult");
  On({"BossDefeated", PortalUsed}, fight);
  followPlayer();
  if (!beginning.screen.empty()) {
    Wait(beginning.ids.screen, name, beginning.level, beginning.firstOnScreen);
    followPlayer();
  }
  // Reaching the level isn't enough here: the lesson starts once the player is back on a screen that it knows.
  Wait(beginning.ids.elsewhere, elsewhere, beginning.level, stay);
  followPlayer();
  Fight(beginning.ids.boss, run);

  Step(beginning.ids.leave, beginning.leave)
      .PointAt(beginning.leavesByInventory ? inventoryButton : exitButton)
      .On("MainMenu", beginning.first);
  if (!beginning.text.empty()) Say(beginning.text);
  // Leaving through the inventory may open the lesson's own screen directly. Then the steps that
  // lead there are skipped.
  if (beginning.leavesByInventory)
    On("Equipment", beginning.screen == "Equipment" ? beginning.firstOnScreen : beginning.first);
  On(PortalUsed, fight).Stay({"Ingame", BagPressed});
  On(otherWindow, strayed);
  // From the hall the lesson can start at once, but back in the dungeon the player must be led out
  // again.
  Step(beginning.ids.strayed, strayed).On("MainMenu", beginning.first).On("Ingame", beginning.leave);
  if (!beginning.screen.empty()) On(beginning.screen, beginning.firstOnScreen);
  return Stay({otherWindow});
}

// Settings of the step added last

Lesson& Lesson::PointAt(std::string_view control) {
  Last().kind = Kind::Points;
  Last().control = control;
  return *this;
}
Lesson& Lesson::Spotlight(std::string_view control) {
  Last().isDark = true;
  return PointAt(control);
}
Lesson& Lesson::Say(std::string_view text, Side side) {
  // Other kinds are kept, so a waiting step can have a text and still wait.
  if (Last().kind == Kind::Plain) Last().kind = Kind::Points;
  Last().text = text;
  Last().side = side;
  return *this;
}
Lesson& Lesson::Dismissible() {
  Last().isDismissible = true;
  return *this;
}
Lesson& Lesson::Give(Gift gift) {
  Last().gift = gift;
  return *this;
}
Lesson& Lesson::Save(std::string_view step) {
  Last().saved = step;
  return *this;
}
Lesson& Lesson::SaveForAll(std::string_view step) {
  // Sets both fields, so a different `Save` has to come after this call.
  Last().savedForAll = step;
  return Save(step);
}
Lesson& Lesson::CanDie() {
  Last().canDie = true;
  return *this;
}
Lesson& Lesson::Opens(app::Gate gate) {
  Last().opens.push_back(gate);
  return *this;
}
// Looks the step up immediately, unlike transitions, so it must have been added already.
Lesson& Lesson::Opens(app::Gate gate, std::string_view step) {
  steps[IndexOf(FullName(step), steps)].opens.push_back(gate);
  return *this;
}
Lesson& Lesson::Closes(app::Gate gate) {
  Last().closes.push_back(gate);
  return *this;
}
Lesson& Lesson::On(std::string_view event, std::string_view to, Condition when) {
  Last().transitions.push_back({event, std::string(to), when});
  return *this;
}
Lesson& Lesson::On(std::initializer_list<std::string_view> events, std::string_view to) {
  for (std::string_view event : events) On(event, to);
  return *this;
}

// The lesson's own steps take precedence. Anything else, such as the full name of another lesson's
// step, is returned unchanged.
std::string Lesson::FullName(std::string_view name) const {
  const std::string prefixed = prefix + std::string(name);
  const bool isOurs = std::ranges::find(steps, prefixed, &tutorial::Step::name) != steps.end();
  return isOurs ? prefixed : std::string(name);
}

std::vector<tutorial::Step> Lesson::Steps() const {
  // Works on a copy, so the lesson keeps its short names and can still be extended.
  std::vector<tutorial::Step> all = steps;
  for (tutorial::Step& step : all) {
    step.saved = FullName(step.saved);
    step.savedForAll = FullName(step.savedForAll);
    for (Transition& transition : step.transitions) transition.to = FullName(transition.to);
  }
  return all;
}

}  // namespace tutorial
