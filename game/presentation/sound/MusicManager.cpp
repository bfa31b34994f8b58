/*
 * Turns requests for music and for skill, effect and hit sounds into named events, which the
 * SoundHandler service plays. Ready must run first, since until then the play and stop calls do
 * nothing. Change lets a track start only when the state really changes, while the list of active
 * effects decides when an effect's loop starts and stops. That list survives changes of music, so
 * entering a dungeon can start the loops again.
 */
#include "game/presentation/sound/MusicManager.h"

#include <algorithm>

#include "engine/core/PerWorld.h"
#include "engine/core/Text.h"
#include "engine/core/TextLine.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/presentation/sound/SoundHandlerLoader.h"

namespace presentation {

namespace {

struct SkillSfxInfo {
  std::string onChargeEvent, onHitEvent, onChannelingEvent;
};
struct SkillEffectSfxInfo {
  std::string onEffectPlayEvent, onEffectStopEvent;
};
struct DamageInfo {
  DamageSfxEnum sender, receiver;
  std::string eventName;
};
// There is one entry for each PlayEffect call, so a creature that gets the same effect twice has
// two equal entries and needs two StopEffect calls.
struct ActiveEffect {
  const creatures::BaseCreature* creature;
  std::string id;
  bool operator==(const ActiveEffect&) const = default;
};

struct Manager {
  MusicManager::State state{};
  SoundHandlerLoader* loader = nullptr;
  std::map<std::string, SkillSfxInfo, std::less<>> skills;
  std::map<std::string, SkillEffectSfxInfo, std::less<>> effects;
  std::vector<DamageInfo> damages;
  std::vector<ActiveEffect> activeEffects;  // oldest first
};

engine::PerWorld<Manager> manager;

// A later skill or effect line with the same id replaces the earlier one, while damage lines add
// up in file order, which PlayDamageSound relies on.
void ReadSounds(Manager& result) {
  engine::ReadLines(engine::ContentFile(engine::ContentFolder() / "sounds/uses.txt"), [&](engine::TextLine& line, int) {
    const std::string_view kind = line.Word("skill, effect or damage");
    const auto event = [&] { return std::string(line.Word("an event")); };
    const auto material = [&] { return engine::ReadText<DamageSfxEnum>(line.Word("a material")); };
    if (kind == "damage") {
      const DamageSfxEnum sender = material(), receiver = material();
      result.damages.push_back({sender, receiver, event()});
      return;
    }
    const std::string id(line.Word("an id"));
    const std::string first = event(), second = event();
    if (kind == "skill")
      result.skills[id] = {first, second, line.AtEnd() ? "" : event()};
    else
      result.effects[id] = {first, second};
  });
}

bool IsReady() {
  return manager->state != MusicManager::State::NotSet;
}

void Raise(const std::string& event) {
  app::App::Service<SoundHandler>().RaiseEvent(event);
}

// Returns false if the state is already the wanted one, so that repeated calls don't restart a
// track, and before Ready, when the loader is still null.
bool Change(MusicManager::State state) {
  if (!IsReady() || manager->state == state) return false;
  manager->state = state;
  return true;
}

void StopAll() {
  Raise("stop_all_music");
  app::App::Service<SoundHandler>().StopAll();
}

// The member pointer picks one of the skill's events, and the suffix is appended to its name: a
// channeling event "Beam" ends by raising "Beam_end".
void RaiseSkillEvent(std::string_view skill, std::string SkillSfxInfo::*event, const char* suffix = "") {
  if (!IsReady()) return;
  const auto found = manager->skills.find(skill);
  if (found != manager->skills.end()) Raise(found->second.*event + suffix);
}

void RaiseEffectEvent(std::string_view effect, std::string SkillEffectSfxInfo::*event) {
  const auto found = manager->effects.find(effect);
  if (found != manager->effects.end()) Raise(found->second.*event);
}

auto CountActive(std::string_view effect) {
  return std::ranges::count(manager->activeEffects, effect, &ActiveEffect::id);
}

void PlayInDungeon(const char* music) {
  // Unmuting must come first, because muted handlers hide their events from the calls below.
  manager->loader->SetIngameMute(false);
  StopAll();
  Raise("Ambient_Ingame_Play");
  Raise(music);
  // StopAll() has also stopped the sound loops of active effects.
  for (const ActiveEffect& effect : manager->activeEffects)
    RaiseEffectEvent(effect.id, &SkillEffectSfxInfo::onEffectPlayEvent);
}

}  // namespace

void MusicManager::Ready(SoundHandlerLoader& loader) {
  *manager = {.state = State::None, .loader = &loader};
  // Must follow the assignment, which replaces the whole manager and would empty the tables again.
  ReadSounds(*manager);
}

MusicManager::State MusicManager::CurrentState() {
  return manager->state;
}

// Music

void MusicManager::PlayMusicMenu() {
  if (!Change(State::Menu)) return;
  manager->loader->SetIngameMute(true);
  StopAll();
  Raise("Music_Menu_Play");
}

void MusicManager::PlayMusicShop() {
  if (!Change(State::Shop)) return;
  manager->loader->SetIngameMute(true);
  StopAll();
  Raise("Music_Shop_Play");
}

void MusicManager::PlayBattleMusic() {
  // The game is asked for its location only after Ready. A boss location gets the boss track even
  // if ordinary battle music was requested.
  const auto* location = IsReady() ? app::App::Game().Location() : nullptr;
  if (location && location->IsBossFight) return PlayBossFightMusic();
  if (Change(State::Battle)) PlayInDungeon("Music_InGame_Play");
}

void MusicManager::PlayBossFightMusic() {
  if (Change(State::Boss)) PlayInDungeon("Music_InGame_BossFight_Play");
}

void MusicManager::StopAllMusic() {
  if (!IsReady()) return;
  // Without this reset, Change would refuse the menu state while the menu music plays, and it
  // wouldn't restart.
  manager->state = State::None;
  PlayMusicMenu();
}

// Skills

void MusicManager::PlaySkillCharge(std::string_view skill) {
  RaiseSkillEvent(skill, &SkillSfxInfo::onChargeEvent);
}
void MusicManager::PlaySkillHit(std::string_view skill) {
  RaiseSkillEvent(skill, &SkillSfxInfo::onHitEvent);
}
void MusicManager::PlaySkillChanneling(std::string_view skill) {
  RaiseSkillEvent(skill, &SkillSfxInfo::onChannelingEvent);
}
void MusicManager::StopSkillChanneling(std::string_view skill) {
  RaiseSkillEvent(skill, &SkillSfxInfo::onChannelingEvent, "_end");
}

// Effects

void MusicManager::PlayEffect(std::string_view effect, const creatures::BaseCreature& creature) {
  if (!IsReady() || effect.empty()) return;
  manager->activeEffects.push_back({&creature, std::string(effect)});
  // The new entry is already counted, so 1 means that nobody had the effect before. With two
  // affected creatures, the second call only adds an entry. StopEffect stays silent when the count
  // falls to 1 and raises the stop event at 0.
  if (CountActive(effect) == 1) RaiseEffectEvent(effect, &SkillEffectSfxInfo::onEffectPlayEvent);
}

void MusicManager::StopEffect(std::string_view effect, const creatures::BaseCreature& creature) {
  if (!IsReady() || effect.empty()) return;
  auto& active = manager->activeEffects;
  const auto found = std::ranges::find(active, ActiveEffect{&creature, std::string(effect)});
  if (found == active.end()) return;
  active.erase(found);
  if (CountActive(effect) == 0) RaiseEffectEvent(effect, &SkillEffectSfxInfo::onEffectStopEvent);
}

void MusicManager::StopAllEffectsOn(const creatures::BaseCreature& creature) {
  // A copy, because StopEffect erases from the list during the loop.
  const auto active = manager->activeEffects;
  for (const ActiveEffect& effect : active) {
    if (effect.creature == &creature) StopEffect(effect.id, creature);
  }
}

void MusicManager::StopAllEffects() {
  const auto active = manager->activeEffects;
  for (const ActiveEffect& effect : active) StopEffect(effect.id, *effect.creature);
}

// Hits

// As a target, gore also sounds like leather; as a weapon, it only has its own sounds.
void MusicManager::PlayDamageSound(DamageSfxEnum attacker, DamageSfxEnum target) {
  using enum DamageSfxEnum;
  if (!IsReady() || attacker == NoSfx || target == NoSfx) return;
  const auto matches = [&](const DamageInfo& entry) {
    const auto isPair = [&](DamageSfxEnum a, DamageSfxEnum b) {
      return (entry.sender == a && entry.receiver == b) || (entry.sender == b && entry.receiver == a);
    };
    return isPair(attacker, target) || (target == Gore && isPair(attacker, Leather));
  };
  // The first matching line of the file wins, whichever of its two materials is the attacker's.
  // For a Gore target, a Leather line counts as much as a Gore line.
  const auto found = std::ranges::find_if(manager->damages, matches);
  if (found != manager->damages.end()) Raise(found->eventName);
}

}  // namespace presentation
