#include "engine/audio/Audio.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/data/Content.h"

namespace engine {

namespace {

constexpr size_t maxVoices = 24;
constexpr double minRepeatInterval = 0.035;  // seconds; a sound repeated sooner is skipped: it would only be louder

Audio* current = nullptr;

}  // namespace

Audio::Audio(const std::filesystem::path& content, AudioOutput output) : output(output), sounds(ReadSounds(content)) {
  current = this;
  // A machine without a sound card may still reach a sound server. The driver for sound cards would only print errors.
  if (!std::filesystem::exists("/dev/snd")) setenv("ALSOFT_DRIVERS", "pipewire,pulse", false);
  setenv("ALSOFT_CONF", (content / "settings/openal.conf").c_str(), false);
  if (output != AudioOutput::None) connection.emplace(sounds, output == AudioOutput::Recording);
}

Audio::~Audio() {
  Pause(true);  // the device fades out first, because a sudden end would click
  current = nullptr;
}

Audio* Audio::Current() {
  return current;
}

const Sound& Audio::Find(const std::string& name) const {
  const auto found = sounds.find(name);
  if (found == sounds.end()) throw std::runtime_error(fmt::format("There is no sound \"{}\"", name));
  return found->second;
}

size_t Audio::VoiceCount() const {
  return static_cast<size_t>(std::ranges::count(voices, false, &Voice::isFadingOut));
}

// Requests of the sources

void Audio::Play(int source, const std::string& name, float volume, float pitch) {
  const Sound& sound = Find(name);
  const bool isLoop = sound.recipe.isLoop;
  if (!isLoop) {
    if (HasJustBegun(sound)) return;
    mixer.OnSoundStarted(sound.recipe.loudness + GainToDecibels(volume));
  }
  LimitVoices();
  voices.push_back({.source = source,
                    .sound = &sound,
                    .volume = volume,
                    .pitch = pitch,
                    .begin = now,
                    .end = EndIfStartedNow(sound, pitch),
                    .fade = isLoop ? 0.0f : 1.0f});
  if (onPlayed) onPlayed(name);
}

bool Audio::HasJustBegun(const Sound& sound) const {
  return std::ranges::any_of(
      voices, [&](const Voice& voice) { return voice.sound == &sound && now - voice.begin < minRepeatInterval; });
}

// Stops the oldest voice, but never a loop.
void Audio::LimitVoices() {
  if (VoiceCount() < maxVoices) return;
  const auto oldest = std::ranges::find_if(
      voices, [](const Voice& voice) { return !voice.isFadingOut && !voice.sound->recipe.isLoop; });
  if (oldest != voices.end()) oldest->isFadingOut = true;
}

double Audio::EndIfStartedNow(const Sound& sound, float pitch) const {
  constexpr double latency = 0.1;  // the device may play the end of a sound up to this much later
  return sound.recipe.isLoop ? INFINITY : now + sound.recipe.length / pitch + latency;
}

void Audio::SetVolume(int source, float volume) {
  for (Voice& voice : voices) {
    if (voice.source == source) voice.volume = volume;
  }
}

void Audio::FadeOut(int source) {
  for (Voice& voice : voices) {
    if (voice.source == source) voice.isFadingOut = true;
  }
}

// Every frame

void Audio::Update(double seconds) {
  const bool hasDeviceChanged = connection && connection->Update(seconds);
  if (hasDeviceChanged) {
    for (Voice& voice : voices) {
      voice.waitsForDevice = true;
      voice.playback = 0;
    }
  }
  if (paused) return;

  now += seconds;
  const auto step = static_cast<float>(seconds);
  mixer.Update(step, VoiceCount());
  for (Voice& voice : voices) {
    Fade(voice, step);
    if (Device() && !voice.HasFadedOut()) PlayOnDevice(voice);
  }
  RemoveEndedVoices();

  if (!Device()) return;
  Device()->UpdateStreams();
  if (output == AudioOutput::Recording) RecordFrame();
}

void Audio::Fade(Voice& voice, float seconds) {
  constexpr float loopFade = 0.5f, cutFade = 0.04f;  // seconds; the second is for other sounds that are stopped
  const float change = seconds / (voice.sound->recipe.isLoop ? loopFade : cutFade);
  voice.fade = std::clamp(voice.fade + (voice.isFadingOut ? -change : change), 0.0f, 1.0f);
}

void Audio::PlayOnDevice(Voice& voice) {
  if (voice.waitsForDevice) {
    voice.waitsForDevice = false;
    voice.playback = voice.sound->recipe.isLoop ? StartLoop(voice) : StartOneShot(voice);
    voice.end = EndIfStartedNow(*voice.sound, voice.pitch);  // however long it has waited, it plays to its end
  }
  if (voice.playback != 0) Device()->SetVolume(voice.playback, VolumeOf(voice));
}

uint32_t Audio::StartOneShot(const Voice& voice) {
  constexpr float maxPan = 0.3f;  // sounds with several takes are placed at random up to this far to the left or right
  const Recipe& recipe = voice.sound->recipe;
  const std::vector<uint32_t>& takes = connection->TakesOf(recipe.name);
  if (takes.empty()) return 0;

  Random& random = Random::Cosmetic();
  const float pan = recipe.takes > 1 ? random.Range(-maxPan, maxPan) : 0;
  const int take = random.Next(static_cast<int>(takes.size()));
  return Device()->Start(takes[static_cast<size_t>(take)],
                         {.volume = VolumeOf(voice), .pitch = voice.pitch, .pan = pan, .reverb = recipe.echo});
}

uint32_t Audio::StartLoop(const Voice& voice) {
  const Recipe& recipe = voice.sound->recipe;
  if (recipe.room > 0) Device()->SetReverbTime(recipe.room);
  try {
    return Device()->StartLoop(ContentFile(voice.sound->takes[0]),
                               {.volume = VolumeOf(voice), .pitch = voice.pitch, .reverb = recipe.echo});
  } catch (...) {
    WriteException(std::current_exception(), "Can't load a sound");
    return 0;
  }
}

float Audio::VolumeOf(const Voice& voice) const {
  const float mixed = voice.sound->isMusic ? mixer.MusicVolume() : mixer.SoundVolume();
  return voice.volume * voice.fade * mixed;
}

void Audio::RemoveEndedVoices() {
  std::erase_if(voices, [this](const Voice& voice) {
    const bool hasEnded = voice.HasFadedOut() || now > voice.end;
    if (hasEnded && voice.playback != 0) Device()->Stop(voice.playback);
    return hasEnded;
  });
}

void Audio::Pause(bool value) {
  if (paused == value) return;
  paused = value;
  if (Device() && output == AudioOutput::Speakers) Device()->Pause(value);  // a recording just gets no samples
}

// Recording

void Audio::RecordFrame() {
  const auto totalFrames = static_cast<size_t>(now * sampleRate);
  const Samples samples = Device()->Record(totalFrames - recording.size() / 2);
  recording.insert(recording.end(), samples.begin(), samples.end());
}

void Audio::SaveRecording(const std::filesystem::path& file) const {
  WriteWave(file, Wave(2, recording));
}

}  // namespace engine
