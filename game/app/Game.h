#pragma once
#include <functional>
#include <memory>

#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "engine/scene/Component.h"

namespace assets {
class LocationLoader;
}
namespace combat {
class AttackPayloadManager;
}
namespace config {
class CreatureFactory;
struct DungeonLocation;
}  // namespace config
namespace creatures {
class Companion;
class Player;
}  // namespace creatures
namespace model {
class Balance;
struct Finder;
}  // namespace model
namespace presentation {
class CameraControl;
class ParticlesManager;
}  // namespace presentation
namespace ui {
class GuiManager;
}
namespace world {
class Level;
struct PropsThemes;
}  // namespace world

namespace app {

class ModuleLoadingQueue;
template <class T>
class LoadableSceneOf;

// One session of play: its chance, the hero, and the location where he fights. It stands on the root object of the
// game's scene; a loaded level stands in a scene of its own, and is replaced by the next load.
class Game : public engine::Component {
 public:
  Game();
  ~Game() override;
  static void Describe(engine::Description<Game>& d);
  void Init();     // reachable as App::Game() from here on
  void Service();  // each frame, after the game flow

  int WorldSeed() const { return worldSeed; }
  void Seed(int seed);         // both generators start anew
  engine::Random GameRnd{0};   // for bosses, bonus rooms, lights and packs
  engine::Random WorldRnd{0};  // for the floor and what stands on it

  // Where a load leads: the fight that was set, else the hero's current dungeon. None if there is no such dungeon.
  const config::DungeonLocation* Location() const;
  std::shared_ptr<const config::DungeonLocation> CustomLocation;
  void GoToDungeon(int number);  // from 1; takes effect with the next load
  void GoToNextDungeon();        // the last one stays
  bool IsInLocation = false;     // from the end of a load until the level is unloaded, or a result leaves it
  bool IsSoundTestLocation = false;

  world::Level* Level() const { return level.Get(); }  // none before the first load
  void SetLevel(world::Level* value);
  void LoadLevel(const std::shared_ptr<ModuleLoadingQueue>& queue);
  void UnloadLevel(const std::function<void()>& onSceneUnloaded = {});  // all that the run left; the hero is made anew
  bool IsInLocationByFSM() const;                                       // a fight or its result is shown

  std::shared_ptr<const world::PropsThemes> PropsThemes;

  creatures::Player* Player() const { return player.Get(); }
  void SetPlayer(creatures::Player* value);
  void InitPlayer();  // the selected hero, inactive until a level spawns him
  engine::Event<> OnPlayerChanged;
  engine::Event<> OnPlayerSpawned;
  creatures::Companion* Companion() const { return companion.Get(); }  // of the selected hero; may be none
  void InitCompanion();                                                // the one before is gone

  ui::GuiManager* Gui() const { return gui.Get(); }
  void SetGui(ui::GuiManager* value);
  bool HidenIngame = false;  // a menu lies over the level

  presentation::CameraControl* Camera() const { return camera.Get(); }  // none in a game that nobody looks at

  config::CreatureFactory& CreatureFactory();  // made when first asked for, with the tables of that time
  model::Balance& Balance();                   // likewise
  model::Finder Finder() const;                // of what the hero's run brings
  combat::AttackPayloadManager& PayloadManager() const { return *payloadManager; }
  presentation::ParticlesManager& ParticlesManager() const;

  void PauseIngame();  // through the time scale
  void UnpauseIngame();

 private:
  void InitLevel();
  void DestroyLevel();
  void DestroyPlayer();

  int worldSeed = 0;
  int dungeon = 0;  // place in the table
  std::unique_ptr<assets::LocationLoader> loader;
  std::shared_ptr<LoadableSceneOf<world::Level>> locationModule;  // of the last load
  engine::Ref<world::Level> level;
  engine::Ref<creatures::Player> player;
  engine::Ref<creatures::Companion> companion;
  engine::Ref<ui::GuiManager> gui;
  engine::Ref<presentation::CameraControl> camera;
  std::unique_ptr<config::CreatureFactory> creatureFactory;
  std::unique_ptr<model::Balance> balance;
  std::unique_ptr<combat::AttackPayloadManager> payloadManager;
  engine::Ref<presentation::ParticlesManager> particlesManager;
  bool isPaused = false;
  float lastTimeScale = 1;
};

}  // namespace app
