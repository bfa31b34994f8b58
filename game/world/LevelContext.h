/*
 * Bundles references to five parts of the game that a level passes on together; a copy owns none
 * of them, so they must outlive it.
 */
#pragma once

namespace app {
class Game;
}
namespace assets {
class ResourceManager;
}
namespace config {
struct StuffTables;
}
namespace presentation {
class SoundHandler;
}
namespace tutorial {
class Tutorial;
}

namespace world {

// What a level needs from outside.
struct LevelContext {
  app::Game& game;
  assets::ResourceManager& resources;
  const config::StuffTables& stuff;
  const tutorial::Tutorial& tutorial;
  presentation::SoundHandler& sound;
};

}  // namespace world
