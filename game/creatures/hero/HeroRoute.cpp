#include "game/creatures/hero/HeroRoute.h"

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/navigation/HeroAgent.h"
#include "game/creatures/navigation/NavData.h"
#include "game/foundation/geometry/Ground.h"
#include "game/world/floorplan/PlacedRooms.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using world::RoomTypes;

void HeroRoute::WalkToGoal() {
  DynamicAgent* agent = hero.Movement().AttachedAgent();
  Agent* goal = agent ? Goal() : nullptr;
  if (goal) agent->MoveTo(goal, hero.Movement().MaxMoveSpeed());
}

Agent* HeroRoute::Goal() const {
  const NavData& nav = *NavData::Instance();

  // Once the hero is in the bonus room, its entrance is in another room, and no longer their goal.
  const auto& bonusEntrance = hero.BonusHop().entrance;
  const bool isEntranceAhead = bonusEntrance && bonusEntrance->CurrentRoom() == hero.CurrentRoom();
  if (isEntranceAhead) return nav.bonusEntrance.Get();

  // A monster gets its agent in its first frame in the hero's room. Until then, there is no path to it.
  auto* enemy = dynamic_cast<BaseCreature*>(hero.CurrentTarget());
  Agent* enemyAgent = enemy && enemy->IsAlive() ? enemy->Movement().AttachedAgent() : nullptr;
  if (enemyAgent) return enemyAgent;

  return nav.exit.Get();
}

void HeroRoute::ListenTo(DynamicAgent& agent) {
  goalReached = agent.onTargetReachedEvent.Connect([this](Agent* goal) { OnGoalReached(goal); });
  waypointReached = agent.onWaypointReachedEvent.Connect([this] { RecordWaypoint(); });
}

void HeroRoute::OnGoalReached(Agent* goal) {
  if (!goal) return;
  const NavData& nav = *NavData::Instance();
  // Usually, the hero has already hopped into the bonus room when they came close to its entrance. But if the entrance
  // is in a corner, their path may end before that. Then they hop from there.
  if (goal == nav.bonusEntrance.Get()) return hero.Send(Event::StartBonusHop);
  if (goal == nav.exit.Get()) LeaveByExit();
}

void HeroRoute::LeaveByExit() {
  world::Room* next = app::Session<world::PlacedRooms>().GetNextMainRoom(*hero.CurrentRoom());
  if (!next) return;  // from a bonus room, the hero hops back

  // The agent has just taken the step to the door. The hero must take it, too. Otherwise, they would stop for a frame.
  hero.Owner().SetPosition(hero.LocalToWorld(hero.Movement().AttachedAgent()->LocalPosition()));
  hero.SetCurrentRoom(next);  // calls `EnterRoom`
}

void HeroRoute::EnterRoom(const world::Room& oldRoom, const world::Room& newRoom) {
  auto* agent = dynamic_cast<HeroAgent*>(hero.Movement().AttachedAgent());
  if (!agent) return;
  agent->Stop();
  agent->localPosition3D = foundation::To3(hero.LocalPosition());  // both are now relative to the new room

  // For a moment, the hero walks straight on and looks ahead. Otherwise, they would turn in the middle of the door.
  const bool isThroughDoor = oldRoom.Type() == RoomTypes::Common && newRoom.Type() == RoomTypes::Common;
  if (isThroughDoor) {
    const engine::Vector3 direction = oldRoom.DirLocalToWorld(agent->Direction());
    agent->GlideThroughDoor(newRoom.DirWorldToLocal(direction));
    hero.Movement().keepsFacingUntil = engine::Time::Now() + 0.2;
  }
  WalkToGoal();
}

void HeroRoute::RecordWaypoint() {
  constexpr size_t limit = 100;
  if (!hero.Game().isInLocation) return;
  if (history.size() == limit) history.erase(history.begin());
  history.push_back(hero.Position2D());
  onWaypointReached.Raise();
}

}  // namespace creatures
