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

// The rooms of one run. Which ones there are depends on the layout of the location:
//
//   Dungeon                    the main path, the boss room, and sometimes a bonus room
//   Dungeon with IsBossFight   the boss room
//   BossRoom, ArenaRoom        the boss room, of the type Maze
//   TowerRoom                  the tower room
//
// The main path is endless, but only three of its rooms exist at a time: the hero's room, the one behind it and the one
// ahead. When the hero walks on, the level removes the oldest room and adds a new one. The other rooms are special:
// each is on its own, far away from the main path, and the hero gets there by portal.
//
// The level's object must also have a WorldGenerator, which builds the main path.
class Level : public engine::Component {
 public:
  Level();
  ~Level() override;

  void Init(const LevelContext& newContext);  // starts the run; the pools of the game's location must be loaded
  void OnUpdate() override;                   // ends the fight when its time is up
  void ReleaseRooms();                        // call it at the end of the run
  void RestartItemSounds() const;             // restarts the sounds of usable items in the hero's room

  config::LevelClass LevelClass{};
  int PlayerInitRoomID = 0;              // where the hero starts; rooms of the main path with a higher ID have monsters
  ExtendedQueue<RoomInfo> MainWayRooms;  // those that exist, the oldest first
  std::unique_ptr<RoomInfo> BossRoom, BonusRoom, TowerRoom;  // the special rooms; null until they are placed

  Room* GetRoom(engine::Vector3 worldPosition) const;
  Room* GetNextMainRoom(const Room& room) const;
  // The door from the hero's room to the next room of the main path. Null if the hero is in a special room.
  Point* DoorAhead() const { return doorAhead.get(); }
  // Where the hero walks to leave the room: to the door ahead or, in a bonus room, back to where they came in. Null in
  // other special rooms.
  creatures::Agent* PlayerRoomExitAgent() const;
  creatures::Agent* BonusRoomEntranceAgent() const;  // at the bonus entrance that the hero was sent to; may be null

  creatures::BaseMonster* Boss() const;  // null before it spawns and after it dies
  bool IsBossAlive() const;
  void OnPlayerDefeated();  // makes a living boss invulnerable
  void ResurrectPlayer();   // also makes a living boss resume the fight
  bool PlayerWasResurrectedDuringBossFight = false;
  void OnMonsterHide(creatures::BaseMonster& monster);  // call it once the body has disappeared

  world::RoomGenerator& RoomGenerator() { return *roomGenerator; }

  void SpawnBonusRoom();

 private:
  Room& Build();  // places the first rooms and returns the one where the hero starts
  Room& PlaceSpecialRoom(std::unique_ptr<RoomInfo>& info, RoomTypes type, engine::Vector2 position);
  void CreateBossLight();

  void OnPlayerRoomChangedHandler(Room* oldRoom, Room* newRoom);
  void OnHeroEntered(Room& room, const Room* oldRoom);
  std::unique_ptr<Point> FindDoorAhead(Room& room) const;
  void UpdateBedrock(float height);

  void UpdateGeneration(const Room& heroRoom);  // removes a room of the main path behind the hero, and adds one ahead
  void RemoveRoom(RoomInfo& info);              // and its dead ends
  void ClearRoom(Room& room);

  int IndexOf(const Room& room) const;  // in MainWayRooms, or -1
  std::vector<RoomInfo*> SpecialRooms() const;

  std::optional<LevelContext> context;
  engine::Ref<creatures::Player> player;
  engine::Ref<WorldGenerator> worldGenerator;  // chooses the rooms of the main path
  engine::Ref<engine::Object> bossLight;
  std::unique_ptr<world::RoomGenerator> roomGenerator;  // takes rooms from the pool and fills them
  std::unique_ptr<EnvironmentLights> lights;
  std::unique_ptr<HeroRoom> heroRoom;  // what must be set up in the room that the hero is in
  std::unique_ptr<Point> doorAhead;
};

}  // namespace world
