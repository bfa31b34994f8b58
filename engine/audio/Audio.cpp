#include "engine/audio/Audio.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>

#include "engine/core/Log.h"

namespace engine {

namespace {

constexpr size_t mostVoices = 24;
constexpr float fullVolumeFor = 5;  // voices; more share what these have
constexpr double together = 0.035;  // seconds: the same sound again within them would only be louder
constexpr double latency = 0.1;     // the device may still be at the end of it
constexpr float loopFade = 0.5f, cutFade = 0.04f;

Audio* current = nullptr;

constexpr std::pair<std::string_view, std::string_view> groupLevels[] = {{"sfx", "SFX Volume"},
                                                                         {"music", "Music Volume"}};

void WriteNumber(std::ofstream& out, uint32_t value, int bytes) {
  for (int i = 0; i < bytes; ++i) out.put(static_cast<char>(value >> (8 * i)));
}

}  // namespace

Audio::Audio(const std::filesystem::path& recipes, AudioOutput output) : records(output == AudioOutput::Recording) {
  for (const auto& file : std::filesystem::directory_iterator(recipes)) {
    if (file.path().extension() != ".txt") continue;
    for (Recipe& recipe : ReadRecipes(file)) {
      const std::string name = recipe.name;
      if (!sounds.try_emplace(name, Sound{std::move(recipe)}).second)
        throw std::runtime_error(fmt::format("{}: there are two sounds {}", file.path().string(), name));
    }
  }
  current = this;
  // Without a card of its own a machine may still reach a sound server. The driver for cards would only complain aloud.
  if (!std::filesystem::exists("/dev/snd")) setenv("ALSOFT_DRIVERS", "pipewire,pulse", false);
  if (output != AudioOutput::None) preparation = std::async(std::launch::async, [this] { return Prepare(records); });
}

Audio::~Audio() {
  if (preparation.valid()) preparation.wait();
  current = nullptr;
}

Audio* Audio::Current() {
  return current;
}

std::unique_ptr<AudioDevice> Audio::Prepare(bool recorder) {
  auto opened = AudioDevice::Open(recorder);
  if (!opened) return nullptr;
  for (auto& [name, sound] : sounds) sound.kept = opened->Keep(Render(sound.recipe));
  return opened;
}

const Audio::Sound& Audio::Find(const std::string& name) const {
  const auto found = sounds.find(name);
  if (found == sounds.end()) throw std::runtime_error(fmt::format("There is no sound \"{}\"", name));
  return found->second;
}

float Audio::Level(const std::string& name) const {
  const auto found = levels.find(name);
  if (found != levels.end()) return found->second;
  throw std::logic_error("Audio Mixer can not expose value by the specified name: '" + name + "'.");
}

size_t Audio::Voices() const {
  return static_cast<size_t>(std::ranges::count(voices, false, &Voice::ends));
}

void Audio::Start(const Voice& voice) {
  auto& sound = sounds.find(voice.sound->recipe.name)->second;
  if (now - sound.lastStart < together && sound.lastStart >= 0 && !sound.recipe.isLoop) return;
  sound.lastStart = now;
  MakeRoom();
  voices.push_back(voice);
  if (OnPlayed) OnPlayed(sound.recipe.name);
}

// The oldest gives way, but no loop.
void Audio::MakeRoom() {
  if (Voices() < mostVoices) return;
  const auto oldest =
      std::ranges::find_if(voices, [](const Voice& voice) { return !voice.ends && !voice.sound->recipe.isLoop; });
  if (oldest != voices.end()) oldest->ends = true;
}

void Audio::Update(double seconds) {
  if (preparation.valid() && (records || preparation.wait_for(std::chrono::seconds(0)) == std::future_status::ready)) {
    device = preparation.get();
    if (!device) WriteLog(LogKind::Log, "No sound device was found: the game is silent");
  }
  if (paused) return;
  now += seconds;
  const float share = std::min(1.0f, std::sqrt(fullVolumeFor / static_cast<float>(std::max<size_t>(Voices(), 1))));
  crowd += (share - crowd) * std::min(1.0f, static_cast<float>(seconds) * 12);
  std::erase_if(voices, [&](Voice& voice) { return !Advance(voice, static_cast<float>(seconds)); });
  if (device && records) {
    const auto wanted = static_cast<size_t>(now * sampleRate);
    const Samples heard = device->Record(wanted - recording.size());
    recording.insert(recording.end(), heard.begin(), heard.end());
  }
}

bool Audio::Advance(Voice& voice, float seconds) {
  const bool isLoop = voice.sound->recipe.isLoop;
  const float step = seconds / (isLoop ? loopFade : cutFade);
  voice.fade = std::clamp(voice.fade + (voice.ends ? -step : step), 0.0f, 1.0f);
  if (!isLoop && (voice.playing || !device)) voice.left -= seconds * voice.pitch;
  const bool isOver = voice.left < -latency || (voice.ends && voice.fade == 0);
  if (device && isOver && voice.playing) device->Stop(voice.playing);
  if (device && !isOver) Show(voice);
  return !isOver;
}

void Audio::Show(Voice& voice) {
  if (voice.playing)
    device->SetVolume(voice.playing, VolumeOf(voice));
  else
    voice.playing = device->Start(voice.sound->kept, voice.sound->recipe.isLoop, VolumeOf(voice), voice.pitch);
}

float Audio::VolumeOf(const Voice& voice) const {
  float volume = voice.volume * voice.scale * voice.fade * crowd;
  for (const auto& [group, level] : groupLevels) {
    const auto found = group == voice.group ? levels.find(level) : levels.end();
    if (found != levels.end()) volume *= FactorOf(found->second);
  }
  return volume;
}

void Audio::Pause(bool value) {
  if (paused == value) return;
  paused = value;
  if (device) device->Pause(value);
}

void Audio::SaveRecording(const std::filesystem::path& file) const {
  std::ofstream out(file, std::ios::binary);
  const auto size = static_cast<uint32_t>(recording.size() * 2);
  out << "RIFF";
  WriteNumber(out, 36 + size, 4);
  out << "WAVEfmt ";
  WriteNumber(out, 16, 4);
  WriteNumber(out, 1, 2);  // plain numbers
  WriteNumber(out, 1, 2);  // one channel
  WriteNumber(out, sampleRate, 4);
  WriteNumber(out, sampleRate * 2, 4);
  WriteNumber(out, 2, 2);
  WriteNumber(out, 16, 2);
  out << "data";
  WriteNumber(out, size, 4);
  for (float sample : recording) WriteNumber(out, static_cast<uint32_t>(std::clamp(sample, -1.0f, 1.0f) * 32767), 2);
  if (!out.flush()) throw std::runtime_error(fmt::format("Cannot write {}", file.string()));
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
  if (current) current->Start({id, &current->Find(loop), group, volume, 1, 1, INFINITY, 0});
}

void AudioSource::Stop() {
  if (!current) return;
  for (Audio::Voice& voice : current->voices) voice.ends |= voice.source == id && voice.sound->recipe.isLoop;
}

void AudioSource::PlayOneShot(const std::string& sound, float scale, float pitch) {
  if (!current) return;
  const Audio::Sound& found = current->Find(sound);
  current->Start({id, &found, group, volume, scale, pitch, found.recipe.length});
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
