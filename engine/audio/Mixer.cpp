#include "engine/audio/Mixer.h"

#include <algorithm>

#include "engine/audio/Wave.h"

namespace engine {

void Mixer::OnSoundStarted(float loudness) {
  constexpr float loudThreshold = -23;
  if (loudness > loudThreshold) sinceLoudSound = 0;
}

void Mixer::Update(float seconds, size_t soundCount) {
  UpdateMusic(seconds);
  UpdateSounds(seconds, soundCount);
}

// When a loud sound starts, the music fades down quickly, stays there for a moment, and slowly gets louder again.
void Mixer::UpdateMusic(float seconds) {
  constexpr float fadeDown = 0.04f, untilFadeUp = 0.08f, fadeUp = 0.7f;  // seconds
  sinceLoudSound += seconds;
  const float change = sinceLoudSound < untilFadeUp ? seconds / fadeDown : -seconds / fadeUp;
  musicLowering = std::clamp(musicLowering + change, 0.0f, 1.0f);
}

float Mixer::MusicVolume() const {
  constexpr float fullyLowered = -6;  // dB
  return DecibelsToGain(fullyLowered * musicLowering);
}

void Mixer::UpdateSounds(float seconds, size_t count) {
  constexpr float fullVolumeFor = 5;  // this many play at full volume; more of them share the same total
  const float target = std::min(1.0f, std::sqrt(fullVolumeFor / static_cast<float>(std::max<size_t>(count, 1))));
  soundVolume += (target - soundVolume) * std::min(1.0f, seconds * 12);  // changes gradually
}

}  // namespace engine
