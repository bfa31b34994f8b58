#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/audio/DeviceConnection.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/Sound.h"

namespace engine {

enum class AudioOutput { None, Speakers, Recording };

// Plays the sounds that each AudioSource asks for.
//
// Each sound gets a voice, which exists until the sound has ended. At first, the voice waits for the sound device:
// opening it takes a moment, and if it is disconnected, another one may be found later. Then the device plays the sound
// from its beginning. A voice that finds no device within the length of its sound is removed unheard.
class Audio {
 public:
  Audio(const std::filesystem::path& content, AudioOutput output);
  ~Audio();
  Audio(const Audio&) = delete;
  static Audio* Current();  // null in a program without sound

  void Update(double seconds);  // call every frame, with real time
  void Pause(bool paused);      // pauses all sounds

  bool HasSound(const std::string& sound) const { return sounds.contains(sound); }
  bool IsLoop(const std::string& sound) const { return Find(sound).recipe.isLoop; }
  bool IsReady() const { return Device() != nullptr; }
  size_t VoiceCount() const;                                    // without those that are fading out
  std::function<void(const std::string& sound)> onPlayed;       // for checking which sounds are played
  const Samples& Recording() const { return recording; }        // interleaved stereo
  void SaveRecording(const std::filesystem::path& file) const;  // as a WAV file

 private:
  struct Voice {
    int source;  // the ID of the AudioSource
    const Sound* sound;
    float volume, pitch;
    double begin, end;  // on the clock `now`; loops have no end
    float fade;         // volume factor: loops fade in from 0 to 1, and whatever is stopped fades out to 0
    bool isFadingOut = false;
    bool waitsForDevice = true;
    uint32_t playback = 0;  // the device's ID for it; 0 while it waits, and if its file can't be read

    bool HasFadedOut() const { return isFadingOut && fade == 0; }
  };

  friend class AudioSource;  // calls these three with its ID
  void Play(int source, const std::string& name, float volume, float pitch);
  void SetVolume(int source, float volume);
  void FadeOut(int source);

  const Sound& Find(const std::string& name) const;
  bool HasJustBegun(const Sound& sound) const;
  void LimitVoices();

  static void Fade(Voice& voice, float seconds);
  void PlayOnDevice(Voice& voice);
  uint32_t StartOneShot(const Voice& voice);
  uint32_t StartLoop(const Voice& voice);
  void RemoveEndedVoices();
  double EndIfStartedNow(const Sound& sound, float pitch) const;
  float VolumeOf(const Voice& voice) const;

  AudioDevice* Device() const { return connection ? connection->Device() : nullptr; }  // null while there is none
  void RecordFrame();

  const AudioOutput output;
  const Sounds sounds;
  std::optional<DeviceConnection> connection;  // empty if the output is None
  std::vector<Voice> voices;                   // oldest first
  Mixer mixer;
  Samples recording;
  double now = 0;  // seconds, without pauses
  bool paused = false;
};

}  // namespace engine
