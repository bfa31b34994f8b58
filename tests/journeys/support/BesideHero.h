#pragma once
#include "game/app/Session.h"
#include "game/creatures/hero/Player.h"
#include "game/level/pools/LocationLocalPool.h"
#include "game/world/rooms/Room.h"

// Puts an item that a test needs near the hero.
inline void PutBesideHero(world::RoomItem& item, engine::Vector3 offset) {
  const auto& hero = app::Session<creatures::Player>();
  item.Owner().SetParent(&hero.CurrentRoom()->Owner());
  item.Owner().SetPosition(hero.Position() + offset);
  item.SetCurrentRoom(hero.CurrentRoom());
}

inline world::InteractiveRoomItem& PutBesideHero(config::InteractiveType kind, engine::Vector3 offset) {
  auto& pool = *engine::World::Current().All<level::LocationLocalPool>().front();
  world::InteractiveRoomItem& item = *pool.GetInteractiveRoomItem(kind);
  PutBesideHero(item, offset);
  return item;
}
