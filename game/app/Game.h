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
class BaseCreature;
class BaseMonster;
class Companion;
class Player;
}  // namespace creatures
namespace level {
class Level;
struct PropsThemes;
}  // namespace level
namespace presentation {
class CameraControl;
}
namespace ui {
class GuiManager;
}
namespace world {
class Floor;
class InteractiveRoomItem;
class RoomItem;
}  // namespace world

namespace app {

// One play session: its random generators, the hero, and the location they fight in. The component is attached to the
// root object of the game's scene. A loaded level has a scene of its own, which the next load replaces. The objects
// that this class gives access to are created by the game flow.
class Game : public engine::Component {
 public:
  void Init();  // makes it available as App::Game()

  int WorldSeed() const { return worldSeed; }
  void Seed(int seed);         // restarts both generators
  engine::Random GameRnd{0};   // for bosses, bonus rooms, lights and monster packs
  engine::Random WorldRnd{0};  // for the rooms of a floor and the objects in them

  // The location to load: a special fight if one is set, otherwise the hero's dungeon. Null before the first load.
  const config::DungeonLocation* Location() const { return (CustomLocation ? CustomLocation : dungeon).get(); }
  std::shared_ptr<const config::DungeonLocation> CustomLocation;
  void SetDungeon(const config::DungeonLocation& value);
  bool IsInLocation = false;  // from the end of loading until the level is unloaded or a result screen is left

  app::Fight Fight;
  void BeginFight() { Fight.Begin(CustomLocation ? CustomLocation : dungeon); }

  // Events in the dungeon
  engine::Event<> OnKillRewarded;  // the hero killed a monster, and has received the experience
  engine::Event<const creatures::BaseCreature&, const combat::Hit&> OnHit;
  engine::Event<creatures::BaseMonster&> OnBossLifeChange;  // every frame while a boss fights, and before each hit
  engine::Event<> OnSurroundingsChanged;                    // the hero has entered a room, or the boss there has died
  engine::Event<> OnScrollFound;
  // An item is in reach and usable (true), or no longer (false).
  engine::Event<world::InteractiveRoomItem&, bool> OnInteractableNear;
  engine::Event<const combat::BuffEffect&> OnBuff;  // a buff that should be shown to the player
  engine::Event<const std::string&> OnFightFailed;  // monsters are missing, so the fight can't end; with the reason

  // Requests to the level, which carries them out before `Raise` returns. Without a level, nothing happens.
  engine::Event<creatures::BaseMonster&> RequestReward;   // rewards the hero, and may end the fight
  engine::Event<creatures::BaseMonster&> RequestRemoval;  // returns the monster to its pool; its body has disappeared
  engine::Event<world::RoomItem&> RequestItemUse;         // gives the hero what is in an item that they break or open
  engine::Event<> RequestBonusRoom;                       // places the bonus room, into which the hero is about to fall

  world::Floor* Floor() const { return floor.Get(); }  // the rooms of the level; null before the first load
  void SetFloor(engine::Ref<world::Floor> value) { floor = std::move(value); }
  level::Level* Level() const { return level.Get(); }  // null before the first load
  void SetLevel(engine::Ref<level::Level> value) { level = std::move(value); }

  std::shared_ptr<const level::PropsThemes> PropsThemes;  // which objects rooms may contain together

  creatures::Player* Player() const { return player.Get(); }  // also between runs; null only while the session loads
  void SetPlayer(engine::Ref<creatures::Player> value) { player = std::move(value); }
  engine::Event<> OnPlayerSpawned;
  creatures::Companion* Companion() const { return companion.Get(); }  // of the selected hero; may be null
  void SetCompanion(engine::Ref<creatures::Companion> value) { companion = std::move(value); }

  ui::GuiManager* Gui() const { return gui.Get(); }
  void SetGui(engine::Ref<ui::GuiManager> value) { gui = std::move(value); }

  presentation::CameraControl* Camera() const { return camera.Get(); }  // null in a headless game
  void SetCamera(engine::Ref<presentation::CameraControl> value) { camera = std::move(value); }
  std::optional<float> FloorHeight;  // below the hero; nullopt until the hero spawns

  app::Services Services;  // of this session; use app::Session<T>() to get one

  void PauseIngame();  // by time scale, which nothing else changes
  void UnpauseIngame();

 private:
  int worldSeed = 0;
  std::shared_ptr<const config::DungeonLocation> dungeon;
  engine::Ref<world::Floor> floor;
  engine::Ref<level::Level> level;
  engine::Ref<creatures::Player> player;
  engine::Ref<creatures::Companion> companion;
  engine::Ref<ui::GuiManager> gui;
  engine::Ref<presentation::CameraControl> camera;
};

}  // namespace app
