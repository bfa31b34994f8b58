#pragma once
#include "game/app/Session.h"
#include "game/creatures/hero/Player.h"
#include "game/run/pools/ItemsResourcePool.h"
#include "game/world/rooms/Room.h"

inline run::ItemsResourcePool& ItemsPool() {
  return *engine::World::Current().All<run::ItemsResourcePool>().front();
}

// Puts an item that a test needs near the hero.
inline void PutBesideHero(world::RoomItem& item, engine::Vector3 offset) {
  const auto& hero = app::Session<creatures::Player>();
  item.Owner().SetParent(&hero.CurrentRoom()->Owner());
  item.Owner().SetPosition(hero.Position() + offset);
  item.SetCurrentRoom(hero.CurrentRoom());
}

inline world::InteractiveRoomItem& PutBesideHero(config::InteractiveType kind, engine::Vector3 offset) {
  world::InteractiveRoomItem& item = ItemsPool().GetInteractiveItem(kind);
  PutBesideHero(item, offset);
  return item;
}
