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

// Loud sounds lower the music for a moment. Both are in dB.
constexpr float loudThreshold = -23, loweredMusic = -6;

// Seconds
constexpr double minRepeatInterval = 0.035;  // a sound repeated sooner is skipped: it would only be louder
constexpr double latency = 0.1;              // the device may play the end of a sound up to this much later
constexpr double retryInterval = 2;          // a sound server needs a moment to restart
constexpr float loopFade = 0.5f;             // how long loops take to fade in and out
constexpr float cutFade = 0.04f;             // how long other sounds take to fade out if they are stopped
constexpr float loweringTime = 0.04f;        // of the music
constexpr float loweredFor = 0.04f;
constexpr float recoveryTime = 0.7f;

Audio* current = nullptr;

std::vector<std::filesystem::path> TextFiles(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> files = ContentFiles(folder);
  std::erase_if(files, [](const auto& file) { return file.extension() != ".txt"; });
  return files;
}

}  // namespace

Audio::Audio(const std::filesystem::path& content, AudioOutput output)
    : content(content), isRecording(output == AudioOutput::Recording) {
  ReadNames();
  current = this;
  // A machine without a sound card may still reach a sound server. The driver for sound cards would only print errors.
  if (!std::filesystem::exists("/dev/snd")) setenv("ALSOFT_DRIVERS", "pipewire,pulse", false);
  setenv("ALSOFT_CONF", (content / "settings/openal.conf").c_str(), false);
  if (output != AudioOutput::None) StartPreparing();
}

Audio::~Audio() {
  if (preparation.valid()) preparation.wait();
  Pause(true);  // the device fades out first, because a sudden end would click
  CloseDevice();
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

Audio::Sound& Audio::Find(const std::string& name) {
  const auto found = sounds.find(name);
  if (found == sounds.end()) throw std::runtime_error(fmt::format("There is no sound \"{}\"", name));
  return found->second;
}

void Audio::Update(double seconds) {
  UpdateDevice(seconds);
  if (paused) return;
  now += seconds;
  const auto step = static_cast<float>(seconds);
  UpdateCrowdVolume(step);
  UpdateDucking(step);
  std::erase_if(voices, [&](Voice& voice) { return !Advance(voice, step); });
  if (device) device->UpdateStreams();
  if (device && isRecording) RecordFrame();
}

// Device

void Audio::StartPreparing() {
  preparation = std::async(std::launch::async, [this] { return Prepare(); });
}

Audio::Prepared Audio::Prepare() const {
  Prepared prepared{.device = AudioDevice::Open(isRecording), .takes = {}};
  if (!prepared.device) return prepared;
  for (const auto& [name, sound] : sounds) {
    if (!sound.recipe.isLoop) prepared.takes[name] = LoadTakes(*prepared.device, sound.recipe);
  }
  return prepared;
}

std::vector<uint32_t> Audio::LoadTakes(AudioDevice& target, const Recipe& recipe) const {
  std::vector<uint32_t> takes;
  for (int take = 1; take <= recipe.takes; ++take) {
    try {
      const auto file = ContentFile(content / "built/sounds" / SoundFileName(recipe.name, take));
      takes.push_back(target.Load(ReadWave(file)));
    } catch (...) {
      WriteException(std::current_exception(), "Can't load a sound");
    }
  }
  return takes;
}

void Audio::UpdateDevice(double seconds) {
  if (preparation.valid()) {
    if (isRecording) preparation.wait();  // so that the recording contains every sound
    const bool isReady = preparation.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    if (!isReady) return;
    Use(preparation.get());
  }

  if (device && !device->IsConnected()) {
    WriteLog(LogKind::Log, "The sound device was disconnected: looking for another one");
    CloseDevice();
    untilRetry = retryInterval;
  }
  if (device) return;
  untilRetry -= seconds;  // stays infinite if there was no device from the start
  if (untilRetry > 0) return;
  untilRetry = retryInterval;
  StartPreparing();
}

void Audio::Use(Prepared prepared) {
  device = std::move(prepared.device);
  const bool isFirstTry = untilRetry == INFINITY;
  if (!device && isFirstTry) WriteLog(LogKind::Log, "No sound device found: the game will be silent");
  for (auto& [name, takes] : prepared.takes) {
    Sound& sound = sounds.at(name);
    sound.canBeRead = !takes.empty();
    sound.takes = std::move(takes);
  }
}

void Audio::CloseDevice() {
  for (Voice& voice : voices) voice.playback = 0;
  device = nullptr;
}

void Audio::RecordFrame() {
  const auto totalFrames = static_cast<size_t>(now * sampleRate);
  const Samples samples = device->Record(totalFrames - recording.size() / 2);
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

  const bool canStart = device && voice.playback == 0 && voice.sound->canBeRead;
  if (canStart && !hasFadedOut) {
    StartPlayback(voice);
    return true;  // its time begins to run in the next frame
  }

  voice.remaining -= seconds * voice.pitch;
  const bool hasEnded = voice.remaining < -latency;
  const bool isPlaying = voice.playback != 0;
  if (hasEnded || hasFadedOut) {
    if (isPlaying) device->Stop(voice.playback);
    return false;
  }
  if (isPlaying) device->SetVolume(voice.playback, VolumeOf(voice));
  return true;
}

void Audio::StartPlayback(Voice& voice) {
  const Recipe& recipe = voice.sound->recipe;
  AudioDevice::PlaybackOptions options{.volume = VolumeOf(voice), .pitch = voice.pitch, .reverb = recipe.echo};
  if (recipe.isLoop) return StartLoop(voice, options);

  Random& random = Random::Cosmetic();
  if (recipe.takes > 1) options.pan = random.Range(-maxPan, maxPan);
  const std::vector<uint32_t>& takes = voice.sound->takes;
  const int take = random.Next(static_cast<int>(takes.size()));
  voice.playback = device->Start(takes[static_cast<size_t>(take)], options);
  voice.remaining = recipe.length;  // the device plays all of it, even if the voice has waited for the device
}

void Audio::StartLoop(Voice& voice, const AudioDevice::PlaybackOptions& options) {
  const Recipe& recipe = voice.sound->recipe;
  if (recipe.room > 0) device->SetReverbTime(recipe.room);
  try {
    const char* folder = voice.sound->isMusic ? "built/music" : "built/sounds";
    voice.playback = device->StartLoop(ContentFile(content / folder / SoundFileName(recipe.name, 1)), options);
  } catch (...) {
    voice.sound->canBeRead = false;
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
  const bool isLowered = now - lastLoudSound < loweringTime + loweredFor;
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
  if (device && !isRecording) device->Pause(value);  // a recording just gets no samples meanwhile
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
