#pragma once
#include <memory>
#include <vector>

#include "engine/core/Random.h"
#include "game/combat/Attack.h"
#include "game/combat/Creature.h"

// Simulates fights from the numbers alone: everyone is in range, and nobody walks, dodges or is pushed.
namespace fights {

class Fighter {
 public:
  using Side = std::vector<Fighter*>;

  Fighter(std::shared_ptr<combat::Creature> stats, engine::Random& random);

  const combat::Creature& Stats() const { return *stats; }
  bool IsAlive() const { return stats->CurrentLife() > 0; }
  void Act(double now, float step, const Side& foes);  // advances by `step` seconds
  void Use(std::shared_ptr<const combat::BuffEffect> potion, double now) { ApplyEffect(std::move(potion), now); }

 private:
  struct SkillCooldown {
    std::shared_ptr<const combat::PlayerSkill> skill;
    double readyAt = 0;
  };
  struct ActiveEffect {  // an effect on this fighter
    std::shared_ptr<const combat::SkillEffect> effect;
    double end = 0;
  };
  struct Aura {  // a strike that repeats
    std::shared_ptr<const combat::Strike> strike;
    double end = 0, next = 0;
  };

  void UpdateEffects(double now, float step);
  void ChooseAttack(double now);
  void Launch(double now, const combat::AttackPart& part, const Side& foes);
  void Strike(double now, const combat::Strike& strike, const Side& foes);
  void ApplyEffect(std::shared_ptr<const combat::SkillEffect> effect, double now);
  void LoseLife(float life) { stats->DamageTaken = stats->DamageTaken + life; }

  std::shared_ptr<combat::Creature> stats;
  engine::Random& random;
  std::vector<SkillCooldown> skills;
  std::vector<ActiveEffect> effects;
  std::vector<Aura> auras;

  std::shared_ptr<combat::AttackExecution> execution;  // null between two attacks
  size_t part = 0;
  float partTime = 0;  // seconds into the current part, scaled by attack speed; 0 if it hasn't been launched yet
  double stunnedUntil = 0;
};

}  // namespace fights
