/*
 * Handles the use of an interactive item. OnClick reports it, raises the events and calls
 * OnDestroyItem, whose base version plays the sound and makes the item unavailable, so a later
 * click does nothing.
 */
#include "game/world/items/InteractiveRoomItem.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/sound/SoundHandler.h"

namespace world {

void InteractiveRoomItem::Describe(engine::Description<InteractiveRoomItem>& d) {
  d.Inherit<RoomItem>();
  FIELDS(kind);
  OPTIONAL_FIELDS(particles);
}

void InteractiveRoomItem::OnClick() {
  if (!IsAvailable()) return;
  app::App::SavedGame().Context().analytics.ReportEvent("activate_room_item",
                                                        {{"interactive_item_type", engine::NameOf(kind)}});
  // Both events come before OnDestroyItem, so listeners still find the item available and closed.
  onActivate.Raise(*this);
  app::Session<RoomItemEvents>().onOpened.Raise(*this);
  OnDestroyItem();
}

// A hit also ends up here through DestroyItem, and then onActivate isn't raised.
void InteractiveRoomItem::OnDestroyItem() {
  if (particles) particles->SetActive(false);
  if (auto* animator = Owner().GetInSubtree<engine::Animator>()) animator->Set("open", true);
  RoomItem::OnDestroyItem();
}

// There is no need to close the lid: the animator does that when the item comes out of the pool.
void InteractiveRoomItem::OnRebuildItem() {
  RoomItem::OnRebuildItem();
  if (particles) particles->SetActive(true);
}

void InteractiveRoomItem::PlaySound() {
  presentation::SoundHandler& sound = app::App::Service<presentation::SoundHandler>();
  // Sound events are named after the kind, so renaming a kind also changes which events are
  // raised.
  sound.RaiseEvent(fmt::format("{}_Stop", engine::NameOf(kind)));
  sound.RaiseEvent(fmt::format("{}_OnActivate", engine::NameOf(kind)));
  RoomItem::PlaySound();
}

}  // namespace world
