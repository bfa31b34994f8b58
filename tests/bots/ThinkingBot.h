#pragma once
#include <vector>

#include "tests/bots/FightingBot.h"

namespace combat {
struct AttackExecution;
class Skill;
}  // namespace combat
namespace creatures {
class BaseMonster;
}

// Plays like somebody who knows what the hero's skills are for:
// - Stuns, leaps and shields wait for the heavy blow that a mark on the floor announces. One skill is enough for each
//   blow, and against the curse of a caster, an ordinary attack.
// - All other damage waits a moment until several enemies are close together.
// - Whatever strengthens the hero waits for enough enemies, and heals wait until they are needed.
class ThinkingBot : public FightingBot {
 private:
  using Monsters = std::vector<creatures::BaseMonster*>;

  bool IsTimeForPotion(float life) const override { return life < 0.75f; }
  std::optional<int> ChooseSkill() override;

  void WatchForBlows(const Monsters& enemies);
  bool MustAnswerBlow() const;
  float Worth(const combat::Skill& skill, const Monsters& enemies) const;
  float WorthOfDamage(const combat::Skill& skill, const Monsters& enemies) const;

  // A heavy blow that a boss announces.
  struct Blow {
    std::shared_ptr<const combat::AttackExecution> attack;
    double began;
    bool isAnswered = false;  // by a skill that avoids or weakens it
  };
  std::optional<Blow> blow;
  int answersReady = 0;  // how many such skills could be used now

  double nextLook = 0;
  double firstContact = 0;  // when an enemy came close; now if none is
};
