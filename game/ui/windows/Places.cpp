#include "game/ui/windows/Places.h"

#include <algorithm>
#include <optional>

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/arena/Arena.h"
#include "game/model/account/SavedGame.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/wheel/Wheel.h"

namespace ui {

using app::App;
using app::Event;
using app::Feature;

namespace {

// The arena needs an account, and a game started directly in a fight has none.
const char* WhyArenaStaysClosed() {
  if (!app::Session<arena::Arena>().IsEnabled()) return "refusal_closed";
  return App::StartOptions().StartsInFight() ? "refusal_temporaryhero" : "";
}

// Lessons count for all heroes. So a second hero can go to most places immediately. But the monsters of some would kill
// younger heroes, so these have a first level as well.
struct Place {
  Event event;
  std::optional<Feature> feature{};               // opened by a lesson
  int (*firstLevel)() = nullptr;                  // that this hero needs
  const char* (*whyNever)() = [] { return ""; };  // the reason if it stays closed at any level
};

constexpr Place places[] = {
    {Event::ShowHall, Feature::Hall},
    {Event::LeaveResult, Feature::Hall},
    {Event::OpenBag, Feature::GearDuringRun},
    {Event::ShowEquipment, Feature::ItemsInBag},
    {Event::ShowInventory, Feature::ItemsInBag},
    {Event::ShowSkills, Feature::Skills},
    {Event::ShowCraft, Feature::Crafting},
    {Event::ShowShop, Feature::Shop},
    {Event::ShowTower, Feature::Tower, model::Tower::FirstLevel},
    {Event::ShowMaze, Feature::Maze, model::Maze::FirstLevel},
    {.event = Event::ShowInvasionPortals, .firstLevel = model::InvasionPortals::FirstLevel},
    {.event = Event::ShowWheel, .firstLevel = [] { return app::Session<wheel::Wheel>().FirstLevel(); }},
    {.event = Event::ShowArena,
     .firstLevel = [] { return app::Session<arena::Arena>().FirstLevel(); },
     .whyNever = WhyArenaStaysClosed},
};

}  // namespace

std::string Access::WhyNot() const {
  return isLevelTooLow ? engine::Translate("uilabel_menuview_fromlevelformat", firstLevel) : refusal;
}

Access FromLevel(int level, const char* otherReason) {
  const bool isTooLow = App::SavedGame().Hero().Level() < level;
  return {.firstLevel = level, .isLevelTooLow = isTooLow, .refusal = isTooLow ? "" : otherReason};
}

Access AccessTo(Feature feature) {
  const auto& gates = App::Service<app::Gates>();
  return gates.IsOpen(feature) ? Access() : FromLevel(gates.LevelOf(feature), "refusal_later");
}

Access AccessTo(Event event) {
  const auto* place = std::ranges::find(places, event, &Place::event);
  if (place == std::end(places)) return {};
  if (place->feature) {
    const Access byLesson = AccessTo(*place->feature);
    if (!byLesson.IsOpen()) return byLesson;
  }
  const Access atAnyLevel{.refusal = place->whyNever()};
  const bool dependsOnLevel = place->firstLevel && atAnyLevel.IsOpen();
  return dependsOnLevel ? FromLevel(place->firstLevel()) : atAnyLevel;
}

}  // namespace ui
