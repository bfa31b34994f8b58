#pragma once
#include <functional>
#include <future>
#include <map>
#include <string_view>

#include "engine/audio/AudioDevice.h"

namespace engine {

enum class AudioOutput { None, Speakers, Recording };

// Everything that sounds. Without an output it keeps the same books, and nothing is rendered. Sounds go by the names of
// their recipes; an unknown one is an error. The device is opened and the sounds are rendered beside the game: what is
// asked for before that begins a moment later. Sources play here; the world needs no other access.
class Audio {
 public:
  Audio(const std::filesystem::path& recipes, AudioOutput output);
  ~Audio();
  Audio(const Audio&) = delete;
  static Audio* Current();  // none in a program that is not to be heard

  void Update(double seconds);  // each frame, in real time
  void Pause(bool paused);      // everything holds its breath

  // Named levels in dB. Sources of the group "sfx" follow "SFX Volume", those of "music" follow "Music Volume".
  void SetLevel(const std::string& name, float decibels) { levels[name] = decibels; }
  float Level(const std::string& name) const;  // an error if nobody has set it

  bool IsLoop(const std::string& sound) const { return Find(sound).recipe.isLoop; }
  bool IsReady() const { return device != nullptr; }
  size_t Voices() const;                                        // that sound now, without those that fade out
  std::function<void(const std::string& sound)> OnPlayed;       // for whoever checks what is heard
  void SaveRecording(const std::filesystem::path& file) const;  // as a WAV file

 private:
  friend class AudioSource;
  struct Sound {
    Recipe recipe;
    uint32_t kept = 0;  // by the device
    double lastStart = -1;
  };
  struct Voice {
    int source;
    const Sound* sound;
    std::string_view group;
    float volume, scale, pitch;  // the volume is the source's
    double left;                 // seconds; a loop has no end
    float fade = 1;              // a loop comes and goes gently
    bool ends = false;
    uint32_t playing = 0;  // by the device, once it is there
  };

  std::unique_ptr<AudioDevice> Prepare(bool records);
  const Sound& Find(const std::string& name) const;
  void Start(const Voice& voice);
  void MakeRoom();
  bool Advance(Voice& voice, float seconds);  // false once it is over
  void Show(Voice& voice);
  float VolumeOf(const Voice& voice) const;

  std::map<std::string, Sound, std::less<>> sounds;
  std::vector<Voice> voices;  // in the order in which they began
  std::map<std::string, float, std::less<>> levels;
  std::future<std::unique_ptr<AudioDevice>> preparation;
  std::unique_ptr<AudioDevice> device;
  const bool records;
  Samples recording;
  double now = 0;
  float crowd = 1;  // many at once are each a little quieter
  bool paused = false;
};

// Plays sounds at a volume of its own. One loop at a time; what sounds once does so beside it, and runs out by itself.
// With the source all of it fades.
class AudioSource {
 public:
  AudioSource();
  ~AudioSource();
  AudioSource(const AudioSource&) = delete;

  void Play(const std::string& loop);
  void Stop();  // the loop
  void PlayOneShot(const std::string& sound, float scale = 1, float pitch = 1);
  bool IsPlaying() const;
  void SetVolume(float value);
  void SendTo(std::string_view name) { group = name; }  // "sfx" or "music"; what begins after it

 private:
  const int id;
  float volume = 1;
  std::string_view group;
};

}  // namespace engine
