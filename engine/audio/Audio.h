#pragma once
#include <cmath>
#include <functional>
#include <future>
#include <map>
#include <string_view>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/Recipe.h"

namespace engine {

enum class AudioOutput { None, Speakers, Recording };

// Plays all sounds: the ones in content/sounds/recipes and the music in content/music, as rendered by the build. Use an
// AudioSource to play them.
//
// - A sound is a recipe or a piece of music. Some sounds have several takes, of which one is chosen at random.
// - Whenever a source starts a sound, this adds a voice, which lasts until the sound has ended. This is so even if
//   nobody can hear it: without an output, without a device, or if its files can't be read.
// - The device plays the voices.
//
// Opening the device and loading the sounds takes a while, so another thread does it. The voices of that moment then
// become audible. If the device is disconnected later, the game looks for another one until it finds one.
class Audio {
 public:
  Audio(const std::filesystem::path& content, AudioOutput output);
  ~Audio();
  Audio(const Audio&) = delete;
  static Audio* Current();  // null in a program without sound

  void Update(double seconds);  // call every frame, with real time
  void Pause(bool paused);      // pauses all sounds

  bool HasSound(const std::string& sound) const { return sounds.contains(sound); }
  bool IsLoop(const std::string& sound) { return Find(sound).recipe.isLoop; }
  bool IsReady() const { return device != nullptr; }
  size_t VoiceCount() const;                                    // number of sounds playing now, except those fading out
  std::function<void(const std::string& sound)> OnPlayed;       // for checking which sounds are played
  const Samples& Recording() const { return recording; }        // interleaved stereo
  void SaveRecording(const std::filesystem::path& file) const;  // as a WAV file

 private:
  friend class AudioSource;
  struct Sound {
    Recipe recipe;
    bool isMusic = false;
    bool canBeRead = true;        // its files are there and not damaged
    std::vector<uint32_t> takes;  // the device's IDs for them; empty for loops, which are streamed
    double lastStart = -INFINITY;
  };
  struct Voice {
    int source;  // the ID of the AudioSource
    Sound* sound;
    float volume;  // of the AudioSource
    float volumeScale = 1, pitch = 1;
    double remaining;  // seconds; infinite for a loop
    float fade = 1;    // volume factor. Loops fade in from 0 to 1; whatever is stopped fades out to 0
    bool isFadingOut = false;
    uint32_t playback = 0;  // the device's ID for it; 0 while the device doesn't play it
  };
  // What the other thread returns.
  struct Prepared {
    std::unique_ptr<AudioDevice> device;                 // null if there is none
    std::map<std::string, std::vector<uint32_t>> takes;  // of all sounds except loops
  };

  // Sounds
  void ReadNames();
  Sound& Find(const std::string& name);

  // The device
  void StartPreparing();
  Prepared Prepare() const;  // runs on another thread
  std::vector<uint32_t> LoadTakes(AudioDevice& target, const Recipe& recipe) const;
  void UpdateDevice(double seconds);
  void Use(Prepared prepared);
  void CloseDevice();
  void RecordFrame();

  // Voices
  void Start(Voice voice);
  void LimitVoices();
  bool Advance(Voice& voice, float seconds);  // false once it has ended
  void StartPlayback(Voice& voice);
  void StartLoop(Voice& voice, const AudioDevice::PlaybackOptions& options);

  // Volume
  void UpdateCrowdVolume(float seconds);
  void UpdateDucking(float seconds);
  float VolumeOf(const Voice& voice) const;

  const std::filesystem::path content;
  const bool isRecording;
  std::map<std::string, Sound, std::less<>> sounds;
  std::vector<Voice> voices;  // oldest first

  std::unique_ptr<AudioDevice> device;  // null until it is prepared, and if there is none
  std::future<Prepared> preparation;    // valid while the other thread is preparing one
  double untilRetry = INFINITY;         // seconds until the game looks for another one; infinite unless one was lost

  Samples recording;
  double now = 0, lastLoudSound = -INFINITY;
  float crowdVolume = 1;  // volume factor that makes each voice a little quieter when there are many
  float ducking = 0;      // how far the music is lowered for a loud sound, from 0 to 1
  bool paused = false;
};

// Plays sounds at a volume of its own: one loop at a time, and any number of one-shot sounds that end on their own.
// Destroying the source fades out all of them.
class AudioSource {
 public:
  AudioSource();
  ~AudioSource();
  AudioSource(const AudioSource&) = delete;

  void Play(const std::string& loop);
  void Stop();  // stops only the loop
  void PlayOneShot(const std::string& sound, float volumeScale = 1, float pitch = 1);
  bool IsPlaying() const;
  void SetVolume(float value);

 private:
  const int id;
  float volume = 1;
};

}  // namespace engine
