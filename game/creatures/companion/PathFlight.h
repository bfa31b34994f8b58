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

  static constexpr float lureSpeed = 8;     // units per second
  static constexpr float keptDistance = 1;  // the lure stops this far from the hero

  void TakeOff(Path path);               // from rest: the lure starts right at the companion
  void Redirect(Path path, float lead);  // in flight: the lure continues on the new path, this far ahead
  void Stop() { path.clear(); }
  bool HasPath() const { return !path.empty(); }

  // Call these when the hero has moved, and when they have turned a corner.
  void SetEnd(engine::Vector2 hero) { path.back() = hero; }
  void AddCorner(engine::Vector2 corner) { path.insert(path.end() - 1, corner); }

  // Moves the lure, and returns where the companion is at the end of this frame.
  engine::Vector2 Fly(engine::Vector2 companion);
  engine::Vector2 Lure() const { return lure; }

 private:
  void MoveLure();

  Path path;
  engine::Vector2 lure;
  size_t waypoint = 0;  // index in `path` where the lure is heading
  float agility = 0;    // share of the distance to the lure that the companion covers per second; grows in flight
};

}  // namespace creatures
