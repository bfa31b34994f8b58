#pragma once
#include <functional>
#include <future>
#include <map>
#include <string_view>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/Recipe.h"

namespace engine {

enum class AudioOutput { None, Speakers, Recording };

// Everything that sounds: the sounds of content/sounds/recipes and the pieces of content/music, as the build has made
// them. Without an output it keeps the same books, and nothing is read. The device is opened and the sounds are read
// beside the game, a loop while it plays: what is asked for before that begins a moment later. What cannot be read is
// logged and missing. Sources play here; the world needs no other access.
class Audio {
 public:
  Audio(const std::filesystem::path& content, AudioOutput output);
  ~Audio();
  Audio(const Audio&) = delete;
  static Audio* Current();  // none in a program that is not to be heard

  void Update(double seconds);  // each frame, in real time
  void Pause(bool paused);      // everything holds its breath

  bool Knows(const std::string& sound) const { return sounds.contains(sound); }
  bool IsLoop(const std::string& sound) { return Find(sound).recipe.isLoop; }
  bool IsReady() const { return device != nullptr; }
  size_t Voices() const;                                        // that sound now, without those that fade out
  std::function<void(const std::string& sound)> OnPlayed;       // for whoever checks what is heard
  const Samples& Recording() const { return recording; }        // two channels
  void SaveRecording(const std::filesystem::path& file) const;  // as a WAV file

 private:
  friend class AudioSource;
  struct Sound {
    Recipe recipe;
    bool isPiece = false, isMissing = false;
    std::vector<uint32_t> kept;  // its takes, by the device; a loop is read while it plays
    double lastStart = -1;
  };
  struct Voice {
    int source;
    Sound* sound;
    float volume, scale, pitch;  // the volume is the source's
    double left;                 // seconds; a loop has no end
    float fade = 1;              // a loop comes and goes gently
    bool ends = false;
    uint32_t playing = 0;  // by the device, once it is there
  };

  void ReadNames();
  std::unique_ptr<AudioDevice> Prepare();
  std::vector<uint32_t> Keep(AudioDevice& by, const Recipe& recipe) const;
  Sound& Find(const std::string& name);
  void Start(Voice voice);
  void MakeRoom();
  void FindDevice();
  void LoseDevice();
  bool Advance(Voice& voice, float seconds);  // false once it is over
  void Show(Voice& voice);
  void ShowLoop(Voice& voice, const AudioDevice::How& how);
  void StepBack(float seconds);
  float VolumeOf(const Voice& voice) const;

  const std::filesystem::path content;
  const bool records;
  std::unique_ptr<AudioDevice> device;
  std::map<std::string, Sound, std::less<>> sounds;
  std::vector<Voice> voices;  // in the order in which they began
  std::future<std::unique_ptr<AudioDevice>> preparation;
  Samples recording;
  double now = 0, lastLoud = -1;
  float crowd = 1;  // many at once are each a little quieter
  float aside = 0;  // how far music has stepped back for a loud sound, 0 to 1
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

 private:
  const int id;
  float volume = 1;
};

}  // namespace engine
