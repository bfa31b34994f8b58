/*
 * Keeps the state of music and effects in a shared Manager and turns calls into named events for
 * the SoundHandler. Ready has to come first: it resets the Manager and reads the tables, and
 * before that the functions that play or stop something return without raising an event. Music is
 * switched through Change, so a repeated request doesn't restart it. Effects are counted over all
 * creatures, and only the first start and the last stop of an id raise its events.
 */
#include "game/presentation/sound/GameSounds.h"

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
// The sound when two materials collide, whichever is the attacker's.
struct DamageInfo {
  DamageSfxEnum material1, material2;
  std::string eventName;

  bool IsFor(DamageSfxEnum a, DamageSfxEnum b) const {
    return (material1 == a && material2 == b) || (material1 == b && material2 == a);
  }
};
struct ActiveEffect {
  // Identifies the creature. It has to exist as long as the entry does, because StopAllEffects
  // dereferences it.
  const engine::Object* creature;
  std::string id;
  bool operator==(const ActiveEffect&) const = default;
};

struct Manager {
  GameSounds::State state{};
  SoundHandlerLoader* loader = nullptr;
  // The comparator std::less<> allows a search by string_view without building a string.
  std::map<std::string, SkillSfxInfo, std::less<>> skills;
  std::map<std::string, SkillEffectSfxInfo, std::less<>> effects;
  std::vector<DamageInfo> damages;
  std::vector<ActiveEffect> activeEffects;  // oldest first
};

engine::PerWorld<Manager> manager;

void ReadSounds(Manager& result) {
  engine::ReadLines(engine::ContentFile(engine::ContentFolder() / "sounds/uses.txt"), [&](engine::TextLine& line, int) {
    const auto readEvent = [&] { return std::string(line.Word("an event")); };
    const auto readMaterial = [&] { return engine::ReadText<DamageSfxEnum>(line.Word("a material")); };

    // The words are read strictly in order. A damage line has two materials and an event, a skill
    // line an id and two or three events, and an effect line an id and two events.
    const std::string_view kind = line.Word("skill, effect or damage");
    if (kind == "damage") {
      DamageInfo& damage = result.damages.emplace_back();
      damage.material1 = readMaterial();
      damage.material2 = readMaterial();
      damage.eventName = readEvent();
    } else if (kind == "skill") {
      // A second line with the same id overwrites the first. Damage lines are all kept instead,
      // and their order matters in PlayDamageSound.
      SkillSfxInfo& skill = result.skills[std::string(line.Word("an id"))];
      skill.onChargeEvent = readEvent();
      skill.onHitEvent = readEvent();
      // The only event that a line may omit.
      skill.onChannelingEvent = line.AtEnd() ? "" : readEvent();
    } else {
      SkillEffectSfxInfo& effect = result.effects[std::string(line.Word("an id"))];
      effect.onEffectPlayEvent = readEvent();
      effect.onEffectStopEvent = readEvent();
    }
  });
}

bool IsReady() {
  // Only a new Manager has this state. StopAllMusic goes back to None, so the sounds stay ready
  // once they are loaded.
  return manager->state != GameSounds::State::NotSet;
}

void Raise(const std::string& event) {
  app::App::Service<SoundHandler>().RaiseEvent(event);
}

// Returns false if this music is playing already, or if nothing can be played yet.
bool Change(GameSounds::State state) {
  if (!IsReady() || manager->state == state) return false;
  manager->state = state;
  return true;
}

void StopAll() {
  Raise("stop_all_music");
  app::App::Service<SoundHandler>().StopAll();
}

// The member pointer selects which of the skill's events to raise, so one lookup serves all the
// skill functions. The suffix is appended to the event's name.
void RaiseSkillEvent(std::string_view skill, std::string SkillSfxInfo::* event, const char* suffix = "") {
  if (!IsReady()) return;
  const auto found = manager->skills.find(skill);
  if (found != manager->skills.end()) Raise(found->second.*event + suffix);
}

// Doesn't check IsReady, because PlayEffect and StopEffect do so themselves, and PlayInDungeon
// only runs after Change has succeeded.
void RaiseEffectEvent(std::string_view effect, std::string SkillEffectSfxInfo::* event) {
  const auto found = manager->effects.find(effect);
  if (found != manager->effects.end()) Raise(found->second.*event);
}

// Counts entries, not creatures: if one creature has the same effect twice, that makes two.
auto CountActive(std::string_view effect) {
  return std::ranges::count(manager->activeEffects, effect, &ActiveEffect::id);
}

void PlayInDungeon(const char* music) {
  // Undoes the mute that the music of the menu and the shop sets.
  manager->loader->SetIngameMute(false);
  StopAll();
  Raise("Ambient_Ingame_Play");
  Raise(music);
  // StopAll() has also stopped the sound loops of active effects.
  for (const ActiveEffect& effect : manager->activeEffects)
    RaiseEffectEvent(effect.id, &SkillEffectSfxInfo::onEffectPlayEvent);
}

}  // namespace

// Replaces the whole Manager, so a repeated call starts with empty tables, no active effects and
// no current music. The loader is kept by pointer and has to outlive its use here.
void GameSounds::Ready(SoundHandlerLoader& loader) {
  *manager = {.state = State::None, .loader = &loader};
  ReadSounds(*manager);
}

GameSounds::State GameSounds::CurrentState() {
  return manager->state;
}

// Music

void GameSounds::PlayMusicMenu() {
  if (!Change(State::Menu)) return;
  // Stays in force until PlayInDungeon lifts it.
  manager->loader->SetIngameMute(true);
  StopAll();
  Raise("Music_Menu_Play");
}

void GameSounds::PlayMusicShop() {
  if (!Change(State::Shop)) return;
  manager->loader->SetIngameMute(true);
  StopAll();
  Raise("Music_Shop_Play");
}

void GameSounds::PlayBattleMusic() {
  // Readiness is checked before the game is asked for its location. Without a location, the normal
  // battle music is chosen.
  const auto* location = IsReady() ? app::App::Game().Location() : nullptr;
  if (location && location->isBossFight) return PlayBossFightMusic();
  if (Change(State::Battle)) PlayInDungeon("Music_InGame_Play");
}

void GameSounds::PlayBossFightMusic() {
  if (Change(State::Boss)) PlayInDungeon("Music_InGame_BossFight_Play");
}

void GameSounds::StopAllMusic() {
  if (!IsReady()) return;
  manager->state = State::None;  // so that the menu's music restarts even if it is playing
  PlayMusicMenu();
}

// Skills

void GameSounds::PlaySkillCharge(std::string_view skill) {
  RaiseSkillEvent(skill, &SkillSfxInfo::onChargeEvent);
}
void GameSounds::PlaySkillHit(std::string_view skill) {
  RaiseSkillEvent(skill, &SkillSfxInfo::onHitEvent);
}
void GameSounds::PlaySkillChanneling(std::string_view skill) {
  RaiseSkillEvent(skill, &SkillSfxInfo::onChannelingEvent);
}
void GameSounds::StopSkillChanneling(std::string_view skill) {
  // Stopping is an event of its own, named after the starting one: "cast" would be ended by
  // "cast_end".
  RaiseSkillEvent(skill, &SkillSfxInfo::onChannelingEvent, "_end");
}

// Effects

void GameSounds::PlayEffect(std::string_view effect, const engine::Object& creature) {
  if (!IsReady() || effect.empty()) return;
  // Added before counting, so a count of 1 means that no other entry had this effect. If two
  // creatures burn, the counts are 1 and 2, and the sound starts once.
  manager->activeEffects.push_back({&creature, std::string(effect)});
  if (CountActive(effect) == 1) RaiseEffectEvent(effect, &SkillEffectSfxInfo::onEffectPlayEvent);
}

void GameSounds::StopEffect(std::string_view effect, const engine::Object& creature) {
  if (!IsReady() || effect.empty()) return;
  auto& active = manager->activeEffects;
  const auto found = std::ranges::find(active, ActiveEffect{&creature, std::string(effect)});
  // Without a matching entry nothing is raised, so an extra call can't stop a sound or disturb the
  // count.
  if (found == active.end()) return;
  active.erase(found);
  // Erased before counting: of two burning creatures, the first to recover leaves 1 and the loop
  // goes on, and the second leaves 0 and ends it.
  if (CountActive(effect) == 0) RaiseEffectEvent(effect, &SkillEffectSfxInfo::onEffectStopEvent);
}

void GameSounds::StopAllEffectsOn(const engine::Object& creature) {
  // A copy, because StopEffect erases from the original list while this loop runs.
  const auto active = manager->activeEffects;
  for (const ActiveEffect& effect : active) {
    if (effect.creature == &creature) StopEffect(effect.id, creature);
  }
}

void GameSounds::StopAllEffects() {
  // Copied for the same reason. As every entry is stopped, each id reaches a count of 0 and raises
  // its stop event once.
  const auto active = manager->activeEffects;
  for (const ActiveEffect& effect : active) StopEffect(effect.id, *effect.creature);
}

// Hits

void GameSounds::PlayDamageSound(DamageSfxEnum attacker, DamageSfxEnum target) {
  using enum DamageSfxEnum;
  if (!IsReady() || attacker == NoSfx || target == NoSfx) return;
  // The first matching line of the file wins. For a target of gore, a line for leather that comes
  // earlier is therefore chosen before one for gore. If no line matches, the hit is silent.
  for (const DamageInfo& damage : manager->damages) {
    // A body of gore may also sound like one of leather. A weapon of gore only has its own sounds.
    const bool soundsLikeLeather = target == Gore && damage.IsFor(attacker, Leather);
    if (damage.IsFor(attacker, target) || soundsLikeLeather) return Raise(damage.eventName);
  }
}

}  // namespace presentation
