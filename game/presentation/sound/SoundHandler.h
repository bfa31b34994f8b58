#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/Audio.h"

namespace engine {
class TextLine;
}

namespace presentation {

enum class SoundType { Sfx, Music };
enum class EventType { Play = 1, Stop };

// What an event does: it starts one of its sounds, by chance, or ends the loop that began under its name.
struct EventAction {
  EventType eventType = EventType::Play;
  std::string name;                 // that of its first sound
  std::vector<std::string> sounds;  // by their recipes
  SoundType type = SoundType::Sfx;
  float voice = 1, pitch = 1;
  float globalCooldown = 0;  // seconds of game time
};

// Plays sounds by the names of what happens. The game raises them on its root handler. The others are its children:
// they only know events, which the root plays. Its own come first, then those of the child that was added first. Its
// file has a line for each event:
//   Chest_OnActivate  play lid creak  voice .8  cooldown .1     // "music" in place of an effect
//   Chest_Stop        stop glimmer                              // "stop music" ends every piece
//   Boss_Hurt         play growl  pitch .6
class SoundHandler {
 public:
  SoundHandler() = default;
  explicit SoundHandler(const std::filesystem::path& file);

  void Init();                               // takes the volumes that the player has chosen
  void RaiseEvent(const std::string& name);  // nothing if nobody knows it
  const std::vector<EventAction>* GetEvent(const std::string& name) const;
  void StopAll();  // the loops; the rest runs out

  static float GetSfxVolume();  // as saved
  static float GetMusicVolume();
  void SetSfxVolume(float volume, bool skipSaving);
  void SetMusicVolume(float volume, bool skipSaving);

  void AddSoundHandler(SoundHandler& child);
  void RemoveSoundHandler(SoundHandler& child);  // its loops go on
  bool Mute = false;                             // then neither its events nor its children's are found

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
  bool UpdateTimers(const std::string& name, float cooldown);
  void UpdateContinuousSources(SoundType type);

  std::map<std::string, std::vector<EventAction>> deSerializedEvents;
  std::vector<SoundHandler*> childrenHandlers;
  std::map<SoundType, float> volumeSettings{{SoundType::Sfx, 1.0f}, {SoundType::Music, 1.0f}};
  std::map<std::string, double> sourceTimers;  // until when a sound has to wait
  std::map<std::string, Loop> continuousSources;
  engine::AudioSource singleSource;
};

}  // namespace presentation
