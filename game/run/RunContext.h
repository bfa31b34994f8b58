#pragma once
#include "engine/core/Ref.h"

namespace app {
class Game;
class Gates;
}  // namespace app
namespace assets {
class ResourceManager;
}
namespace config {
struct StuffTables;
}
namespace presentation {
class SoundHandler;
}

namespace run {

class ItemsResourcePool;
class MonstersResourcePool;
class RoomsResourcePool;

// The services and data that a run depends on.
struct RunContext {
  app::Game& game;
  assets::ResourceManager& resources;
  const config::StuffTables& stuff;
  const app::Gates& gates;
  presentation::SoundHandler& sound;
  engine::Ref<RoomsResourcePool> rooms;
  engine::Ref<ItemsResourcePool> items;
  engine::Ref<MonstersResourcePool> monsters;
};

}  // namespace run
