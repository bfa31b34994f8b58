/*
 * Reads events from a text file into lists of actions and carries them out when an event is
 * raised. RaiseEvent looks the name up in this handler and then in its children, but plays the
 * result itself, so loops and cooldowns belong to the handler on which the event was raised.
 * Sounds that end share one source, while each loop has its own, kept under the action's name
 * until it is stopped.
 */
#include "game/presentation/sound/SoundHandler.h"

#include <algorithm>

#include "engine/audio/Audio.h"
#include "engine/core/Random.h"
#include "engine/core/TextLine.h"
#include "engine/core/Time.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"

namespace presentation {

namespace {
const foundation::Preference<float> sfxVolume{"sounds_sfx_volume", 1};
const foundation::Preference<float> musicVolume{"sounds_music_volume", 1};
constexpr float pitchSpread = 0.06f;  // random variation, so that no two footsteps sound alike
}  // namespace

SoundHandler::SoundHandler(const std::filesystem::path& file) {
  engine::ReadLines(file, [this](engine::TextLine& line, int) { ReadEvent(line); });
}

// Options change the action before them, and a word that is no keyword adds an alternative sound.
// So "play lid creak voice .8" gives one action named lid, which picks lid or creak at volume
// factor 0.8.
void SoundHandler::ReadEvent(engine::TextLine& line) {
  const std::string name(line.Word("an event"));
  std::vector<EventAction> actions;
  while (!line.AtEnd()) {
    const std::string_view word = line.Word("an action");
    if (word == "play" || word == "stop") {
      const std::string sound(line.Word("a sound"));
      actions.push_back({word == "play" ? EventType::Play : EventType::Stop, sound, {sound}});
    } else if (actions.empty()) {
      throw std::invalid_argument("an event must begin with play or stop");
    } else if (word == "music") {
      actions.back().type = SoundType::Music;
    } else if (word == "ambience") {
      actions.back().type = SoundType::Ambience;
    } else if (word == "voice") {
      actions.back().voice = line.Number();
    } else if (word == "pitch") {
      actions.back().pitch = line.Number();
    } else if (word == "cooldown") {
      actions.back().globalCooldown = std::max(0.0f, line.Number());
    } else {
      actions.back().sounds.emplace_back(word);
    }
  }
  // The first definition of an event is kept; a duplicate is only logged.
  if (!deSerializedEvents.try_emplace(name, std::move(actions)).second) LOG_ERROR("Duplicated event {}", name);
}

// Events

void SoundHandler::RaiseEvent(const std::string& name) {
  const auto* actions = GetEvent(name);
  if (!actions) return;
  for (const EventAction& action : *actions) {
    if (action.eventType == EventType::Play)
      Play(action);
    else
      Stop(action.name);
  }
}

const std::vector<EventAction>* SoundHandler::GetEvent(const std::string& name) const {
  // A muted handler returns before it asks its children, so they are hidden too.
  if (mute) return nullptr;
  if (const auto event = deSerializedEvents.find(name); event != deSerializedEvents.end()) return &event->second;
  for (const SoundHandler* child : childrenHandlers) {
    if (const auto* found = child->GetEvent(name)) return found;
  }
  return nullptr;
}

void SoundHandler::Play(const EventAction& action) {
  engine::Audio* audio = engine::Audio::Current();
  if (!audio) return;
  engine::Random& random = engine::Random::Cosmetic();
  // The list can't be empty, since ReadEvent puts the action's first sound into it.
  const std::string& sound = action.sounds[static_cast<size_t>(random.Next(static_cast<int>(action.sounds.size())))];
  if (!audio->HasSound(sound)) return;  // its recipe is damaged, which has been logged
  if (!audio->IsLoop(sound)) {
    const float volume = action.voice * VolumeOf(action.type);
    // The variation multiplies the action's own pitch: with pitch .6, the result lies between
    // 0.564 and 0.636.
    const float pitch = action.type == SoundType::Music ? 1 : random.Range(1 - pitchSpread, 1 + pitchSpread);
    // The timer is checked last because a successful check starts the cooldown, which a missing
    // sound must not do.
    if (UpdateTimers(action.name, action.globalCooldown)) singleSource.Play(sound, volume, pitch * action.pitch);
    return;
  }
  // A loop that is already running goes on undisturbed instead of starting over or doubling.
  if (continuousSources.contains(action.name)) return;
  Loop loop{std::make_unique<engine::AudioSource>(), action.voice, action.type};
  loop.source->Play(sound);
  UpdateVolume(loop);
  continuousSources.emplace(action.name, std::move(loop));
}

bool SoundHandler::UpdateTimers(const std::string& name, float cooldown) {
  if (cooldown <= 0) return true;
  const double now = engine::Time::Now();
  // A new name starts at 0 and may play at once. With a cooldown of 0.1, a sound played at 5.0 is
  // refused at 5.05 and allowed at 5.2; the refusal doesn't extend the wait.
  double& cooldownEnd = sourceTimers[name];
  if (cooldownEnd > now) return false;
  cooldownEnd = now + cooldown;
  return true;
}

void SoundHandler::Stop(const std::string& name) {
  if (name != "music")
    continuousSources.erase(name);
  else
    std::erase_if(continuousSources, [](const auto& loop) { return loop.second.type == SoundType::Music; });
}
void SoundHandler::StopAll() {
  continuousSources.clear();
}

// Volumes

float SoundHandler::GetSfxVolume() {
  return sfxVolume.Get();
}
float SoundHandler::GetMusicVolume() {
  return musicVolume.Get();
}

void SoundHandler::SetSfxVolume(float volume) {
  sfxVolume.Set(std::clamp(volume, 0.0f, 1.0f));
  UpdateLoops();
}
void SoundHandler::SetMusicVolume(float volume) {
  musicVolume.Set(std::clamp(volume, 0.0f, 1.0f));
  UpdateLoops();
}
void SoundHandler::ScaleSfx(float factor) {
  sfxFactor = factor;
  UpdateLoops();
}
void SoundHandler::MuteLoops(bool isMuted) {
  areLoopsMuted = isMuted;
  UpdateLoops();
}

// Ambience follows the effects setting. At a setting of 0.5 and a factor of 0.5, an action with
// voice 0.8 plays at 0.2.
float SoundHandler::VolumeOf(SoundType type) const {
  return type == SoundType::Music ? GetMusicVolume() : sfxFactor * GetSfxVolume();
}
void SoundHandler::UpdateLoops() {
  for (const auto& [name, loop] : continuousSources) UpdateVolume(loop);
}
void SoundHandler::UpdateVolume(const Loop& loop) const {
  const bool isMuted = areLoopsMuted && loop.type == SoundType::Sfx;
  loop.source->SetVolume(isMuted ? 0 : loop.voice * VolumeOf(loop.type));
}

// Children

void SoundHandler::AddSoundHandler(SoundHandler& child) {
  // The child isn't owned, so it must be removed before it is destroyed.
  childrenHandlers.push_back(&child);
}
void SoundHandler::RemoveSoundHandler(SoundHandler& child) {
  std::erase(childrenHandlers, &child);
}

}  // namespace presentation
