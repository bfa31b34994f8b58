#pragma once
#include <cstdint>

namespace engine {

// The game's clocks, in seconds. They don't change during a frame. With a stepped clock, the calendar and stopwatches
// advance by the steps of the frames instead of real time, so that automated runs are exactly reproducible.
class Time {
 public:
  static double Now() { return now; }  // game time since the start, affected by Scale and Speed
  static float Delta() { return delta; }
  static double RealNow() { return realNow; }
  static float RealDelta() { return realDelta; }
  static long Frame() { return frame; }      // counts from 1
  static constexpr float fixedStep = 0.02f;  // between two calls of OnFixedUpdate

  static float Scale() { return scale; }
  static void SetScale(float value);  // 0 to 100
  // A debug setting that is multiplied with Scale, so that the game's own changes to Scale don't override it.
  static float Speed() { return speed; }
  static void SetSpeed(float value);  // up to 100, never quite 0

  // Wall clock in microseconds since 1970, UTC. A stepped clock starts from a fixed date.
  static int64_t UnixMicroseconds();
  static void ShiftUnixTime(double seconds);  // only affects a stepped clock, until the next Restart

  static bool IsStepped() { return stepped; }

  // Called by the world.
  static void Restart(bool stepped);
  static void Advance(double realSeconds);

 private:
  inline static double now = 0, realNow = 0;
  inline static float delta = 0, realDelta = 0, scale = 1, speed = 1;
  inline static long frame = 0;
  inline static int64_t unixStart = 0;
  inline static bool stepped = false;
};

}  // namespace engine
