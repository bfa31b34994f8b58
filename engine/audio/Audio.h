#pragma once
#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <string_view>

#include "engine/audio/DeviceConnection.h"
#include "engine/audio/Recipe.h"

namespace engine {

enum class AudioOutput { None, Speakers, Recording };

// Plays all sounds: the ones in content/sounds/recipes and the music in content/music, as rendered by the build. Use an
// AudioSource to play them. Some sounds have several takes: slightly different versions, of which one is chosen at
// random.
//
// Whenever a source starts a sound, this adds a voice, which lasts until the sound has ended. The voice also does so if
// nobody can hear it, because the sound can't be read or there is no device. That way, the game can always ask what is
// playing. Once a device is connected, it plays all voices of that moment.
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
  bool IsReady() const { return Device() != nullptr; }
  size_t VoiceCount() const;                                    // number of sounds playing now, except those fading out
  std::function<void(const std::string& sound)> OnPlayed;       // for checking which sounds are played
  const Samples& Recording() const { return recording; }        // interleaved stereo
  void SaveRecording(const std::filesystem::path& file) const;  // as a WAV file

 private:
  friend class AudioSource;
  struct Sound {
    Recipe recipe;
    bool isMusic = false;
    bool isDamaged = false;  // only known for loops, which are streamed from their file when they start
    double lastStart = -INFINITY;
  };
  struct Voice {
    int source;  // the ID of the AudioSource
    Sound* sound;
    float volume;  // of the AudioSource
    float volumeScale = 1, pitch = 1;
    double remaining;  // seconds; infinite for a loop. Starts again when a device begins to play the voice
    float fade = 1;    // volume factor. Loops fade in from 0 to 1; whatever is stopped fades out to 0
    bool isFadingOut = false;
    uint32_t playback = 0;  // the device's ID for it; 0 while no device plays it
  };

  // Sounds
  void ReadNames();
  DeviceConnection::Files FilesToLoad() const;
  Sound& Find(const std::string& name);

  // The device
  AudioDevice* Device() const { return connection ? connection->Device() : nullptr; }  // null while there is none
  void RecordFrame();

  // Voices
  void Start(Voice voice);
  void LimitVoices();
  bool Advance(Voice& voice, float seconds);  // false once it has ended
  bool CanPlay(const Sound& sound) const;
  void StartPlayback(Voice& voice);
  void StartLoop(Voice& voice, const AudioDevice::PlaybackOptions& options);

  // Volume
  void UpdateCrowdVolume(float seconds);
  void UpdateDucking(float seconds);
  float VolumeOf(const Voice& voice) const;

  const std::filesystem::path content;
  const AudioOutput output;
  std::map<std::string, Sound, std::less<>> sounds;
  std::vector<Voice> voices;  // oldest first

  std::optional<DeviceConnection> connection;  // empty if the output is None
  Samples recording;
  double now = 0, lastLoudSound = -INFINITY;
  float crowdVolume = 1;  // volume factor that makes each voice a little quieter when there are many
  float ducking = 0;      // how far the music is lowered for a loud sound: 0 is not at all, 1 is fully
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
