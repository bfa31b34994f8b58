#include "game/creatures/hero/HeroRoute.h"

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/navigation/HeroAgent.h"
#include "game/foundation/geometry/Ground.h"
#include "game/world/level/HeroRoom.h"
#include "game/world/level/Level.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using world::RoomTypes;

void HeroRoute::WalkToGoal() {
  DynamicAgent* agent = hero.Movement().AttachedAgent();
  Agent* goal = agent ? Goal() : nullptr;
  if (goal) agent->MoveTo(goal, hero.Movement().MaxMoveSpeed());
}

Agent* HeroRoute::Goal() const {
  const world::Level* level = hero.Game().Level();
  const auto& entrance = hero.BonusHop().Entrance;
  if (level && entrance && entrance->CurrentRoom() == hero.CurrentRoom()) return level->HeroRoom().BonusEntranceAgent();

  // A monster gets its agent in its first frame in the hero's room. Until then, there is no path to it.
  auto* enemy = dynamic_cast<BaseCreature*>(hero.CurrentTarget());
  Agent* enemyAgent = enemy && enemy->IsAlive() ? enemy->Movement().AttachedAgent() : nullptr;
  if (enemyAgent) return enemyAgent;

  return level ? level->HeroRoom().ExitAgent() : nullptr;
}

void HeroRoute::ListenTo(DynamicAgent& agent) {
  goalReached = agent.OnTargetReachedEvent.Connect([this](Agent* goal) { OnGoalReached(goal); });
  waypointReached = agent.OnWaypointReachedEvent.Connect([this] { RecordWaypoint(); });
}

void HeroRoute::RecordWaypoint() {
  constexpr size_t limit = 100;
  if (!hero.Game().IsInLocation) return;
  if (history.size() == limit) history.erase(history.begin());
  history.push_back(hero.Position2D());
  OnWaypointReached.Raise();
}

void HeroRoute::OnGoalReached(Agent* goal) {
  const world::Level* level = hero.Game().Level();
  if (!goal || !level) return;

  // An entrance in a corner can be too far away for `BonusHop::CanStart`, so the hero also jumps from wherever the path
  // to it ends.
  const bool isBonusEntrance = goal == level->HeroRoom().BonusEntranceAgent();
  if (isBonusEntrance) return hero.Send(events::EnterSpecialTransition);

  const bool isExit = goal == level->HeroRoom().ExitAgent();
  world::Room* next = isExit ? level->GetNextMainRoom(*hero.CurrentRoom()) : nullptr;
  if (!next) return;  // there is none after a room off the main path, such as a bonus room
  // Without the agent's last step, the hero and the camera would stop for a frame at each door.
  hero.Owner().SetPosition(hero.LocalToWorld(hero.Movement().AttachedAgent()->LocalPosition()));
  hero.SetCurrentRoom(next);  // calls `EnterRoom`
}

void HeroRoute::EnterRoom(const world::Room& oldRoom, const world::Room& newRoom) {
  auto* agent = dynamic_cast<HeroAgent*>(hero.Movement().AttachedAgent());
  if (!agent) return;
  agent->LocalPosition3D = foundation::To3(hero.LocalPosition());
  agent->Stop();

  // At first, the hero walks straight on and looks ahead, and only then follows the new path. Otherwise, they would
  // turn in the middle of the door.
  const bool isNewCommonRoom = &newRoom != &oldRoom && newRoom.Type() == RoomTypes::Common;
  if (isNewCommonRoom) hero.Movement().KeepsFacingUntil = engine::Time::Now() + 0.2;
  const bool isThroughDoor = isNewCommonRoom && oldRoom.Type() == RoomTypes::Common;
  if (isThroughDoor) {
    const engine::Vector3 direction = oldRoom.DirLocalToWorld(agent->Direction());  // each room has its own directions
    agent->GlideThroughDoor(newRoom.DirWorldToLocal(direction));
  }
  WalkToGoal();
}

}  // namespace creatures
