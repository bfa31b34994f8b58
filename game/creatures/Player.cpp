/*
 * Walks the hero from room to room, and through a portal to the boss. FindPath sends his agent to
 * the exit of the room; on arrival, OnTargetAgentReachedHandler puts him into the next main room,
 * and OnRoomChanged sets the agent up there and calls FindPath again. This loop needs an attached
 * agent, which SpawnState_Exit takes care of. The portal states interrupt the walk, and
 * PortalState_Exit takes it up again.
 */
#include "game/creatures/Player.h"

#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/assets/ResourceManager.h"
#include "game/combat/Creature.h"
#include "game/creatures/DynamicAgent.h"
#include "game/presentation/CameraControl.h"
#include "game/presentation/MusicManager.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/world/Level.h"
#include "game/world/Portal.h"
#include "game/world/Room.h"

namespace creatures {

namespace {

// The game must have a level whenever this is called, because the pointer isn't checked.
world::Level& Level() {
  return *app::App::Game().Level();
}

}  // namespace

void Player::Describe(engine::Description<Player>& d) {
  d.Inherit<BaseCreature>();
}

Player::Player() {
  Parameters().BaseMovementSpeed = 4.2f;
  Parameters().MovementSpeedMultiplier = 1;
  Parameters().Radius = 0.42f;
}

void Player::Spawn(world::Room& room) {
  Owner().SetActive(true);
  BaseCreature::Spawn(room);
  Level().InstantiateWalkingEnvironmentLight(Owner());
  if (auto* camera = Game().Camera()) camera->SetTarget(this);
}

// His way

CreatureAgentType Player::AgentType() const {
  return CreatureAgentType::Player;
}

// Can be called repeatedly: if an agent is already there, it returns early, so the handler isn't
// connected twice.
void Player::AttachAgent() {
  if (Movement().AttachedAgent()) return;
  BaseCreature::AttachAgent();
  if (DynamicAgent* agent = Movement().AttachedAgent()) {
    targetReached =
        agent->OnTargetReachedEvent.Connect([this](Agent* reached) { OnTargetAgentReachedHandler(reached); });
  }
}

void Player::FindPath() {
  DynamicAgent* agent = Movement().AttachedAgent();
  Agent* exit = Level().PlayerRoomExitAgent();
  if (agent && exit) agent->MoveTo(exit, Movement().MaxMoveSpeed());
}

void Player::OnTargetAgentReachedHandler(Agent* reached) {
  // The null check matters: without it, a null target would pass for the exit while the room has
  // none.
  if (!reached || reached != Level().PlayerRoomExitAgent()) return;
  if (world::Room* next = Level().GetNextMainRoom(*CurrentRoom())) SetCurrentRoom(next);
}

// He goes on as he went, in the frame of the new room.
void Player::OnRoomChanged(world::Room* oldRoom, world::Room* newRoom) {
  BaseCreature::OnRoomChanged(oldRoom, newRoom);
  DynamicAgent* agent = Movement().AttachedAgent();
  if (!agent || !oldRoom || !newRoom) return;
  const engine::Vector2 place = LocalPosition();
  agent->LocalPosition3D = {place.x, 0, place.y};
  agent->Stop();
  // Directions are room-local, so the old one takes a detour through world space. If the new room
  // is turned by 90 degrees against the old one, the local direction turns as well, and he keeps
  // his heading in the world.
  if (oldRoom != newRoom) agent->Transition(newRoom->DirWorldToLocal(oldRoom->DirLocalToWorld(agent->Direction())));
  FindPath();
}

// States

void Player::SpawnState_Exit() {
  AttachAgent();
  BaseCreature::SpawnState_Exit();
}
void Player::IdleState_Enter() {
  Send(events::Move);
}
void Player::MoveState_Enter() {
  FindPath();
  BaseCreature::MoveState_Enter();
}

// Also false without a room, so DoShowPortalButton has to check the room itself before it reads
// the type.
bool Player::IsInBossRoom() const {
  return CurrentRoom() && CurrentRoom()->IsBossRoom();
}
bool Player::DoShowPortalButton() const {
  return IsAlive() && CurrentRoom() && !IsInBossRoom() && !Has(CurrentRoom()->Type(), world::RoomTypes::Tower);
}

void Player::OpenPortal() {
  if (IsInBossRoom()) return;
  presentation::MusicManager::PlayBossFightMusic();
  Send(events::EnterPortal);
}

void Player::PortalState_Enter() {
  if (ui::GuiManager* gui = Game().Gui()) gui->Ingame().SetInteractable(false);
  const auto& original = app::App::ResourceManager().Load<world::Portal>("Prefabs/Common/Portal");
  engine::Object& opened = engine::Instantiate(original.Owner(), nullptr, [this](engine::Object& copy) {
    copy.SetPosition(Position());
    copy.SetRotation(Owner().Rotation());
  });
  portal = opened.Need<world::Portal>();
  portal->Init(*Level().BossRoom->Room());
}

// Unlocks the interface that PortalState_Enter locked; without this, it would stay locked after
// the portal.
void Player::PortalState_Exit() {
  portal = nullptr;
  if (ui::GuiManager* gui = Game().Gui()) gui->Ingame().SetInteractable(true);
  FindPath();
}

}  // namespace creatures
