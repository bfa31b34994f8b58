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

constexpr size_t mostVoices = 24;
constexpr float fullVolumeFor = 5;  // this many voices play at full volume; more share the same total
constexpr double together = 0.035;  // seconds within which a repeated sound is skipped: it would only be louder
constexpr double latency = 0.1;     // seconds for which the device may still be playing the end of a sound
constexpr float loopFade = 0.5f, cutFade = 0.04f;
constexpr float loud = -23, stepBack = -6;  // dB: sounds above `loud` lower the music by `stepBack`
constexpr float stepTime = 0.04f, returnTime = 0.7f;
constexpr float widest = 0.3f;  // takes are placed at random up to this far to the left or right

Audio* current = nullptr;

std::vector<std::filesystem::path> TextFiles(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> files = ContentFiles(folder);
  std::erase_if(files, [](const auto& file) { return file.extension() != ".txt"; });
  return files;
}

}  // namespace

Audio::Audio(const std::filesystem::path& content, AudioOutput output)
    : content(content), records(output == AudioOutput::Recording) {
  ReadNames();
  current = this;
  // A machine without a sound card may still reach a sound server. The driver for sound cards would only print errors.
  if (!std::filesystem::exists("/dev/snd")) setenv("ALSOFT_DRIVERS", "pipewire,pulse", false);
  if (output != AudioOutput::None) preparation = std::async(std::launch::async, [this] { return Prepare(); });
}

Audio::~Audio() {
  if (preparation.valid()) preparation.wait();
  LoseDevice();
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
    sounds.try_emplace(name, Sound{.recipe = {.name = name, .isLoop = true}, .isPiece = true});
  }
}

std::unique_ptr<AudioDevice> Audio::Prepare() {
  auto opened = AudioDevice::Open(records);
  if (!opened) return nullptr;
  for (auto& [name, sound] : sounds) {
    if (sound.recipe.isLoop) continue;
    sound.kept = Keep(*opened, sound.recipe);
    sound.isMissing = sound.kept.empty();
  }
  return opened;
}

std::vector<uint32_t> Audio::Keep(AudioDevice& by, const Recipe& recipe) const {
  std::vector<uint32_t> kept;
  for (int take = 1; take <= recipe.takes; ++take) {
    try {
      kept.push_back(by.Keep(ReadWave(ContentFile(content / "built/sounds" / FileOf(recipe.name, take)))));
    } catch (...) {
      WriteException(std::current_exception(), "Can't load a sound");
    }
  }
  return kept;
}

Audio::Sound& Audio::Find(const std::string& name) {
  const auto found = sounds.find(name);
  if (found == sounds.end()) throw std::runtime_error(fmt::format("There is no sound \"{}\"", name));
  return found->second;
}

size_t Audio::Voices() const {
  return static_cast<size_t>(std::ranges::count(voices, false, &Voice::ends));
}

void Audio::Start(Voice voice) {
  Sound& sound = *voice.sound;
  if (now - sound.lastStart < together && sound.lastStart >= 0 && !sound.recipe.isLoop) return;
  sound.lastStart = now;
  if (!sound.recipe.isLoop && sound.recipe.loudness + Decibels(voice.volume * voice.scale) > loud) lastLoud = now;
  MakeRoom();
  voices.push_back(voice);
  if (OnPlayed) OnPlayed(sound.recipe.name);
}

// Stops the oldest voice, but never a loop.
void Audio::MakeRoom() {
  if (Voices() < mostVoices) return;
  const auto oldest =
      std::ranges::find_if(voices, [](const Voice& voice) { return !voice.ends && !voice.sound->recipe.isLoop; });
  if (oldest != voices.end()) oldest->ends = true;
}

void Audio::Update(double seconds) {
  FindDevice();
  if (paused) return;
  now += seconds;
  const float share = std::min(1.0f, std::sqrt(fullVolumeFor / static_cast<float>(std::max<size_t>(Voices(), 1))));
  crowd += (share - crowd) * std::min(1.0f, static_cast<float>(seconds) * 12);
  StepBack(static_cast<float>(seconds));
  std::erase_if(voices, [&](Voice& voice) { return !Advance(voice, static_cast<float>(seconds)); });
  if (device) device->ReadOn();
  if (device && records) {
    const auto wanted = static_cast<size_t>(now * sampleRate);
    const Samples heard = device->Record(wanted - recording.size() / 2);
    recording.insert(recording.end(), heard.begin(), heard.end());
  }
}

void Audio::FindDevice() {
  if (preparation.valid() && (records || preparation.wait_for(std::chrono::seconds(0)) == std::future_status::ready)) {
    device = preparation.get();
    if (!device) WriteLog(LogKind::Log, "No sound device found: the game will be silent");
  }
  if (device && !device->IsThere()) {
    WriteLog(LogKind::Log, "The sound device was disconnected: the game is now silent");
    LoseDevice();
  }
}

void Audio::LoseDevice() {
  for (Voice& voice : voices) voice.playing = 0;
  device = nullptr;
}

void Audio::StepBack(float seconds) {
  const bool isLoud = lastLoud >= 0 && now - lastLoud < 2 * stepTime;
  aside = std::clamp(aside + (isLoud ? seconds / stepTime : -seconds / returnTime), 0.0f, 1.0f);
}

bool Audio::Advance(Voice& voice, float seconds) {
  const bool isLoop = voice.sound->recipe.isLoop;
  const float step = seconds / (isLoop ? loopFade : cutFade);
  voice.fade = std::clamp(voice.fade + (voice.ends ? -step : step), 0.0f, 1.0f);
  if (!isLoop && (voice.playing || !device || voice.sound->isMissing)) voice.left -= seconds * voice.pitch;
  const bool isOver = voice.left < -latency || (voice.ends && voice.fade == 0);
  if (device && isOver && voice.playing) device->Stop(voice.playing);
  if (device && !isOver) Show(voice);
  return !isOver;
}

void Audio::Show(Voice& voice) {
  if (voice.playing) return device->SetVolume(voice.playing, VolumeOf(voice));
  if (voice.sound->isMissing) return;
  const Recipe& recipe = voice.sound->recipe;
  AudioDevice::How how{.volume = VolumeOf(voice), .pitch = voice.pitch, .echo = recipe.echo};
  if (recipe.isLoop) return ShowLoop(voice, how);
  const std::vector<uint32_t>& takes = voice.sound->kept;
  Random& random = Random::Seen();
  if (recipe.takes > 1) how.side = random.Range(-widest, widest);
  voice.playing = device->Start(takes[static_cast<size_t>(random.Next(static_cast<int>(takes.size())))], how);
}

void Audio::ShowLoop(Voice& voice, const AudioDevice::How& how) {
  const Recipe& recipe = voice.sound->recipe;
  if (recipe.room > 0) device->SetRoom(recipe.room);
  try {
    const char* folder = voice.sound->isPiece ? "built/music" : "built/sounds";
    voice.playing = device->StartLoop(ContentFile(content / folder / FileOf(recipe.name, 1)), how);
  } catch (...) {
    voice.sound->isMissing = true;
    WriteException(std::current_exception(), "Can't load a sound");
  }
}

float Audio::VolumeOf(const Voice& voice) const {
  return voice.volume * voice.scale * voice.fade * (voice.sound->isPiece ? FactorOf(stepBack * aside) : crowd);
}

void Audio::Pause(bool value) {
  if (paused == value) return;
  paused = value;
  if (device) device->Pause(value);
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
  for (Audio::Voice& voice : current->voices) voice.ends |= voice.source == id;
}

void AudioSource::Play(const std::string& loop) {
  Stop();
  if (current) current->Start({id, &current->Find(loop), volume, 1, 1, INFINITY, 0});
}

void AudioSource::Stop() {
  if (!current) return;
  for (Audio::Voice& voice : current->voices) voice.ends |= voice.source == id && voice.sound->recipe.isLoop;
}

void AudioSource::PlayOneShot(const std::string& sound, float scale, float pitch) {
  if (!current) return;
  Audio::Sound& found = current->Find(sound);
  current->Start({id, &found, volume, scale, pitch, found.recipe.length});
}

bool AudioSource::IsPlaying() const {
  return current && std::ranges::any_of(current->voices, [this](const Audio::Voice& voice) {
           return voice.source == id && !voice.ends;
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
