#pragma once
#include <memory>
#include <optional>

#include "engine/scene/Component.h"
#include "game/run/RunContext.h"
#include "game/world/floorplan/PlacedRooms.h"

namespace creatures {
class BaseMonster;
class HeroBody;
}  // namespace creatures
namespace world {
class ExitDoor;
enum class RoomTypes;
}  // namespace world

namespace run {

class EnvironmentLights;
class HeroRoom;
class RoomGenerator;
class WorldGenerator;

// A run through the loaded location, and its rooms.
//
// In a dungeon, the hero follows a main path from room to room. The path is endless, but only three of its rooms exist
// at a time: the one that the hero is in, the one behind it and the one ahead. Whenever the hero walks on, the oldest
// room is removed, and a new one is added at the other end. Besides the doors of the path, these rooms can have doors
// to branches, which are single empty rooms.
//
// All other rooms are special. Each is on its own, far away from the main path, and the hero gets there without
// walking:
//
//   dungeon                    a boss room, and sometimes a bonus room; a run can also start at the boss
//   maze, portals and arena    only a boss room
//   tower                      only a tower room
//
// The run decides which rooms exist, and keeps them in PlacedRooms. The WorldGenerator, a component of the same object,
// chooses the rooms of the main path. The RoomGenerator fills rooms with items and monsters, and puts everything back
// into the pools.
//
// Monsters and items don't know the run. It listens to their events: it rewards the hero for kills, and gives them what
// is in the items they open.
class Run : public engine::Component {
 public:
  Run();
  ~Run() override;

  void Init(const RunContext& newContext);  // starts the run; the pools of the game's location must be loaded
  void OnUpdate() override;                 // ends the fight when its time is up
  void ReleaseRooms();  // at the end: removes the main path. Special rooms stay until the scene is unloaded

  // The hero's room. The door ahead leads to the next room of the main path; special rooms have none.
  world::ExitDoor* DoorAhead() const { return doorAhead.get(); }
  void RestartItemSounds() const;  // of usable items, after all sounds were stopped

  // The boss
  creatures::BaseMonster* Boss() const;  // null before it spawns and after it dies
  bool IsBossAlive() const;
  void ProtectBoss();               // makes a living boss invulnerable until the fight goes on
  void ResurrectHero();             // also makes a living boss resume the fight
  bool heroWasResurrected = false;  // in this run

 private:
  void ListenToEvents();
  world::Room& PlaceFirstRooms();  // returns the one where the hero starts
  world::Room& PlaceSpecialRoom(std::unique_ptr<world::RoomNode>& node, world::RoomTypes type);
  void SpawnHero(world::Room& start);
  void CreateBossLight();

  void HandleRoomChange(world::Room* oldRoom, world::Room* newRoom);
  void SetUpHeroRoom(world::Room& room);
  std::unique_ptr<world::ExitDoor> FindDoorAhead(world::Room& room) const;
  void AdvanceMainPath(const world::Room& currentRoom);
  void UpdateBedrock(float height);

  void RemoveRoom(world::RoomNode& node);  // and its branches
  void ReturnToPool(creatures::BaseMonster& monster);

  std::optional<RunContext> context;
  world::PlacedRooms placedRooms;
  engine::Ref<creatures::HeroBody> hero;
  engine::Ref<WorldGenerator> worldGenerator;
  engine::Ref<engine::Object> bossLight;
  std::unique_ptr<RoomGenerator> roomGenerator;
  std::unique_ptr<EnvironmentLights> lights;
  std::unique_ptr<HeroRoom> heroRoom;  // what must be set up in the room that the hero is in
  std::unique_ptr<world::ExitDoor> doorAhead;
};

}  // namespace run
