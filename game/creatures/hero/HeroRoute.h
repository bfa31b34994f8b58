#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Vector.h"

namespace world {
class Room;
}

namespace creatures {

class Agent;
class DynamicAgent;
class HeroBody;

// Where the hero walks: to their current enemy or, without enemies, to the exit, which takes them into the next room.
// If the player opens the entrance of a bonus room, the hero goes there first and hops in.
//
// `WalkToGoal` sends the hero's agent to one of these goals. `EnterRoom` does the same in the next room.
class HeroRoute {
 public:
  explicit HeroRoute(HeroBody& hero) : hero(hero) {}

  void WalkToGoal();  // no-op if the hero is already on the way there

  // For the companion: the last corners where the hero was, on the floor plane. The latest comes last.
  const std::vector<engine::Vector2>& History() const { return history; }
  engine::Event<> onWaypointReached;  // after a corner was added to the history

  // Called by the hero
  void ListenTo(DynamicAgent& agent);  // their new agent
  void EnterRoom(const world::Room& oldRoom, const world::Room& newRoom);
  void ForgetHistory() { history.clear(); }

 private:
  Agent* Goal() const;
  void OnGoalReached(Agent* goal);
  void LeaveByExit();
  void RecordWaypoint();

  HeroBody& hero;
  engine::Connection goalReached, waypointReached;
  std::vector<engine::Vector2> history;
};

}  // namespace creatures
