#include "game/tutorial/Lesson.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/app/Told.h"

namespace tutorial {

using namespace app::told;

Lesson& Lesson::Step(int id, std::string_view name) {
  const bool isOfAnother = name.find('.') != std::string_view::npos;
  std::string full = isOfAnother ? std::string(name) : prefix + std::string(name);
  if (!steps.empty()) {
    for (Way& way : Last().ways)
      if (way.to == next) way.to = full;
  }
  steps.push_back({.id = id, .name = std::move(full)});
  return *this;
}

Lesson& Lesson::Wait(int id, std::string_view name, int forLevel, std::string_view to) {
  Step(id, name).Deadly().On(level, to);
  On("LevelUp", "AwaitingClosingLevelupWindow").On("SpecialOffer", "AwaitingClosingSpecialOfferWindow");
  Stay({NoOffer});
  Last().kind = Kind::Waits;
  Last().level = forLevel;
  return *this;
}

Lesson& Lesson::Summary(int id, std::string_view text) {
  Step(id, "Summary").Say(text);
  Last().kind = Kind::Summary;
  return *this;
}

Lesson& Lesson::Away(int id, std::string_view name, std::string_view to) {
  Step(id, name).On({NothingFromAway, "OfflineProgress closed"}, to).Stay({"OfflineProgress"});
  Last().kind = Kind::Away;
  return *this;
}

Lesson& Lesson::Rate(int id, std::string_view to) {
  return Step(id, "Rateus").Give(Gift::Question).On(GameRated, to).Stay({"Ingame"});
}

Lesson& Lesson::Fight(int id, std::string_view to) {
  return Step(id, fight).Deadly().On({"BossDefeated closed", "DefeatedInterface closed"}, to).Stay({otherWindow});
}

Lesson& Lesson::Begin(const Beginning& at) {
  constexpr const char* strayed = "AwaitingRetutnIngameOrMenu";
  const std::string name = fmt::format("AwaitingLevel{}", at.level);
  const std::string hall = at.screen.empty() ? name : name + "Menu", run = name + "Ingame";
  const std::string elsewhere = name + "IngameOrMenu";
  const auto follow = [&] {
    On("MainMenu", hall).On("Ingame", run);
    if (!at.screen.empty()) On(at.screen, name);
    Stay({BagPressed}).On(otherWindow, elsewhere);
  };

  Wait(at.ids.hall, hall, at.level, at.first);
  follow();
  Wait(at.ids.run, run, at.level, at.leave).SaveForAll("AwaitOfflineResult");
  On({"BossDefeated", PortalUsed}, fight);
  follow();
  if (!at.screen.empty()) {
    Wait(at.ids.screen, name, at.level, at.there);
    follow();
  }
  // Reaching the level isn't enough here: the lesson starts once the player is back on a screen that it knows.
  Wait(at.ids.elsewhere, elsewhere, at.level, stay);
  follow();
  Fight(at.ids.boss, run);

  Step(at.ids.leave, at.leave).Finger(at.isInBag ? bag : door).On("MainMenu", at.first);
  if (!at.text.empty()) Say(at.text);
  if (at.isInBag) On("Equipment", at.screen == "Equipment" ? at.there : at.first);
  On(PortalUsed, fight).Stay({"Ingame", BagPressed});
  On(otherWindow, strayed);
  Step(at.ids.strayed, strayed).On("MainMenu", at.first).On("Ingame", at.leave);
  if (!at.screen.empty()) On(at.screen, at.there);
  return Stay({otherWindow});
}

// Settings of the step added last

Lesson& Lesson::Finger(std::string_view control) {
  Last().kind = Kind::Points;
  Last().control = control;
  return *this;
}
Lesson& Lesson::Dark(std::string_view control) {
  Last().isDark = true;
  return Finger(control);
}
Lesson& Lesson::Say(std::string_view text, Side side) {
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
Lesson& Lesson::Save(std::string_view stage) {
  Last().saved = stage;
  return *this;
}
Lesson& Lesson::SaveForAll(std::string_view stage) {
  Last().savedForAll = stage;
  return Save(stage);
}
Lesson& Lesson::Deadly() {
  Last().isDeadly = true;
  return *this;
}
Lesson& Lesson::Opens(app::Gate gate) {
  Last().opens.push_back(gate);
  return *this;
}
Lesson& Lesson::Opens(app::Gate gate, std::string_view step) {
  steps[PlaceOf(Full(step), steps)].opens.push_back(gate);
  return *this;
}
Lesson& Lesson::Closes(app::Gate gate) {
  Last().closes.push_back(gate);
  return *this;
}
Lesson& Lesson::On(std::string_view event, std::string_view to, Fact when) {
  Last().ways.push_back({event, std::string(to), when});
  return *this;
}
Lesson& Lesson::On(std::initializer_list<std::string_view> events, std::string_view to) {
  for (std::string_view event : events) On(event, to);
  return *this;
}

std::string Lesson::Full(std::string_view name) const {
  const std::string own = prefix + std::string(name);
  return std::ranges::find(steps, own, &tutorial::Step::name) == steps.end() ? std::string(name) : own;
}

std::vector<tutorial::Step> Lesson::Steps() const {
  std::vector<tutorial::Step> all = steps;
  for (tutorial::Step& step : all) {
    step.saved = Full(step.saved);
    step.savedForAll = Full(step.savedForAll);
    for (Way& way : step.ways) way.to = Full(way.to);
  }
  return all;
}

}  // namespace tutorial
