/*
 * Looks up the destructible items of the hero's current room afresh for each use, so no pointer to
 * an item is kept between frames. The markers, the count and the breaking all share that search.
 */
#include "game/devtools/panels/ThingsPanel.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/render/drawing/DebugLines.h"
#include "engine/ui/DeveloperGui.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/world/items/RoomItem.h"
#include "game/world/rooms/Room.h"

namespace devtools {

using engine::DebugLines;
using world::RoomItem;

std::vector<RoomItem*> ThingsPanel::Find() {
  std::vector<RoomItem*> found;
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  // Without a location, a hero or a current room the result is empty, so callers need no checks of
  // their own.
  if (!app::App::Game().isInLocation || !hero || !hero->CurrentRoom()) return found;
  for (const auto& slot : hero->CurrentRoom()->items) {
    RoomItem* item = slot.spawnedItem.Get();
    if (item && item->IsDestructible()) found.push_back(item);
  }
  return found;
}

void ThingsPanel::Break() {
  for (RoomItem* item : Find()) {
    // Find also returns broken items, which are skipped here. The hero is passed along with the
    // damage, and must exist if anything was found.
    if (item->IsAvailable()) item->TakeDamage(&app::Session<creatures::HeroBody>());
  }
}

void ThingsPanel::OnUpdate() {
  DeveloperPanel::OnUpdate();
  if (!IsEnabled()) return;
  if (engine::Input::WentDown(engine::Key::W)) Break();
  for (const RoomItem* item : Find()) {
    DebugLines::Sphere(item->Position(), 1, item->IsAvailable() ? engine::colours::green : engine::colours::red);
  }
}

void ThingsPanel::Show() {
  const auto items = Find();
  const auto intact = std::ranges::count_if(items, &RoomItem::IsAvailable);
  engine::DeveloperGui::Text(fmt::format("{} of {} intact", intact, items.size()));
  if (engine::DeveloperGui::Button("break all")) Break();
}

}  // namespace devtools
