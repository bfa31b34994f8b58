#include "game/run/RaycastHandler.h"

#include "engine/core/Time.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/components/CameraView.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "game/app/Session.h"
#include "game/creatures/hero/Player.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/world/rooms/Room.h"

namespace run {

using world::InteractiveRoomItem;
using world::ItemSlot;
using world::Room;
using world::RoomItem;

namespace {

// Null while the session is still being created.
presentation::CameraControl* Camera() {
  return app::FindInSession<presentation::CameraControl>();
}

// Players see what is behind the remains of a smashed barrel, and click that.
bool IsSmashed(const RoomItem& item) {
  return item.IsDestructible() && !item.IsAvailable();
}

// Ignores walls: those that would hide an item from the camera sink into the ground.
RoomItem* ItemAt(const engine::Ray& ray, const Room& room) {
  RoomItem* nearest = nullptr;
  float nearestDistance = INFINITY;
  for (const ItemSlot& slot : room.items) {
    RoomItem* item = slot.SpawnedItem.Get();
    const auto* collider = item && !IsSmashed(*item) ? item->Owner().Get<engine::BoxCollider>() : nullptr;
    const auto distance = collider ? collider->Hit(ray) : std::nullopt;
    if (distance && *distance < nearestDistance) {
      nearest = item;
      nearestDistance = *distance;
    }
  }
  return nearest;
}

// Players who click in a hurry also move the mouse a little, but not as far as those who want to turn the camera.
bool HasTurnedCamera(const engine::PointerEvent& click) {
  constexpr float farthest = 30;  // canvas units
  const float distance = engine::Distance(click.position, click.pressPosition) * engine::Canvas::UnitsPerPixel();
  return click.dragging && distance > farthest;
}

constexpr float tapForce = 100;

}  // namespace

void RaycastHandler::OnPointerClick(const engine::PointerEvent& event) {
  if (HasTurnedCamera(event) || IsSecondClick(event.position)) return;
  const auto* hero = app::FindInSession<creatures::Player>();
  const engine::CameraView* view = engine::CameraView::Main();
  if (!hero || !hero->CurrentRoom() || !view) return;
  const engine::Ray ray = view->View().ScreenToRay(event.position);
  RoomItem* item = ItemAt(ray, *hero->CurrentRoom());
  if (!item || !item->IsAvailable()) return;
  lastUsePosition = event.position;
  lastUseTime = engine::Time::RealNow();
  if (auto* interactive = dynamic_cast<InteractiveRoomItem*>(item))
    interactive->OnClick();
  else
    item->DestroyItem({ray.direction.x, 0, ray.direction.z}, tapForce);
}

// Players who double-click a barrel only want to smash it. The second click must not use the obelisk behind it.
bool RaycastHandler::IsSecondClick(engine::Vector2 position) const {
  constexpr double longestInterval = 0.3;
  constexpr float farthest = 8;  // pixels
  return engine::Time::RealNow() - lastUseTime < longestInterval &&
         engine::Distance(position, lastUsePosition) < farthest;
}

void RaycastHandler::OnEnable() {
  engine::Interface::Current().SetBackground(Owner());
}

void RaycastHandler::OnPossibleDrag(const engine::PointerEvent&) {
  if (auto* camera = Camera()) camera->OnInitializePotentialDrag();
}

void RaycastHandler::OnBeginDrag(const engine::PointerEvent& event) {
  if (auto* camera = Camera()) camera->OnBeginDrag(event.position);
}

void RaycastHandler::OnDrag(const engine::PointerEvent& event) {
  if (auto* camera = Camera(); camera && Swipe) camera->OnDrag(event.position);
}

void RaycastHandler::OnEndDrag(const engine::PointerEvent&) {
  if (auto* camera = Camera()) camera->OnEndDrag();
}

}  // namespace run
