#pragma once
#include <vector>

#include "engine/core/Vector.h"

namespace creatures {

// Flies along a path to the hero, gently: it accelerates slowly and cuts corners. All positions are on the floor plane.
//
// An invisible lure moves ahead along the path, at a constant speed. It attracts the companion: the farther the lure is
// ahead, the faster the companion flies.
class PathFlight {
 public:
  using Path = std::vector<engine::Vector2>;  // begins at the companion, and ends at the hero

  static constexpr float keptDistance = 1;  // the lure stops this far from the hero

  void SetPath(Path newPath);  // takes off or, if it is in flight, flies on at the same speed
  void Stop() { path.clear(); }
  bool HasPath() const { return !path.empty(); }

  // Call every frame with the position of the hero, who may be walking. Returns the companion's new position.
  engine::Vector2 Fly(engine::Vector2 hero);
  // Call when the hero has walked around a corner. It's added before the end of the path, which is always the hero.
  void AddCorner(engine::Vector2 corner) { path.insert(path.end() - 1, corner); }
  void SlowDown() { lure = companion; }  // nothing is ahead that would attract it

  engine::Vector2 Direction() const { return lure - companion; }  // not normalised; zero if it has arrived
  float LureTimeTo(engine::Vector2 point) const;                  // seconds until the lure is there, on a straight line

 private:
  void MoveLure();

  Path path;
  size_t waypoint = 0;  // index in `path` where the lure is heading
  engine::Vector2 lure, companion;
  float attraction = 0;  // speed of the companion for each unit that the lure is ahead; grows in flight
};

}  // namespace creatures
