#pragma once
#include <string>

namespace engine {

// Plays sounds. Loops last until the source is destroyed, all others until they end. Destroying the source fades out
// everything that it is still playing. Does nothing in a program without sound.
class AudioSource {
 public:
  AudioSource();
  ~AudioSource();
  AudioSource(const AudioSource&) = delete;

  void Play(const std::string& sound, float volume = 1, float pitch = 1);
  void SetVolume(float volume);  // of everything that it is playing

 private:
  const int id;
};

}  // namespace engine
