#include "game/run/DungeonInput.h"

#include "engine/physics/BoxCollider.h"
#include "engine/render/components/CameraView.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/world/rooms/Room.h"

namespace run {

using world::InteractiveRoomItem;
using world::Room;
using world::RoomItem;
using world::RoomItemSlot;

namespace {

// Null while the session is still being created.
presentation::CameraControl* Camera() {
  return app::FindInSession<presentation::CameraControl>();
}

// Ignores walls: those that would hide an item from the camera sink into the ground. Also ignores smashed barrels,
// because players see what is behind them.
RoomItem* ItemAt(const engine::Ray& ray, const Room& room) {
  RoomItem* nearest = nullptr;
  float nearestDistance = INFINITY;
  for (const RoomItemSlot& slot : room.items) {
    RoomItem* item = slot.spawnedItem.Get();
    const bool isIgnored = !item || (item->IsDestructible() && !item->IsAvailable());
    const auto* collider = isIgnored ? nullptr : item->Owner().Get<engine::BoxCollider>();
    const auto distance = collider ? collider->Hit(ray) : std::nullopt;
    if (distance && *distance < nearestDistance) {
      nearest = item;
      nearestDistance = *distance;
    }
  }
  return nearest;
}

// Null if there is none, or if there is no run.
RoomItem* ItemUnder(engine::Vector2 pointer) {
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  const engine::CameraView* view = engine::CameraView::Main();
  if (!hero || !hero->CurrentRoom() || !view) return nullptr;
  return ItemAt(view->View().ScreenToRay(pointer), *hero->CurrentRoom());
}

constexpr float tapForce = 100;
constexpr float longestSlip = 30;  // canvas units; players who move the mouse further are turning the camera

}  // namespace

void DungeonInput::OnPointerClick(const engine::PointerEvent& event) {
  const float slip = engine::Distance(event.position, event.pressPosition) * engine::Canvas::UnitsPerPixel();
  if (slip > longestSlip) return;
  RoomItem* item = ItemUnder(event.position);
  if (!item || !item->IsAvailable()) return;
  if (auto* interactive = dynamic_cast<InteractiveRoomItem*>(item)) return interactive->OnClick();
  const engine::Vector3 away = engine::CameraView::Main()->View().ScreenToRay(event.position).direction;
  item->DestroyItem({away.x, 0, away.z}, tapForce);
}

void DungeonInput::OnEnable() {
  engine::Interface::Current().SetBackground(Owner());
}

void DungeonInput::OnPossibleDrag(const engine::PointerEvent&) {
  if (auto* camera = Camera()) camera->OnInitializePotentialDrag();
}

void DungeonInput::OnBeginDrag(const engine::PointerEvent& event) {
  if (auto* camera = Camera()) camera->OnBeginDrag(event.position);
}

void DungeonInput::OnDrag(const engine::PointerEvent& event) {
  if (auto* camera = Camera(); camera && swipe) camera->OnDrag(event.position);
}

void DungeonInput::OnEndDrag(const engine::PointerEvent&) {
  if (auto* camera = Camera()) camera->OnEndDrag();
}

}  // namespace run
