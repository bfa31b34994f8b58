#pragma once
#include "engine/core/Ref.h"

namespace app {
class Game;
class Gates;
}  // namespace app
namespace assets {
class Templates;
}
namespace config {
struct Tables;
}
namespace presentation {
class SoundHandler;
}

namespace run {

class RoomItemPool;
class MonsterPool;
class RoomPool;

// The services and data that a run depends on.
struct RunContext {
  app::Game& game;
  assets::Templates& templates;
  const config::Tables& tables;
  const app::Gates& gates;
  presentation::SoundHandler& sound;
  engine::Ref<RoomPool> rooms;
  engine::Ref<RoomItemPool> items;
  engine::Ref<MonsterPool> monsters;
};

}  // namespace run
