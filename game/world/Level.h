#pragma once
#include <map>
#include <memory>

#include "engine/core/Operation.h"
#include "engine/scene/Component.h"
#include "game/config/LevelClass.h"
#include "game/world/ExtendedQueue.h"
#include "game/world/RoomGraph.h"

namespace creatures {
class Player;
}

namespace world {

class Point;
class RoomGenerator;
class WorldGenerator;

// The world of one run. It keeps the hero's room, the one before and the one after, and puts special rooms far from
// the main way, where the hero comes only by portals.
class Level : public engine::Component {
 public:
  Level();
  ~Level() override;
  static void Describe(engine::Description<Level>& d);

  void Init();          // starts the run in the game's location, whose pools are loaded
  void ReleaseRooms();  // ends it

  config::LevelClass LevelClass{};
  int PlayerInitRoomID = 0;  // rooms of the main way beyond it have monsters
  ExtendedQueue<RoomInfo> MainWayRooms;
  // None until they are placed. The boss's is also that of the maze, the portals and the arena.
  std::unique_ptr<RoomInfo> BossRoom, BonusRoom, TowerRoom;

  Room* GetRoom(engine::Vector3 worldPosition) const;
  Room* GetNextMainRoom(const Room& room) const;
  // Where the hero leaves his room; it stays as it was in rooms that he leaves by a portal.
  Point* PlayerRoomExit() const { return playerRoomExit.get(); }
  world::RoomGenerator& RoomGenerator() { return *roomGenerator; }

  void SpawnBossRoom();
  void SpawnBonusRoom();
  void UpdateGeneration();  // gives back what lies behind the hero, adds what is missing ahead

 private:
  void InitDungeon();
  void RemoveRoom(std::unique_ptr<RoomInfo> room);
  void ClearRoom(Room& room);

  engine::Ref<creatures::Player> player;
  engine::Ref<WorldGenerator> worldGenerator;
  std::unique_ptr<world::RoomGenerator> roomGenerator;
  std::unique_ptr<Point> playerRoomExit;
};

}  // namespace world
