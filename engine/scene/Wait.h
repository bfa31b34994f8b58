#pragma once
#include "engine/core/Time.h"

namespace engine {

// What a routine waits for at a `co_await`. The functions below describe the usual cases:
//   co_await engine::Seconds(0.5);
//
// The routine carries on at the next moment of this kind at which both times have come and `isDone` is true.
struct Wait {
  enum class Moment {
    InFrame,     // after OnUpdate of all components
    EndOfFrame,  // after OnLateUpdate and layout
    FixedStep,   // after OnFixedUpdate of all components
  };
  Moment moment = Moment::InFrame;
  double gameTime = 0;           // on the clock Time::Now
  double realTime = 0;           // on the clock Time::RealNow
  const bool* isDone = nullptr;  // null if it waits for nothing else

  bool IsOver() const { return Time::Now() >= gameTime && Time::RealNow() >= realTime && (!isDone || *isDone); }
};

inline Wait NextFrame() {
  return {};
}
inline Wait EndOfFrame() {
  return {.moment = Wait::Moment::EndOfFrame};
}
inline Wait FixedStep() {
  return {.moment = Wait::Moment::FixedStep};
}
inline Wait Seconds(double seconds) {
  return {.gameTime = Time::Now() + seconds};
}
inline Wait RealSeconds(double seconds) {
  return {.realTime = Time::RealNow() + seconds};
}

}  // namespace engine
