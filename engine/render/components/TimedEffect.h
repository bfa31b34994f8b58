#pragma once
#include "engine/render/components/Drawable.h"
#include "engine/render/components/Playable.h"

namespace engine {

// An effect that is visible for a moment, or repeats until it is stopped.
class TimedEffect : public Drawable, public Playable {
 public:
  float delay = 0;
  float life = 0.3f;
  bool loops = false;                // repeat when its life is over
  float fadeIn = 0, fadeOut = 0.5f;  // fractions of its life

  static void Describe(Description<TimedEffect>& d);
  void OnEnable() override { Play(); }

  void Play() override;
  void Stop() override;
  void Clear() override { isPlaying = false; }

 protected:
  struct Moment {
    float progress = 0;  // how much of its life is over, from 0 to 1
    float strength = 0;  // 0 if it is invisible
  };
  Moment Current() const;

 private:
  bool isPlaying = false, isStopping = false;
  double started = 0, stopped = 0;
};

}  // namespace engine
