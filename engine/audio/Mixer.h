#pragma once
#include <cmath>
#include <cstddef>

namespace engine {

// Keeps the music and many sounds at the same time from drowning each other out:
// - Each loud sound lowers the music for a moment.
// - The more sounds are playing, the quieter each of them gets.
class Mixer {
 public:
  void OnSoundStarted(float loudness);            // in dB
  void Update(float seconds, size_t soundCount);  // call every frame

  // Factors for the volume
  float MusicVolume() const;
  float SoundVolume() const { return soundVolume; }

 private:
  void UpdateMusic(float seconds);
  void UpdateSounds(float seconds, size_t count);

  float sinceLoudSound = INFINITY;  // seconds
  float musicLowering = 0;          // 0: the music is as loud as usual, 1: it is fully lowered
  float soundVolume = 1;
};

}  // namespace engine
