#pragma once
#include <memory>
#include <vector>

#include "engine/core/Random.h"
#include "game/combat/Attack.h"

// The hero uses a skill on its own, but basic attacks in combos: one after the other, each starting in the pose where
// the last one ended.
//
// The type of a basic attack says where in a combo it can be used: first a single `Static` attack, then a single
// `Inact` attack, and then up to three `Act` attacks.
namespace creatures {

class BaseCreature;

// Carries out everything that the hero does in their attack state: a skill, or a combo.
class HeroAttacks {
 public:
  explicit HeroAttacks(BaseCreature& hero) : hero(hero) {}
  void Begin();   // with the prepared attack
  void Update();  // when an attack is over, starts the next one or leaves the attack state

 private:
  bool Continue();
  void Start(const std::shared_ptr<const combat::Attack>& attack);

  BaseCreature& hero;
  combat::ComboSeries followUps;  // still to come after the current attack
};

// Chooses the attacks that will follow the first one: none unless it can start a combo. The series ends early if no
// attack has a matching pose.
combat::ComboSeries PrepareComboAttackSeries(const combat::Attack& first, const combat::ComboSeries& attacks,
                                             engine::Random& random);

// Returns the target for the next attack of a combo, or null. This is the current target if it is still in front of the
// creature and in reach. Otherwise, it is the one closest to straight ahead that isn't hidden behind another. The combo
// ends if the current target is one that every hit pushes away.
combat::ITargetable* GetComboTarget(BaseCreature& creature, const combat::Attack& next);

}  // namespace creatures
