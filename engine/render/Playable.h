#pragma once

namespace engine {

// A part of an effect. Who plays the effect starts and ends all its parts together.
struct Playable {
  virtual ~Playable() = default;
  virtual void Play() = 0;   // anew
  virtual void Stop() = 0;   // it fades
  virtual void Clear() = 0;  // nothing of it is left
};

}  // namespace engine
