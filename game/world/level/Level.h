#pragma once
#include <memory>
#include <optional>

#include "engine/scene/Component.h"
#include "game/config/LevelClass.h"
#include "game/world/level/LevelContext.h"
#include "game/world/rooms/RoomGraph.h"

namespace creatures {
class Agent;
class BaseMonster;
class Player;
}  // namespace creatures

namespace world {

class EnvironmentLights;
class HeroRoom;
class Point;
class RoomGenerator;
class WorldGenerator;
enum class RoomTypes;

// The dungeon of one run. Of the main path, only the hero's room, the one before and the one after exist. Special rooms
// are far away from the path, and the hero reaches them only by portal. The level's object must also have a
// WorldGenerator.
class Level : public engine::Component {
 public:
  Level();
  ~Level() override;

  void Init(const LevelContext& newContext);  // starts the run; the pools of the game's location must be loaded
  void OnUpdate() override;                   // ends the fight when its time is up
  void ReleaseRooms();                        // call it at the end of the run
  void RestartItemSounds() const;             // restarts the sounds of usable items in the hero's room

  config::LevelClass LevelClass{};
  int PlayerInitRoomID = 0;  // where the hero starts; rooms of the main path with a higher ID have monsters
  ExtendedQueue<RoomInfo> MainWayRooms;
  // Null until they are placed. BossRoom is also the single room of the game modes maze, portals and arena.
  std::unique_ptr<RoomInfo> BossRoom, BonusRoom, TowerRoom;

  Room* GetRoom(engine::Vector3 worldPosition) const;
  Room* GetNextMainRoom(const Room& room) const;
  // Where the hero leaves the current room. Null if the hero leaves it by a portal.
  Point* PlayerRoomExit() const { return playerRoomExit.get(); }
  creatures::Agent* PlayerRoomExitAgent() const;     // at the exit or, in a bonus room, where the hero came in
  creatures::Agent* BonusRoomEntranceAgent() const;  // at the bonus entrance that the hero was sent to; may be null

  creatures::BaseMonster* Boss() const;  // null before it spawns and after it dies
  bool IsBossAlive() const;
  void OnPlayerDefeated();  // makes a living boss invulnerable
  void ResurrectPlayer();   // also makes a living boss resume the fight
  bool PlayerWasResurrectedDuringBossFight = false;
  void OnMonsterHide(creatures::BaseMonster& monster);  // call it once the body has disappeared

  world::RoomGenerator& RoomGenerator() { return *roomGenerator; }

  void SpawnBonusRoom();
  void UpdateGeneration();  // removes rooms behind the hero and adds missing ones ahead

 private:
  Room& Build();  // places the first rooms and returns the one where the hero starts
  Room& BuildDungeon();
  Room& PlaceSpecialRoom(std::unique_ptr<RoomInfo>& info, RoomTypes type, engine::Vector2 position);
  void CreateBossLight();
  void OnPlayerRoomChangedHandler(Room* oldRoom, Room* newRoom);
  void NewRoom(Room& room);
  void UpdateBedrock(float height);
  void PlaceRoomExit(Room& room);

  int IndexOf(const Room* room) const;  // on the main path, or -1
  void RemoveUnusedRooms();
  void CheckNewRoomsNeeded();
  void RemoveRoom(RoomInfo& room);  // and its dead ends
  void ReturnToPool(RoomInfo& room);
  void ClearRoom(Room& room);

  std::optional<LevelContext> context;
  engine::Ref<creatures::Player> player;
  engine::Ref<WorldGenerator> worldGenerator;
  engine::Ref<engine::Object> bossLight;
  std::unique_ptr<world::RoomGenerator> roomGenerator;
  std::unique_ptr<EnvironmentLights> lights;
  std::unique_ptr<HeroRoom> heroRoom;
  std::unique_ptr<Point> playerRoomExit;
};

}  // namespace world
