#include "game/creatures/Player.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/NavData.h"
#include "game/presentation/CameraControl.h"
#include "game/world/Level.h"
#include "game/world/Room.h"

namespace creatures {

namespace {

constexpr float speed = 4.2f;

world::Level& Level() {
  return *app::App::Game().Level();
}

}  // namespace

void Player::Describe(engine::Description<Player>& d) {
  d.Inherit<BaseCreature>();
}

void Player::Spawn(world::Room& room) {
  BaseCreature::Spawn(room);
  Owner().SetActive(true);
  Level().InstantiateWalkingEnvironmentLight(Owner());
  if (auto* camera = app::App::Game().Camera()) camera->SetTarget(this);
}

void Player::OnUpdate() {
  NavData* nav = NavData::Instance();
  if (!IsAlive() || !nav) return;
  if (!agent) {
    agent = nav->RegisterCreatureAgent(*this, CreatureAgentType::Player);
    Listen(agent->OnTargetReachedEvent, [this](Agent* reached) { OnTargetAgentReachedHandler(reached); });
  }
  agent->Speed = speed;
  if (Agent* exit = Level().PlayerRoomExitAgent()) agent->MoveTo(exit, speed);
  agent->Service();
  FollowAgent();
}

void Player::FollowAgent() {
  const world::Room& room = *CurrentRoom();
  Owner().SetPosition(room.LocalToWorld(agent->LocalPosition()));
  Owner().LookAt(Position() + room.DirLocalToWorld(agent->Direction()));
}

void Player::OnTargetAgentReachedHandler(Agent* reached) {
  if (!reached || reached != Level().PlayerRoomExitAgent()) return;
  if (world::Room* next = Level().GetNextMainRoom(*CurrentRoom())) SetCurrentRoom(next);
}

// He goes on as he went, in the frame of the new room.
void Player::OnRoomChanged(world::Room* oldRoom, world::Room* newRoom) {
  BaseCreature::OnRoomChanged(oldRoom, newRoom);
  if (!agent || !oldRoom || !newRoom) return;
  const engine::Vector2 place = LocalPosition();
  agent->LocalPosition3D = {place.x, 0, place.y};
  agent->Stop();
  agent->Transition(newRoom->DirWorldToLocal(oldRoom->DirLocalToWorld(agent->Direction())));
}

bool Player::IsInBossRoom() const {
  return CurrentRoom() && CurrentRoom()->IsBossRoom();
}
bool Player::DoShowPortalButton() const {
  return IsAlive() && CurrentRoom() && !IsInBossRoom() && !Has(CurrentRoom()->Type(), world::RoomTypes::Tower);
}

}  // namespace creatures
