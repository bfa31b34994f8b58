#pragma once
#include <memory>

#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "engine/scene/Component.h"

namespace config {
struct DungeonLocation;
}
namespace creatures {
class Player;
}
namespace world {
class Level;
struct PropsThemes;
}  // namespace world

namespace app {

// One session of play: its chance, the hero, and the location where he fights.
class Game : public engine::Component {
 public:
  void Init();       // reachable as App::Game() from here on
  void Service() {}  // each frame, after the game flow

  int WorldSeed() const { return worldSeed; }
  void Seed(int seed);         // both generators start anew
  engine::Random GameRnd{0};   // for bosses, bonus rooms, lights and packs
  engine::Random WorldRnd{0};  // for the floor and what stands on it

  // Where a load leads: the fight that was set, else the hero's current dungeon. None if there is no such dungeon.
  const config::DungeonLocation* Location() const { return CustomLocation.get(); }
  std::shared_ptr<const config::DungeonLocation> CustomLocation;
  bool IsInLocation = false;
  bool IsSoundTestLocation = false;

  world::Level* Level() const { return level.Get(); }  // none before the first load
  void SetLevel(world::Level* value);

  std::shared_ptr<const world::PropsThemes> PropsThemes;

  creatures::Player* Player() const { return player.Get(); }
  void SetPlayer(creatures::Player* value);
  engine::Event<> OnPlayerChanged;

 private:
  int worldSeed = 0;
  engine::Ref<world::Level> level;
  engine::Ref<creatures::Player> player;
};

}  // namespace app
