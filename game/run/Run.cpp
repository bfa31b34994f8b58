#include "game/run/Run.h"

#include "engine/scene/Instantiate.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/assets/Templates.h"
#include "game/combat/CreatureStats.h"
#include "game/config/Locations.h"
#include "game/creatures/companion/Companion.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/navigation/NavData.h"
#include "game/run/EnvironmentLights.h"
#include "game/run/HeroRoom.h"
#include "game/run/KillReward.h"
#include "game/run/RoomGenerator.h"
#include "game/run/WorldGenerator.h"
#include "game/run/items/ItemUse.h"
#include "game/run/pools/MonsterPool.h"
#include "game/run/pools/RoomPool.h"
#include "game/world/items/RoomItem.h"
#include "game/world/rooms/ExitDoor.h"
#include "game/world/scenery/Bedrock.h"

namespace run {

using world::Bedrock;
using world::Door;
using world::DoorPoint;
using world::ExitDoor;
using world::Room;
using world::RoomItem;
using world::RoomNode;
using world::RoomTypes;

namespace {

// Rooms of the main path that exist besides the hero's room.
constexpr int roomsBehindHero = 1, roomsAheadOfHero = 1;

// Special rooms are south of the origin, where the main path never gets. Only a dungeon can have two of them at the
// same time, a boss room and a bonus room, so these are at different positions.
engine::Vector2 SpecialRoomPosition(RoomTypes type) {
  switch (type) {
    case RoomTypes::Bonus:
    case RoomTypes::Maze:
      return {0, -200};
    default:
      return {0, -100};
  }
}

}  // namespace

Run::Run() = default;
Run::~Run() = default;

void Run::Init(const RunContext& newContext) {
  context.emplace(newContext);
  app::Game& game = context->game;
  game.services.AddUnowned(placedRooms);
  ListenToEvents();
  const config::Theme theme = game.Location()->theme;
  hero = app::Session<creatures::HeroBody>();
  worldGenerator = Owner().Need<WorldGenerator>();
  if (auto* rock = Owner().Get<Bedrock>()) rock->SetTheme(theme);
  lights = std::make_unique<EnvironmentLights>(context->templates, game.gameRnd);
  lights->LoadEnvironments(theme);
  roomGenerator = std::make_unique<RoomGenerator>(placedRooms, *context);
  heroRoom = std::make_unique<HeroRoom>(*context, Owner().Get<creatures::NavData>());

  Room& start = PlaceFirstRooms();
  game.fight.Begin(game.Location()->fightTime);
  SpawnHero(start);
  lights->InstantiateEnvironmentLight(EnvironmentLight::Static, Owner());
  CreateBossLight();
}

void Run::ListenToEvents() {
  auto& monsters = app::Session<creatures::MonsterEvents>();
  Listen(monsters.onKilled, RewardKill);
  Listen(monsters.onBodyGone, [this](creatures::BaseMonster& monster) { ReturnToPool(monster); });
  Listen(app::Session<world::RoomItemEvents>().onOpened,
         [this](RoomItem& item) { UseRoomItem(item, roomGenerator->Enemies()); });
  Listen(context->game.requestBonusRoom, [this] { PlaceSpecialRoom(placedRooms.bonusRoom, RoomTypes::Bonus); });
}

Room& Run::PlaceFirstRooms() {
  const config::Location& location = *context->game.Location();
  switch (location.layout) {
    case config::Layout::TowerRoom:
      return PlaceSpecialRoom(placedRooms.towerRoom, RoomTypes::Tower);
    case config::Layout::BossRoom:
    case config::Layout::ArenaRoom:
      // The bosses of the portals and the opponents in the arena wait in the same rooms as the bosses of the maze.
      return PlaceSpecialRoom(placedRooms.bossRoom, RoomTypes::Maze);
    case config::Layout::Dungeon:
      break;
  }
  const bool startsAtBoss = location.isBossFight;
  if (startsAtBoss) return PlaceSpecialRoom(placedRooms.bossRoom, RoomTypes::Boss);

  RoomPool& rooms = *context->rooms;
  worldGenerator->Init(placedRooms, *roomGenerator, rooms.CommonRooms(), rooms.MinimalRoom(), context->game.worldRnd,
                       roomsBehindHero, roomsAheadOfHero);
  PlaceSpecialRoom(placedRooms.bossRoom, RoomTypes::Boss);
  return *placedRooms.mainPath[roomsBehindHero].Room();
}

Room& Run::PlaceSpecialRoom(std::unique_ptr<RoomNode>& node, RoomTypes type) {
  if (node) RemoveRoom(*node);
  node = std::make_unique<RoomNode>(roomGenerator->GetRoom(type, SpecialRoomPosition(type)));
  roomGenerator->FillRoom(*node);
  return *node->Room();
}

void Run::SpawnHero(Room& start) {
  hero->Owner().SetPosition(start.HeroSpawn().Position());
  hero->Spawn(start);
  lights->InstantiateEnvironmentLight(EnvironmentLight::Walking, hero->Owner());
  HandleRoomChange(nullptr, &start);  // called directly, because the run wasn't listening yet

  // The companion listens to the same event as soon as it has spawned. The run must be notified before it, because it
  // loads the navigation mesh of each new room, which the companion needs.
  Listen(hero->roomChanged, [this](Room* oldRoom, Room* newRoom) { HandleRoomChange(oldRoom, newRoom); });
  if (auto* companion = app::FindInSession<creatures::Companion>()) companion->Spawn();
}

void Run::CreateBossLight() {
  const engine::Object& light = context->templates.Load("Prefabs/Levels/Light/Boss");
  const bool inBossRoom = hero->CurrentRoom() && hero->CurrentRoom()->IsBossRoom();
  bossLight = engine::Instantiate(light, &Owner(), [&](engine::Object& copy) { copy.SetActive(inBossRoom); });
}

void Run::OnUpdate() {
  if (!context || !context->game.fight.IsTimeOver()) return;
  const bool isLesson = context->gates.Applies(app::LessonRule::HeroCantDie);
  if (!isLesson) hero->DieWithoutFalling();  // new players may take their time
}

void Run::HandleRoomChange(Room* oldRoom, Room* newRoom) {
  if (oldRoom == newRoom) return;
  if (oldRoom) heroRoom->Leave(*oldRoom);
  if (newRoom) {
    SetUpHeroRoom(*newRoom);
    const bool isOnMainPath = oldRoom && placedRooms.IndexOf(*oldRoom) >= 0 && placedRooms.IndexOf(*newRoom) >= 0;
    if (isOnMainPath) AdvanceMainPath(*newRoom);  // otherwise, the hero has used a portal
    UpdateBedrock(newRoom->Position().y);
  }
  context->game.onSurroundingsChanged.Raise();
}

void Run::SetUpHeroRoom(Room& room) {
  if (bossLight) bossLight->SetActive(room.IsBossRoom());
  doorAhead = FindDoorAhead(room);
  const bool isBonusRoom = room.Type() == Room::Types::Bonus;
  if (isBonusRoom)
    heroRoom->Enter(room, &room.HeroSpawn());  // the hero leaves it where they came in
  else
    heroRoom->Enter(room, doorAhead.get());
}

std::unique_ptr<ExitDoor> Run::FindDoorAhead(Room& room) const {
  const int index = placedRooms.IndexOf(room);
  if (index < 0) return nullptr;
  const Door& door = *placedRooms.mainPath[index].toNextMainRoom.fromDoor;
  const engine::Vector2 centre{room.Position().x, room.Position().z};
  const DoorPoint exit{.side = door.Side, .position2D = centre + door.LocalPosition, .height = door.Height};
  return std::make_unique<ExitDoor>(exit, room);
}

// Replaces each room that is now too far behind the hero by another one ahead.
void Run::AdvanceMainPath(const Room& currentRoom) {
  while (placedRooms.IndexOf(currentRoom) > roomsBehindHero) {
    RemoveRoom(*placedRooms.mainPath.Dequeue());
    placedRooms.mainPath[0].toPrevMainRoom = {};  // that room is gone
    worldGenerator->AddRoom();
  }
}

// Tells the rock around the rooms where it has to leave space.
void Run::UpdateBedrock(float height) {
  Bedrock* rock = Owner().Get<Bedrock>();
  if (!rock) return;
  std::vector<engine::Rect> rects;
  const auto add = [&](const RoomNode& node) {
    if (node.Room()) rects.push_back(node.Room()->RoomRect());
  };
  for (const auto& mainRoom : placedRooms.mainPath) {
    add(*mainRoom);
    for (const RoomNode* branch : mainRoom->AllBranches()) add(*branch);
  }
  for (const RoomNode* specialRoom : placedRooms.SpecialRooms()) add(*specialRoom);
  rock->Surround(std::move(rects), height);
}

void Run::ReleaseRooms() {
  while (!placedRooms.mainPath.IsEmpty()) RemoveRoom(*placedRooms.mainPath.Dequeue());
}

void Run::RemoveRoom(RoomNode& node) {
  std::vector<RoomNode*> removed = node.AllBranches();
  removed.push_back(&node);
  for (const RoomNode* each : removed) {
    if (each->Room()) roomGenerator->PutBack(*each->Room());
    if (worldGenerator) worldGenerator->RemoveRect(each->id);
  }
}

void Run::RestartItemSounds() const {
  if (hero->CurrentRoom()) heroRoom->RestartItemSounds(*hero->CurrentRoom());
}

creatures::BaseMonster* Run::Boss() const {
  if (!placedRooms.bossRoom || !placedRooms.bossRoom->Room()) return nullptr;
  const auto monsters = creatures::MonstersIn(*placedRooms.bossRoom->Room()).All();
  const auto boss = std::ranges::find(monsters, true, &creatures::BaseMonster::isBoss);
  return boss == monsters.end() ? nullptr : *boss;
}
bool Run::IsBossAlive() const {
  const creatures::BaseMonster* boss = Boss();
  return boss && boss->IsAlive();
}

void Run::ProtectBoss() {
  if (IsBossAlive()) Boss()->Stats().invulnerable = true;
}

void Run::ResurrectHero() {
  heroWasResurrected = true;
  hero->Resurrect();
  context->game.fight.HeroResurrected();
  if (IsBossAlive()) Boss()->ContinueFight();
}

// A boss stays where it fell.
void Run::ReturnToPool(creatures::BaseMonster& monster) {
  if (!monster.isBoss) context->monsters->Put(monster);
}

}  // namespace run
