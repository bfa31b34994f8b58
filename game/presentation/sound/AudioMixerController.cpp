/*
 * Converts volumes to decibels and sets them on the current audio system, or does nothing if there
 * is none.
 */
#include "game/presentation/sound/AudioMixerController.h"

#include <cmath>

#include "engine/audio/Audio.h"

namespace presentation {

void AudioMixerController::SetSoundVolume(float volume) const {
  if (auto* audio = engine::Audio::Current()) audio->SetLevel("SFX Volume", GetVolumeValue(volume));
}
void AudioMixerController::SetMusicVolume(float volume) const {
  if (auto* audio = engine::Audio::Current()) audio->SetLevel("Music Volume", GetVolumeValue(volume));
}

// Follows a quarter circle: 0 gives -80, 0.5 about -10.7 and 1 gives 0.
float AudioMixerController::GetVolumeValue(float volume) {
  return -80 + 80 * std::sqrt(1 - (volume - 1) * (volume - 1));
}

}  // namespace presentation
