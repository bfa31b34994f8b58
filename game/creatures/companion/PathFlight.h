#pragma once
#include <vector>

#include "engine/core/Vector.h"

namespace creatures {

// Flies along a path on the floor plane, gently: it accelerates slowly and cuts corners.
//
// An invisible lure moves ahead along the path, at a constant speed, and the companion flies after it. In each frame,
// it covers a certain share of the distance to the lure. So the farther the lure is ahead, the faster it flies.
class PathFlight {
 public:
  using Path = std::vector<engine::Vector2>;  // begins at the companion, and ends at the hero

  static constexpr float keptDistance = 1;  // the lure stops this far from the hero

  void SetPath(Path newPath);  // takes off, or flies on along the new path as fast as before
  void SlowDown() { lure = companion; }
  void Stop() { path.clear(); }
  bool HasPath() const { return !path.empty(); }
  void AddCorner(engine::Vector2 corner) { path.insert(path.end() - 1, corner); }  // call when the hero has turned it

  // Call every frame with the position of the hero, where the path ends. Returns the companion's new position.
  engine::Vector2 Fly(engine::Vector2 hero);
  engine::Vector2 Direction() const { return lure - companion; }  // not normalised; zero if it has arrived
  float TimeTo(engine::Vector2 point) const;                      // seconds until the lure is there, on a straight line

 private:
  void MoveLure();

  Path path;
  engine::Vector2 companion, lure;
  size_t waypoint = 0;  // index in `path` where the lure is heading
  float agility = 0;    // share of the distance to the lure that the companion covers per second; grows in flight
};

}  // namespace creatures
