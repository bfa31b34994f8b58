#pragma once
#include <string_view>

#include "game/config/GearType.h"

namespace creatures {
class BaseCreature;
}

namespace presentation {

class SoundHandlerLoader;

// The material of a weapon or a body, which determines how a hit sounds.
using config::DamageSfxEnum;

// Turns game events into music and sounds. The sounds of skills and effects are looked up by id in
// content/sounds/uses.txt, which lists the events they raise; empty and unknown ids are silent. Nothing plays until the
// game has loaded its sounds.
class MusicManager {
 public:
  enum class State {
    NotSet,  // before `Ready`
    None,    // no music yet
    Menu,
    Shop,
    Battle,
    Boss
  };
  static void Ready(SoundHandlerLoader& loader);
  static State CurrentState();

  static void PlayMusicMenu();
  static void PlayMusicShop();
  static void PlayBattleMusic();
  static void PlayBossFightMusic();
  static void StopAllMusic();  // except the menu's, which restarts

  static void PlaySkillCharge(std::string_view skill);
  static void PlaySkillHit(std::string_view skill);
  static void PlaySkillChanneling(std::string_view skill);
  static void StopSkillChanneling(std::string_view skill);

  // Loops, no matter how many creatures have the effect, until the last one has lost it.
  static void PlayEffect(std::string_view effect, const creatures::BaseCreature& creature);
  static void StopEffect(std::string_view effect, const creatures::BaseCreature& creature);
  static void StopAllEffectsOn(const creatures::BaseCreature& creature);
  static void StopAllEffects();

  static void PlayDamageSound(DamageSfxEnum attacker, DamageSfxEnum target);
};

}  // namespace presentation
