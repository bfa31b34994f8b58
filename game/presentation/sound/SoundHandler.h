#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/AudioSource.h"

namespace engine {
class TextLine;
}

namespace presentation {

enum class SoundType { Sfx, Ambience, Music };
enum class EventType { Play = 1, Stop };

// An action of an event: plays one of its sounds at random, or stops the loop that was started under its name.
struct EventAction {
  EventType eventType = EventType::Play;
  std::string name;                 // that of its first sound
  std::vector<std::string> sounds;  // names of their recipes
  SoundType type = SoundType::Sfx;
  float voice = 1, pitch = 1;  // factors for volume and pitch
  float globalCooldown = 0;    // seconds of game time
};

// Plays sounds for named events. The game raises all events on the root handler. Its children only look up events; the
// root plays them. The root's own events take precedence, then those of the child added first. The handler's file has a
// line for each event:
//   Chest_OnActivate  play lid creak  voice .8  cooldown .1     // add "music" to play music instead of an effect
//   Chest_Stop        stop glimmer                              // "stop music" stops all music
//   Cave_Play         play wind  ambience                       // a loop that goes on while the game is paused
//   Boss_Hurt         play growl  pitch .6
class SoundHandler {
 public:
  SoundHandler() = default;
  explicit SoundHandler(const std::filesystem::path& file);

  void RaiseEvent(const std::string& name);  // does nothing if the event is unknown
  const std::vector<EventAction>* GetEvent(const std::string& name) const;
  void StopAll();  // stops loops; other sounds play to their end

  static float GetSfxVolume();  // the saved setting
  static float GetMusicVolume();
  void SetSfxVolume(float volume);  // saves it
  void SetMusicVolume(float volume);
  void ScaleSfx(float factor);   // plays effects quieter than the player's setting, until the next call
  void MuteLoops(bool isMuted);  // for pauses: silences burning creatures and the like, but neither ambience nor music

  void AddSoundHandler(SoundHandler& child);
  void RemoveSoundHandler(SoundHandler& child);  // its loops keep playing
  bool mute = false;                             // hides its events and those of its children

  const std::map<std::string, std::vector<EventAction>>& Events() const { return deSerializedEvents; }

 private:
  struct Loop {
    std::unique_ptr<engine::AudioSource> source;
    float voice;
    SoundType type;
  };

  void ReadEvent(engine::TextLine& line);
  void Play(const EventAction& action);
  void Stop(const std::string& name);
  bool UpdateTimers(const std::string& name, float cooldown);  // false if the sound is still cooling down
  float VolumeOf(SoundType type) const;
  void UpdateLoops();
  void UpdateVolume(const Loop& loop) const;

  std::map<std::string, std::vector<EventAction>> deSerializedEvents;
  std::vector<SoundHandler*> childrenHandlers;
  float sfxFactor = 1;
  bool areLoopsMuted = false;
  std::map<std::string, double> sourceTimers;  // game time until which a sound can't play again
  std::map<std::string, Loop> continuousSources;
  engine::AudioSource singleSource;
};

}  // namespace presentation
