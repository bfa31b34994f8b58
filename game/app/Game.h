#pragma once
#include <memory>
#include <optional>

#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "game/app/Fight.h"
#include "game/app/Services.h"

namespace combat {
struct BuffEffect;
struct Hit;
}  // namespace combat
namespace config {
struct DungeonLocation;
}
namespace creatures {
class BaseMonster;
class Companion;
class Player;
}  // namespace creatures
namespace presentation {
class CameraControl;
}  // namespace presentation
namespace ui {
class GuiManager;
}
namespace world {
class InteractiveRoomItem;
class Level;
struct PropsThemes;
}  // namespace world

namespace app {

// One session of play: its chance, the hero, and the location where he fights. It stands on the root object of the
// game's scene; a loaded level stands in a scene of its own, and is replaced by the next load. The flow makes what it
// hands out.
class Game : public engine::Component {
 public:
  void Init();  // reachable as App::Game() from here on

  int WorldSeed() const { return worldSeed; }
  void Seed(int seed);         // both generators start anew
  engine::Random GameRnd{0};   // for bosses, bonus rooms, lights and packs
  engine::Random WorldRnd{0};  // for the floor and what stands on it

  // Where a load leads: a fight beside the road, else the hero's dungeon. None before the first load.
  const config::DungeonLocation* Location() const { return (CustomLocation ? CustomLocation : dungeon).get(); }
  std::shared_ptr<const config::DungeonLocation> CustomLocation;
  void SetDungeon(const config::DungeonLocation& value);
  bool IsInLocation = false;  // from the end of a load until the level is unloaded, or a result leaves it

  app::Fight Fight;
  void BeginFight() { Fight.Begin(CustomLocation ? CustomLocation : dungeon); }

  // What the dungeon tells of
  engine::Event<> OnKill;                                    // by the hero
  engine::Event<engine::Vector3, const combat::Hit&> OnHit;  // where somebody lost life
  engine::Event<creatures::BaseMonster&> OnBossHurt;         // also when it dies
  engine::Event<> OnHeroRoomChanged;                         // or what he can do there
  engine::Event<> OnScrollFound;
  engine::Event<world::InteractiveRoomItem&, bool> OnThingNear;  // that can be used; or no more
  engine::Event<const combat::BuffEffect&> OnBuff;               // that the hero is to know of
  engine::Event<const std::string&> OnFightFailed;               // it has no end; tells why

  world::Level* Level() const { return level.Get(); }  // none before the first load
  void SetLevel(engine::Ref<world::Level> value) { level = std::move(value); }

  std::shared_ptr<const world::PropsThemes> PropsThemes;

  creatures::Player* Player() const { return player.Get(); }
  void SetPlayer(engine::Ref<creatures::Player> value) { player = std::move(value); }
  engine::Event<> OnPlayerSpawned;
  creatures::Companion* Companion() const { return companion.Get(); }  // of the selected hero; may be none
  void SetCompanion(engine::Ref<creatures::Companion> value) { companion = std::move(value); }

  ui::GuiManager* Gui() const { return gui.Get(); }
  void SetGui(engine::Ref<ui::GuiManager> value) { gui = std::move(value); }

  presentation::CameraControl* Camera() const { return camera.Get(); }  // none in a game that nobody looks at
  void SetCamera(engine::Ref<presentation::CameraControl> value) { camera = std::move(value); }
  std::optional<float> FloorHeight;  // under the hero; none before he has come

  app::Services Services;  // of this session; app::Session<T>() gets one

  void PauseIngame();  // through the time scale, which nobody else sets
  void UnpauseIngame();

 private:
  int worldSeed = 0;
  std::shared_ptr<const config::DungeonLocation> dungeon;
  engine::Ref<world::Level> level;
  engine::Ref<creatures::Player> player;
  engine::Ref<creatures::Companion> companion;
  engine::Ref<ui::GuiManager> gui;
  engine::Ref<presentation::CameraControl> camera;
};

}  // namespace app
