#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/render/shapes/ModelPart.h"

namespace engine {

// One movement of a model. Times are shares of its length, so that it can be played at any speed:
//   length .45
//   event .5 Empty                         an operation of the model's components, perhaps with a number
//   armR:                                  a part; sides are written out
//     0    turn 0 0 0
//     .35  turn -165 0 10
//     .5   turn -62 20 0   accelerating    how it gets there: evenly, accelerating, slowing or, left out, smoothly
//   root:
//     .5   shift 0 0 .12
// A clip that "loops" joins its last key to its first.
struct Clip {
  struct Event {
    float time = 0;
    std::string operation, number;
  };
  enum class Pace { Smooth, Even, Accelerating, Slowing };
  struct Key {
    float time = 0;
    Vector3 turn, shift;  // degrees; they are added to the part at rest
    Vector3 scale = one;
    Pace pace = Pace::Smooth;  // of the way here
  };
  struct Track {
    std::string part;
    std::vector<Key> keys;  // in the order of time
    PartPose At(float time) const;
  };

  std::string name;
  float length = 1;  // seconds
  bool loops = false;
  std::vector<Event> events;  // in the order of time
  std::vector<Track> tracks;

  const Event* FindEvent(std::string_view operation) const;
  void Pose(std::span<const ModelPart> skeleton, float time, std::vector<PartPose>& pose) const;  // others stay
};

Clip ReadClip(const std::filesystem::path& file);

}  // namespace engine
