#pragma once
#include <string_view>

#include "game/config/GearType.h"

namespace creatures {
class BaseCreature;
}

namespace presentation {

class SoundHandlerLoader;

// What a weapon or a body sounds like when one hits the other.
using config::DamageSfxEnum;

// Turns what happens in the game into music and sounds. Sounds of skills and effects go by their ids, and
// content/sounds/uses.txt says which events those raise; an empty or unknown one is silent. It is silent altogether
// until the game has loaded its sounds.
class MusicManager {
 public:
  enum class State { NotSet, None, Menu, Shop, Battle, Boss };
  static void Ready(SoundHandlerLoader& loader);
  static State CurrentState();

  static void PlayMusicMenu();
  static void PlayMusicShop();
  static void PlayBattleMusic();
  static void PlayBossFightMusic();
  static void StopAllMusic();  // but that of the menu, which begins anew

  static void PlaySkillCharge(std::string_view skill);
  static void PlaySkillHit(std::string_view skill);
  static void PlaySkillChanneling(std::string_view skill);
  static void StopSkillChanneling(std::string_view skill);

  // Loops, however many creatures have the effect, until the last has lost it.
  static void PlayEffect(std::string_view effect, const creatures::BaseCreature& creature);
  static void StopEffect(std::string_view effect, const creatures::BaseCreature& creature);
  static void StopAllEffectsOn(const creatures::BaseCreature& creature);
  static void StopAllEffects();

  static void PlayDamageSound(DamageSfxEnum attacker, DamageSfxEnum target);
};

}  // namespace presentation
