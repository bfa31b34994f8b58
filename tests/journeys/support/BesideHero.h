/*
 * Moves a room item, or one fetched from the pool by its kind, into the hero's current room at an
 * offset from the hero, so the hero's body and a pool must already exist in the running game.
 */
#pragma once
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/run/pools/RoomItemPool.h"
#include "game/world/rooms/Room.h"

inline run::RoomItemPool& ItemsPool() {
  return *engine::World::Current().All<run::RoomItemPool>().front();
}

// Puts an item that a test needs near the hero.
inline void PutBesideHero(world::RoomItem& item, engine::Vector3 offset) {
  const auto& hero = app::Session<creatures::HeroBody>();
  item.Owner().SetParent(&hero.CurrentRoom()->Owner());
  item.Owner().SetPosition(hero.Position() + offset);
  item.SetCurrentRoom(hero.CurrentRoom());
}

inline world::InteractiveRoomItem& PutBesideHero(config::InteractiveType kind, engine::Vector3 offset) {
  world::InteractiveRoomItem& item = ItemsPool().GetInteractiveItem(kind);
  PutBesideHero(item, offset);
  return item;
}
