/*
 * Builds the rooms that a run begins with, puts the hero in one of them, and from then on follows
 * the hero's RoomChanged event. On a change of room, the handler sets up the room entered, moves
 * the main path along if the hero walked between two common rooms, and fits the bedrock to the
 * rooms that are left. Main path rooms come through WorldGenerator, special rooms straight from
 * RoomGenerator, and RemoveRoom gives both kinds back to the pool. Init must run first, as it
 * creates the context and the helpers that the other methods rely on.
 */
#include "game/world/level/Level.h"

#include "engine/scene/Instantiate.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/assets/ResourceManager.h"
#include "game/combat/Creature.h"
#include "game/config/Locations.h"
#include "game/creatures/companion/Companion.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/navigation/NavData.h"
#include "game/world/level/EnvironmentLights.h"
#include "game/world/level/HeroRoom.h"
#include "game/world/level/WorldGenerator.h"
#include "game/world/pools/LocationLocalPool.h"
#include "game/world/pools/MonstersLocalPool.h"
#include "game/world/rooms/Point.h"
#include "game/world/rooms/RoomGenerator.h"
#include "game/world/scenery/Bedrock.h"

namespace world {

namespace {

constexpr int numOfRoomsBehindPlayerRoom = 1;
constexpr int numOfRoomsBehindPlayerInitRoom = 1;
constexpr int numOfRoomsInFrontOfPlayerRoom = 1;

// Where special rooms are placed. The main path can't get there: it starts at the origin and stays north of it.
constexpr engine::Vector2 nearPosition{0, -100}, farPosition{0, -200};

bool Holds(const std::unique_ptr<RoomInfo>& info, engine::Vector2 point) {
  return info && info->Room() && info->Room()->Contains(point);
}

}  // namespace

Level::Level() = default;
Level::~Level() = default;

void Level::Init(const LevelContext& newContext) {
  context.emplace(newContext);
  app::Game& game = context->game;
  const config::DungeonLocation& location = *game.Location();
  LevelClass = location.LevelClass;
  player = game.Player();
  worldGenerator = Owner().Need<WorldGenerator>();
  if (auto* rock = Owner().Get<Bedrock>()) rock->SetTheme(LevelClass);
  lights = std::make_unique<EnvironmentLights>(context->resources, game.GameRnd);
  lights->LoadEnvironments(LevelClass);
  // Both helpers must exist before Build, which fills special rooms with the generator, and before
  // the first room change, which uses heroRoom.
  roomGenerator = std::make_unique<world::RoomGenerator>(*this, *context);
  heroRoom = std::make_unique<HeroRoom>(*context, Owner().Get<creatures::NavData>());

  Room& start = Build();
  game.BeginFight();
  player->Owner().SetPosition(start.PlayerSpawn().Position());
  player->Spawn(start);
  lights->InstantiateEnvironmentLight(EnvironmentLight::Walking, player->Owner());
  // Called by hand for the first room, because the level starts to listen only afterwards. There
  // is no old room, so the main path isn't moved along.
  OnPlayerRoomChangedHandler(nullptr, &start);
  Listen(player->RoomChanged, [this](Room* oldRoom, Room* newRoom) { OnPlayerRoomChangedHandler(oldRoom, newRoom); });
  // It listens to RoomChanged too, and must be notified after the level, which loads the room's navigation.
  if (game.Companion()) game.Companion()->Spawn();

  // The second call for the pair of lights, so it takes the number that the walking light drew.
  lights->InstantiateEnvironmentLight(EnvironmentLight::Static, Owner());
  CreateBossLight();
}

// The tower tutorial has no time limit.
void Level::OnUpdate() {
  // Without a context, Init hasn't run yet and there is no fight to look at.
  if (!context || !context->game.Fight.IsTimeOver()) return;
  if (!context->gates.IsOpen(app::Gate::IsInTowerTutorial)) player->ForceStop();
}

Room& Level::Build() {
  switch (context->game.Location()->LevelLayout) {
    case config::LevelLayout::Dungeon:
      return BuildDungeon();
    case config::LevelLayout::TowerRoom:
      return PlaceSpecialRoom(TowerRoom, RoomTypes::Tower, nearPosition);
    default:  // BossRoom and ArenaRoom: any boss or maze room
      return PlaceSpecialRoom(BossRoom, RoomTypes::Maze, farPosition);
  }
}

// A location that starts at the boss gets no main path at all. Otherwise the path is built first:
// with one room behind the hero, the generator plans four rooms, places three of them and makes
// the second the hero's.
Room& Level::BuildDungeon() {
  const bool startsAtBoss = context->game.Location()->IsBossFight;
  if (!startsAtBoss) {
    LocationLocalPool& pool = *context->pool;
    worldGenerator->Init(*this, pool.CommonRooms(), pool.MinimalRoom(), context->game.WorldRnd,
                         numOfRoomsBehindPlayerInitRoom);
  }
  Room& bossRoom = PlaceSpecialRoom(BossRoom, RoomTypes::Boss, nearPosition);
  if (startsAtBoss) return bossRoom;
  for (auto& room : MainWayRooms) {
    if (room->ID == PlayerInitRoomID) return *room->Room();
  }
  throw std::logic_error("The main path lacks the room where the hero starts");
}

void Level::RestartItemSounds() const {
  if (player->CurrentRoom()) heroRoom->RestartItemSounds(*player->CurrentRoom());
}

// The light is switched while it is being copied, by the room that the hero is in now. The first
// room change came before this light existed and couldn't do it.
void Level::CreateBossLight() {
  const engine::Object& light = context->resources.Load("Prefabs/Levels/Light/Boss");
  const bool inBossRoom = player->CurrentRoom() && player->CurrentRoom()->IsBossRoom();
  bossLight = engine::Instantiate(light, &Owner(), [&](engine::Object& copy) { copy.SetActive(inBossRoom); });
}

void Level::ReleaseRooms() {
  while (!MainWayRooms.IsEmpty()) RemoveRoom(*MainWayRooms.Dequeue());
}

// Gives back the room that the slot held before, so a second bonus room replaces the first instead
// of overlapping it at the same position.
Room& Level::PlaceSpecialRoom(std::unique_ptr<RoomInfo>& info, RoomTypes type, engine::Vector2 position) {
  if (info) RemoveRoom(*info);
  info = std::make_unique<RoomInfo>(roomGenerator->GetRoom(type, position));
  roomGenerator->FillRoom(*info);
  return *info->Room();
}

void Level::SpawnBonusRoom() {
  PlaceSpecialRoom(BonusRoom, RoomTypes::Bonus, farPosition);
}

// Where two rooms of the main path overlap slightly, the later one counts.
Room* Level::GetRoom(engine::Vector3 worldPosition) const {
  const engine::Vector2 point{worldPosition.x, worldPosition.z};
  Room* last = nullptr;
  for (auto& info : MainWayRooms) {
    if (Holds(info, point)) last = info->Room();
  }
  if (last) return last;
  for (const auto* info : {&BossRoom, &BonusRoom, &TowerRoom}) {
    if (Holds(*info, point)) return (*info)->Room();
  }
  return nullptr;
}

// Null for a special room, which has no index on the main path, and also while the next room is
// planned but not yet placed.
Room* Level::GetNextMainRoom(const Room& room) const {
  const int index = IndexOf(&room);
  const RoomInfo* next = index < 0 ? nullptr : MainWayRooms[index].ToNextMainWayRoom.To;
  return next ? next->Room() : nullptr;
}

creatures::Agent* Level::PlayerRoomExitAgent() const {
  return heroRoom->ExitAgent();
}
creatures::Agent* Level::BonusRoomEntranceAgent() const {
  return heroRoom->BonusEntranceAgent();
}

// Searches the room's monsters on each call. The boss is loaded by a routine, so there may be none
// for a while after the room is placed.
creatures::BaseMonster* Level::Boss() const {
  if (!BossRoom || !BossRoom->Room()) return nullptr;
  const auto monsters = BossRoom->Room()->Monsters();
  const auto boss = std::ranges::find(monsters, true, &creatures::BaseMonster::IsBoss);
  return boss == monsters.end() ? nullptr : *boss;
}
bool Level::IsBossAlive() const {
  const creatures::BaseMonster* boss = Boss();
  return boss && boss->IsAlive();
}

void Level::OnPlayerDefeated() {
  if (IsBossAlive()) Boss()->Parameters().Invulnerable = true;
}

void Level::ResurrectPlayer() {
  PlayerWasResurrectedDuringBossFight = true;
  player->Resurrect();
  context->game.Fight.HeroResurrected();
  if (IsBossAlive()) Boss()->ContinueFight();
}

void Level::OnMonsterHide(creatures::BaseMonster& monster) {
  auto* pool = context->monsters.Get();
  // A boss is left out because it doesn't come from this pool: LevelMonsters gets it from the
  // location's pool.
  if (pool && !monster.IsBoss) pool->Put(monster);
}

int Level::IndexOf(const Room* room) const {
  for (int i = 0; i < MainWayRooms.Count(); ++i) {
    if (MainWayRooms[i].Room() == room) return i;
  }
  return -1;
}

// The order matters: the old room is left before the new one is entered, and the bedrock is
// measured after rooms were removed and added. The event comes last, so its listeners find all of
// this done.
void Level::OnPlayerRoomChangedHandler(Room* oldRoom, Room* newRoom) {
  if (oldRoom == newRoom) return;
  if (oldRoom) heroRoom->Leave(*oldRoom);
  if (newRoom) {
    context->game.FloorHeight = newRoom->Owner().Position().y;
    NewRoom(*newRoom);
  }
  // A portal to or from a special room doesn't move the hero along the main path, so its rooms
  // stay as they are.
  if (oldRoom && newRoom && oldRoom->Type() == Room::Types::Common && newRoom->Type() == Room::Types::Common)
    UpdateGeneration();
  if (newRoom) UpdateBedrock(newRoom->Position().y);
  context->game.OnHeroRoomChanged.Raise();
}

void Level::UpdateBedrock(float height) {
  Bedrock* rock = Owner().Get<Bedrock>();
  if (!rock) return;
  std::vector<engine::Rect> rects;
  const auto add = [&](const RoomInfo& info) {
    if (info.Room()) rects.push_back(info.Room()->RoomRect());
  };
  for (const auto& info : MainWayRooms) {
    add(*info);
    // Branches aren't entries of MainWayRooms, so they have to be reached through their parent
    // room.
    for (const RoomInfo* branch : info->GetBranchChildren()) add(*branch);
  }
  for (const auto* info : {&BossRoom, &BonusRoom, &TowerRoom}) {
    if (*info) add(**info);
  }
  rock->Surround(std::move(rects), height);
}

void Level::NewRoom(Room& room) {
  if (bossLight) bossLight->SetActive(room.IsBossRoom());
  // Must precede Enter, which is given the new exit. For rooms that are neither common nor bonus
  // the exit is null.
  PlaceRoomExit(room);
  if (room.Type() == Room::Types::Bonus)
    heroRoom->Enter(room, &room.PlayerSpawn());
  else
    heroRoom->Enter(room, playerRoomExit.get());
}

void Level::PlaceRoomExit(Room& room) {
  playerRoomExit.reset();
  if (room.Type() != Room::Types::Common) return;
  const int index = IndexOf(&room);
  if (index < 0) throw std::logic_error(room.Owner().Name() + " is not on the main path");
  // The link to the next room must be set by now, since UpdateGeneration adds the room ahead only
  // after this.
  const Door& door = *MainWayRooms[index].ToNextMainWayRoom.FromDoor;
  const engine::Vector3 position = room.Position();
  // The door's offset is added to the room's x and z: a room at (10, 20) with a door at (3, 5) has
  // its exit at (13, 25).
  playerRoomExit = std::make_unique<Point>(
      DoorPoint{door.Side, engine::Vector2{position.x, position.z} + door.LocalPosition, door.Height}, room);
}

void Level::UpdateGeneration() {
  if (!player || !player->CurrentRoom()) return;
  // Removal comes first, and the hero's index is looked up anew afterwards, because each removed
  // room shifts it by one.
  RemoveUnusedRooms();
  CheckNewRoomsNeeded();
}

void Level::RemoveUnusedRooms() {
  // Counted once, before the queue shrinks. A hero at index 2 leaves 2 - 1 = 1 room to remove; at
  // index 0 the result is -1 and the loop doesn't run.
  const int unused = IndexOf(player->CurrentRoom()) - numOfRoomsBehindPlayerRoom;
  for (int i = 0; i < unused; ++i) {
    RemoveRoom(*MainWayRooms.Dequeue());
    // The new first room still links back to the room just removed, so the link is cleared.
    MainWayRooms[0].ToPrevMainWayRoom = {};
  }
}

void Level::CheckNewRoomsNeeded() {
  const int index = IndexOf(player->CurrentRoom());
  if (index < 0) throw std::logic_error("The hero's room is not on the main path");
  // If the hero enters the last of three rooms, one is removed, two remain and the hero is at
  // index 1. Then 2 - 1 - 1 = 0 rooms are ahead, and one is added. After a step back there are
  // enough, and nothing happens.
  const int ahead = MainWayRooms.Count() - 1 - index;
  for (int i = ahead; i < numOfRoomsInFrontOfPlayerRoom; ++i) {
    // Planning one room before placing one keeps a planned room in reserve.
    worldGenerator->PrepareRoom();
    worldGenerator->SpawnPreparedRoom();
  }
}

void Level::RemoveRoom(RoomInfo& info) {
  for (RoomInfo* branch : info.GetBranchChildren()) ReturnToPool(*branch);
  ReturnToPool(info);
}

void Level::ReturnToPool(RoomInfo& info) {
  // A room that was planned but never placed has nothing to give back, yet its space in the plan
  // is still freed. The room is cleared before the pool gets it, so that it doesn't take monsters
  // and items along.
  if (Room* room = info.Room()) {
    ClearRoom(*room);
    context->pool->PutRoom(*room);
  }
  if (worldGenerator) worldGenerator->RemoveRect(info.ID);
}

// Also removes all monsters, dead or alive, so that none wakes up when the room is reused.
void Level::ClearRoom(Room& room) {
  // Branch rooms are marked empty when they are placed, as nothing fills them.
  if (room.IsEmpty) return;
  if (auto* pool = context->monsters.Get()) {
    for (creatures::BaseMonster* monster : room.Monsters()) pool->Put(*monster);
  }
  for (RoomItemPlaceholder& placeholder : room.items) {
    RoomItem* item = placeholder.SpawnedItem.Get();
    if (!item) continue;
    // A static item stays with its room and is only told about the change; other items go to the
    // pool on their own.
    if (placeholder.IsStatic())
      item->OnPutToPool();
    else
      context->pool->PutRoomItem(*item);
  }
}

}  // namespace world
