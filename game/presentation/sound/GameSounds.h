#pragma once
#include <string_view>

#include "game/config/GearType.h"

namespace engine {
class Object;
}

namespace presentation {

class SoundHandlerLoader;

// The material of a weapon or a body, which determines how a hit sounds.
using config::DamageSfxEnum;

// Turns game events into music and sounds. The sounds of skills and effects are looked up by id in
// content/sounds/uses.txt, which lists the events they raise; empty and unknown ids are silent. Nothing plays until the
// game has loaded its sounds.
class GameSounds {
 public:
  enum class State {
    NotSet,  // the game hasn't loaded its sounds yet, see `Ready`
    None,    // it has, but no music has been played
    Menu,
    Shop,
    Battle,
    Boss
  };
  static void Ready(SoundHandlerLoader& loader);
  static State CurrentState();

  // Each of these replaces the current music. If it is playing already, it continues.
  static void PlayMusicMenu();
  static void PlayMusicShop();
  static void PlayBattleMusic();  // the boss music if the current location is that of a boss
  static void PlayBossFightMusic();
  static void StopAllMusic();  // and plays the menu's music from the beginning

  static void PlaySkillCharge(std::string_view skill);
  static void PlaySkillHit(std::string_view skill);
  static void PlaySkillChanneling(std::string_view skill);
  static void StopSkillChanneling(std::string_view skill);

  // An effect on a creature, such as burning. Its sound loops as long as any creature has the effect. It is the same
  // for one creature or many.
  static void PlayEffect(std::string_view effect, const engine::Object& creature);
  static void StopEffect(std::string_view effect, const engine::Object& creature);
  static void StopAllEffectsOn(const engine::Object& creature);
  static void StopAllEffects();

  // The materials are those of the attacker's weapon and the target's body.
  static void PlayDamageSound(DamageSfxEnum attacker, DamageSfxEnum target);
};

}  // namespace presentation
