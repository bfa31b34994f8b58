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
class Player;

// Where the hero walks: to the bonus entrance that the player chose, to the current enemy or, if there is neither, to
// the exit. There, they enter the next room and walk on.
class HeroRoute {
 public:
  explicit HeroRoute(Player& hero) : hero(hero) {}

  void WalkToGoal();  // call when the goal may have changed

  // For the companion: the last corners where the hero was, on the floor plane. The latest comes last.
  const std::vector<engine::Vector2>& History() const { return history; }
  engine::Event<> OnWaypointReached;  // after it was added to the history

  // Called by the hero
  void ListenTo(DynamicAgent& agent);                                      // their new agent
  void EnterRoom(const world::Room& oldRoom, const world::Room& newRoom);  // the rooms may be the same
  void ForgetHistory() { history.clear(); }

 private:
  Agent* Goal() const;
  void OnGoalReached(Agent* goal);
  void RecordWaypoint();

  Player& hero;
  engine::Connection goalReached, waypointReached;
  std::vector<engine::Vector2> history;
};

}  // namespace creatures
