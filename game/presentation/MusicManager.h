#pragma once
#include <string_view>

namespace creatures {
class BaseCreature;
}

namespace presentation {

// What a weapon or a body sounds like when one hits the other.
enum class DamageSfxEnum { NoSfx, Iron, Leather, Rock, Bones, Gore, Arrow };

// Turns what happens in the game into music and sounds. Sounds of skills and effects go by their ids; an empty one is
// silent. It is silent altogether until the game has loaded its sounds.
class MusicManager {
 public:
  static void PlayMusicMenu() {}
  static void PlayMusicShop() {}
  static void PlayBattleMusic() {}
  static void PlayBossFightMusic() {}
  static void StopBossFightMusic() {}
  static void StopAllMusic() {}

  static void PlaySKillSharge(std::string_view /*skill*/) {}
  static void PlaySkillHit(std::string_view /*skill*/) {}
  static void PlaySkillChanneling(std::string_view /*skill*/) {}
  static void StopSkillChanneling(std::string_view /*skill*/) {}

  // Loops, however many creatures have the effect, until the last has lost it.
  static void PlayEffect(std::string_view /*effect*/, const creatures::BaseCreature&) {}
  static void StopEffect(std::string_view /*effect*/, const creatures::BaseCreature&) {}
  static void StopAllEffectsOn(const creatures::BaseCreature&) {}
  static void StopAllEffects() {}

  static void PlayDamageSound(DamageSfxEnum /*attacker*/, DamageSfxEnum /*target*/) {}
};

}  // namespace presentation
