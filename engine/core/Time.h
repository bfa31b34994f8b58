#pragma once
#include <cstdint>

namespace engine {

// The clocks of the game. Each gives one value throughout a frame. Seconds.
class Time {
 public:
  static double Now() { return now; }  // game time since the start, scaled
  static float Delta() { return delta; }
  static double RealNow() { return realNow; }
  static float RealDelta() { return realDelta; }
  static long Frame() { return frame; }  // from 1
  static constexpr float fixedStep = 0.02f;

  static float Scale() { return scale; }
  static void SetScale(float value);  // 0 to 100
  // A developer's wish, whatever the game does with its scale.
  static float Speed() { return speed; }
  static void SetSpeed(float value);  // 0 to 100

  // The calendar, in microseconds since 1970, UTC. With a stepped clock it runs from a fixed date.
  static int64_t Calendar();
  static void MoveCalendar(double seconds);  // a stepped one, until the next restart

  // The world's frame moves the clocks; a stepped clock makes a run repeat exactly.
  static void Restart(bool stepped);
  static void Advance(double realSeconds);
  static bool Stepped() { return stepped; }

 private:
  inline static double now = 0, realNow = 0;
  inline static float delta = 0, realDelta = 0, scale = 1, speed = 1;
  inline static long frame = 0;
  inline static int64_t calendarStart = 0;
  inline static bool stepped = false;
};

}  // namespace engine
