#pragma once
#include "engine/render/seen/Drawn.h"
#include "engine/render/seen/Playable.h"

namespace engine {

// An effect that is visible for a moment, or repeats until it is stopped.
class Timed : public Drawn, public Playable {
 public:
  float delay = 0;
  float life = 0.3f;
  bool again = false;                // repeat when its life is over
  float fadeIn = 0, fadeOut = 0.5f;  // fractions of its life

  static void Describe(Description<Timed>& d);
  void OnEnable() override { Play(); }

  void Play() override;
  void Stop() override;
  void Clear() override { isPlaying = false; }

 protected:
  struct Moment {
    float share = 0;     // how much of its life is over, from 0 to 1
    float strength = 0;  // 0 if it is invisible
  };
  Moment Now() const;

 private:
  bool isPlaying = false, isStopping = false;
  double started = 0, stopped = 0;
};

}  // namespace engine
