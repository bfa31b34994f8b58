#pragma once
#include <algorithm>

namespace engine {

// A part of an effect. All parts of an effect are played and stopped together.
struct Playable {
  virtual ~Playable() = default;
  virtual void Play() = 0;   // from the beginning
  virtual void Stop() = 0;   // fades out
  virtual void Clear() = 0;  // removes it immediately
};

// The opacity of something that fades in and out, at this fraction of its lifetime. The fades are fractions, too.
inline float FadeOpacity(float fraction, float fadeIn, float fadeOut) {
  return std::min({1.0f, fadeIn > 0 ? fraction / fadeIn : 1, fadeOut > 0 ? (1 - fraction) / fadeOut : 1});
}

}  // namespace engine
