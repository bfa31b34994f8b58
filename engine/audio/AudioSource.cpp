/*
 * Numbers the sources from 1 and passes their calls on to the current Audio under that number;
 * while there is no Audio, the calls do nothing.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/Audio.h"

namespace engine {

namespace {
int lastSource = 0;
}

AudioSource::AudioSource() : id(++lastSource) {}

AudioSource::~AudioSource() {
  if (Audio* audio = Audio::Current()) audio->FadeOut(id);
}

void AudioSource::Play(const std::string& sound, float volume, float pitch) {
  if (Audio* audio = Audio::Current()) audio->Play(id, sound, volume, pitch);
}

void AudioSource::SetVolume(float volume) {
  if (Audio* audio = Audio::Current()) audio->SetVolume(id, volume);
}

}  // namespace engine
