#pragma once
#include <algorithm>

namespace engine {

// A part of an effect. Who plays the effect starts and ends all its parts together.
struct Playable {
  virtual ~Playable() = default;
  virtual void Play() = 0;   // anew
  virtual void Stop() = 0;   // it fades
  virtual void Clear() = 0;  // nothing of it is left
};

// How much is seen of what comes and goes, when this share of its life is over. The fades are shares, too.
inline float Faded(float share, float fadeIn, float fadeOut) {
  return std::min({1.0f, fadeIn > 0 ? share / fadeIn : 1, fadeOut > 0 ? (1 - share) / fadeOut : 1});
}

}  // namespace engine
