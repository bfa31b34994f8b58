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

// The world of one run. It keeps the hero's room, the one before and the one after, and puts special rooms far from the
// main way, where the hero comes only by portals. Its object carries a WorldGenerator, too.
class Level : public engine::Component {
 public:
  Level();
  ~Level() override;

  void Init(const LevelContext& outside);  // starts the run in the game's location, whose pools are loaded
  void OnUpdate() override;                // ends a fight whose time has run out
  void ReleaseRooms();                     // ends it
  void Hum() const;                        // sounds again as it does around the hero

  config::LevelClass LevelClass{};
  int PlayerInitRoomID = 0;  // rooms of the main way beyond it have monsters
  ExtendedQueue<RoomInfo> MainWayRooms;
  // None until they are placed. The boss's is also that of the maze, the portals and the arena.
  std::unique_ptr<RoomInfo> BossRoom, BonusRoom, TowerRoom;

  Room* GetRoom(engine::Vector3 worldPosition) const;
  Room* GetNextMainRoom(const Room& room) const;
  // Where the hero leaves his room. None in rooms that he leaves by a portal.
  Point* PlayerRoomExit() const { return playerRoomExit.get(); }
  creatures::Agent* PlayerRoomExitAgent() const;     // to walk there, or back to where he came into a bonus room
  creatures::Agent* BonusRoomEntranceAgent() const;  // the entrance that he has been sent to, or none

  creatures::BaseMonster* Boss() const;  // none before he has come
  bool IsBossAlive() const;
  void OnPlayerDefeated();  // a living boss cannot be hurt any more
  void ResurrectPlayer();   // and it fights on
  bool PlayerWasResurrectedDuringBossFight = false;
  void OnMonsterHide(creatures::BaseMonster& monster);  // its body has sunk away

  world::RoomGenerator& RoomGenerator() { return *roomGenerator; }

  void SpawnBonusRoom();
  void UpdateGeneration();  // gives back what lies behind the hero, adds what is missing ahead

 private:
  Room& Build();  // all that stands at the start; the hero's room
  Room& BuildDungeon();
  Room& PlaceApart(std::unique_ptr<RoomInfo>& info, RoomTypes type, engine::Vector2 position);
  void LightBossRooms();
  void OnPlayerRoomChangedHandler(Room* oldRoom, Room* newRoom);
  void NewRoom(Room& room);
  void SurroundRooms(float height);
  void PlaceRoomExit(Room& room);

  int IndexOf(const Room* room) const;  // on the main way, or -1
  void RemoveUnusedRooms();
  void CheckNewRoomsNeeded();
  void RemoveRoom(RoomInfo& room);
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
