#pragma once
#include "engine/render/seen/Drawn.h"
#include "engine/render/seen/Playable.h"

namespace engine {

// What is seen for a moment, or over and over until it is stopped.
class Timed : public Drawn, public Playable {
 public:
  float delay = 0;
  float life = 0.3f;
  bool again = false;                // begins anew when its life is over
  float fadeIn = 0, fadeOut = 0.5f;  // shares of life

  static void Describe(Description<Timed>& d);
  void OnEnable() override { Play(); }

  void Play() override;
  void Stop() override;
  void Clear() override { isPlaying = false; }

 protected:
  struct Moment {
    float share = 0;     // of its life
    float strength = 0;  // 0: nothing is seen
  };
  Moment Now() const;

 private:
  bool isPlaying = false, isStopping = false;
  double started = 0, stopped = 0;
};

}  // namespace engine
