#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/render/shapes/ModelPart.h"

namespace engine {

// An animation clip. Times are fractions of its length, so that it can be played at any speed:
//   length .45
//   event .5 Empty                         calls a function of a component next to the Animator; may pass a number
//   armR:                                  a part of the model; armL needs keys of its own
//     0    turn 0 0 0
//     .35  turn -165 0 10
//     .5   turn -62 20 0   accelerating    easing towards this key: even, accelerating, slowing or (by default) smooth
//   root:
//     .5   shift 0 0 .12
// A clip with the line "loops" joins its last key to its first.
struct Clip {
  struct Event {
    float time = 0;
    std::string function, number;  // `number` is passed on as text; may be empty
  };
  enum class Easing { Smooth, Even, Accelerating, Slowing };
  struct Key {
    float time = 0;
    Vector3 turn, shift;  // `turn` is in degrees; both are added to the part's rest pose
    Vector3 scale = one;
    Easing easing = Easing::Smooth;  // easing on the way to this key
  };
  struct Track {
    std::string part;
    std::vector<Key> keys;  // sorted by time
    PartPose At(float time) const;
  };

  std::string name;
  float length = 1;  // seconds
  bool loops = false;
  std::vector<Event> events;  // sorted by time
  std::vector<Track> tracks;

  const Event* FindEvent(std::string_view function) const;
  // Parts without a track keep their pose.
  void Pose(std::span<const ModelPart> skeleton, float time, std::vector<PartPose>& pose) const;
};

Clip ReadClip(const std::filesystem::path& file);

}  // namespace engine
