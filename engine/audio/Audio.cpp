#include "engine/audio/Audio.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/data/Content.h"

namespace engine {

namespace {

constexpr size_t maxVoices = 24;
constexpr float fullVolumeFor = 5;  // this many voices play at full volume; more share the same total
constexpr float maxPan = 0.3f;  // sounds with several takes are placed at random up to this far to the left or right

// Seconds
constexpr double minRepeatInterval = 0.035;  // a sound repeated sooner is skipped: it would only be louder
constexpr double latency = 0.1;              // the device may play the end of a sound up to this much later
constexpr float loopFade = 0.5f;             // how long loops take to fade in and out
constexpr float cutFade = 0.04f;             // how long other sounds take to fade out if they are stopped

// Each loud sound lowers the music for a moment.
constexpr float loudThreshold = -23;    // dB
constexpr float loweredMusic = -6;      // dB
constexpr float loweringTime = 0.04f;   // until the music is fully lowered
constexpr float recoveryStart = 0.08f;  // after the start of the sound, the music begins to get louder again
constexpr float recoveryTime = 0.7f;    // until it is as loud as before

Audio* current = nullptr;

std::vector<std::filesystem::path> TextFiles(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> files = ContentFiles(folder);
  std::erase_if(files, [](const auto& file) { return file.extension() != ".txt"; });
  return files;
}

}  // namespace

Audio::Audio(const std::filesystem::path& content, AudioOutput output) : content(content), output(output) {
  ReadNames();
  current = this;
  // A machine without a sound card may still reach a sound server. The driver for sound cards would only print errors.
  if (!std::filesystem::exists("/dev/snd")) setenv("ALSOFT_DRIVERS", "pipewire,pulse", false);
  setenv("ALSOFT_CONF", (content / "settings/openal.conf").c_str(), false);
  if (output != AudioOutput::None) connection.emplace(FilesToLoad(), output == AudioOutput::Recording);
}

Audio::~Audio() {
  Pause(true);  // the device fades out first, because a sudden end would click
  current = nullptr;
}

Audio* Audio::Current() {
  return current;
}

void Audio::ReadNames() {
  for (const auto& file : TextFiles(content / "sounds/recipes")) {
    try {
      for (Recipe& recipe : ReadRecipes(ContentFile(file))) {
        const std::string name = recipe.name;
        if (!sounds.try_emplace(name, Sound{std::move(recipe)}).second)
          WriteLog(LogKind::Error, fmt::format("{}: duplicate sound \"{}\"", file.string(), name));
      }
    } catch (...) {
      WriteException(std::current_exception(), "Can't read sound recipes");
    }
  }
  for (const auto& score : TextFiles(content / "music")) {
    const std::string name = score.stem();
    sounds.try_emplace(name, Sound{.recipe = {.name = name, .isLoop = true}, .isMusic = true});
  }
}

// All sounds except loops, which are streamed.
DeviceConnection::Files Audio::FilesToLoad() const {
  DeviceConnection::Files files;
  for (const auto& [name, sound] : sounds) {
    if (sound.recipe.isLoop) continue;
    std::vector<std::filesystem::path>& takes = files[name];
    for (int take = 1; take <= sound.recipe.takes; ++take) {
      takes.push_back(content / "built/sounds" / SoundFileName(name, take));
    }
  }
  return files;
}

Audio::Sound& Audio::Find(const std::string& name) {
  const auto found = sounds.find(name);
  if (found == sounds.end()) throw std::runtime_error(fmt::format("There is no sound \"{}\"", name));
  return found->second;
}

void Audio::Update(double seconds) {
  const bool hasDeviceChanged = connection && connection->Update(seconds);
  if (hasDeviceChanged) {
    for (Voice& voice : voices) voice.playback = 0;  // a new device has to start them again
  }
  if (paused) return;

  now += seconds;
  const auto step = static_cast<float>(seconds);
  UpdateCrowdVolume(step);
  UpdateDucking(step);
  std::erase_if(voices, [&](Voice& voice) {
    if (Advance(voice, step)) return false;
    if (voice.playback != 0) Device()->Stop(voice.playback);
    return true;
  });
  if (!Device()) return;
  Device()->UpdateStreams();
  if (output == AudioOutput::Recording) RecordFrame();
}

void Audio::RecordFrame() {
  const auto totalFrames = static_cast<size_t>(now * sampleRate);
  const Samples samples = Device()->Record(totalFrames - recording.size() / 2);
  recording.insert(recording.end(), samples.begin(), samples.end());
}

// Voices

size_t Audio::VoiceCount() const {
  return static_cast<size_t>(std::ranges::count(voices, false, &Voice::isFadingOut));
}

void Audio::Start(Voice voice) {
  Sound& sound = *voice.sound;
  const bool isLoop = sound.recipe.isLoop;
  if (!isLoop && now - sound.lastStart < minRepeatInterval) return;
  sound.lastStart = now;
  const float loudness = sound.recipe.loudness + GainToDecibels(voice.volume * voice.volumeScale);
  if (!isLoop && loudness > loudThreshold) lastLoudSound = now;
  LimitVoices();
  voices.push_back(voice);
  if (OnPlayed) OnPlayed(sound.recipe.name);
}

// Stops the oldest voice, but never a loop.
void Audio::LimitVoices() {
  if (VoiceCount() < maxVoices) return;
  const auto oldest = std::ranges::find_if(
      voices, [](const Voice& voice) { return !voice.isFadingOut && !voice.sound->recipe.isLoop; });
  if (oldest != voices.end()) oldest->isFadingOut = true;
}

bool Audio::Advance(Voice& voice, float seconds) {
  const float fadeStep = seconds / (voice.sound->recipe.isLoop ? loopFade : cutFade);
  voice.fade = std::clamp(voice.fade + (voice.isFadingOut ? -fadeStep : fadeStep), 0.0f, 1.0f);
  const bool hasFadedOut = voice.isFadingOut && voice.fade == 0;
  if (hasFadedOut) return false;

  if (voice.playback == 0 && CanPlay(*voice.sound)) {
    StartPlayback(voice);
    return true;  // it only begins now, so none of its time has passed
  }

  voice.remaining -= seconds * voice.pitch;
  if (voice.remaining < -latency) return false;
  if (voice.playback != 0) Device()->SetVolume(voice.playback, VolumeOf(voice));
  return true;
}

bool Audio::CanPlay(const Sound& sound) const {
  if (!Device()) return false;
  return sound.recipe.isLoop ? !sound.isDamaged : !connection->TakesOf(sound.recipe.name).empty();
}

void Audio::StartPlayback(Voice& voice) {
  const Recipe& recipe = voice.sound->recipe;
  AudioDevice::PlaybackOptions options{.volume = VolumeOf(voice), .pitch = voice.pitch, .reverb = recipe.echo};
  if (recipe.isLoop) return StartLoop(voice, options);

  Random& random = Random::Cosmetic();
  if (recipe.takes > 1) options.pan = random.Range(-maxPan, maxPan);
  const std::vector<uint32_t>& takes = connection->TakesOf(recipe.name);
  const int take = random.Next(static_cast<int>(takes.size()));
  voice.playback = Device()->Start(takes[static_cast<size_t>(take)], options);
  voice.remaining = recipe.length;  // all of it, even if the voice has waited for the device
}

void Audio::StartLoop(Voice& voice, const AudioDevice::PlaybackOptions& options) {
  const Recipe& recipe = voice.sound->recipe;
  if (recipe.room > 0) Device()->SetReverbTime(recipe.room);
  try {
    const char* folder = voice.sound->isMusic ? "built/music" : "built/sounds";
    voice.playback = Device()->StartLoop(ContentFile(content / folder / SoundFileName(recipe.name, 1)), options);
  } catch (...) {
    voice.sound->isDamaged = true;
    WriteException(std::current_exception(), "Can't load a sound");
  }
}

// Volume

void Audio::UpdateCrowdVolume(float seconds) {
  const auto count = static_cast<float>(std::max<size_t>(VoiceCount(), 1));
  const float target = std::min(1.0f, std::sqrt(fullVolumeFor / count));
  crowdVolume += (target - crowdVolume) * std::min(1.0f, seconds * 12);  // changes gradually
}

void Audio::UpdateDucking(float seconds) {
  const bool isLowered = now - lastLoudSound < recoveryStart;
  const float change = isLowered ? seconds / loweringTime : -seconds / recoveryTime;
  ducking = std::clamp(ducking + change, 0.0f, 1.0f);
}

float Audio::VolumeOf(const Voice& voice) const {
  const float ownVolume = voice.volume * voice.volumeScale * voice.fade;
  if (voice.sound->isMusic) return ownVolume * DecibelsToGain(loweredMusic * ducking);
  return ownVolume * crowdVolume;
}

void Audio::Pause(bool value) {
  if (paused == value) return;
  paused = value;
  if (Device() && output == AudioOutput::Speakers) Device()->Pause(value);  // a recording just gets no samples
}

void Audio::SaveRecording(const std::filesystem::path& file) const {
  WriteWave(file, Wave(2, recording));
}

// Sources

namespace {
int lastSource = 0;
}

AudioSource::AudioSource() : id(++lastSource) {}

AudioSource::~AudioSource() {
  if (!current) return;
  for (Audio::Voice& voice : current->voices) voice.isFadingOut |= voice.source == id;
}

void AudioSource::Play(const std::string& loop) {
  Stop();
  if (!current) return;
  current->Start({.source = id, .sound = &current->Find(loop), .volume = volume, .remaining = INFINITY, .fade = 0});
}

void AudioSource::Stop() {
  if (!current) return;
  for (Audio::Voice& voice : current->voices) voice.isFadingOut |= voice.source == id && voice.sound->recipe.isLoop;
}

void AudioSource::PlayOneShot(const std::string& sound, float volumeScale, float pitch) {
  if (!current) return;
  Audio::Sound& found = current->Find(sound);
  current->Start({.source = id,
                  .sound = &found,
                  .volume = volume,
                  .volumeScale = volumeScale,
                  .pitch = pitch,
                  .remaining = found.recipe.length});
}

bool AudioSource::IsPlaying() const {
  return current && std::ranges::any_of(current->voices, [this](const Audio::Voice& voice) {
           return voice.source == id && !voice.isFadingOut;
         });
}

void AudioSource::SetVolume(float value) {
  volume = value;
  if (!current) return;
  for (Audio::Voice& voice : current->voices) {
    if (voice.source == id) voice.volume = value;
  }
}

}  // namespace engine
