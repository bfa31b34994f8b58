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

  Fighter(std::shared_ptr<combat::Creature> numbers, engine::Random& random);

  const combat::Creature& Numbers() const { return *numbers; }
  bool IsAlive() const { return numbers->CurrentLife() > 0; }
  void Act(double now, float step, const Side& foes);  // advances by `step` seconds
  void Use(std::shared_ptr<const combat::BuffEffect> potion, double now) { Take(std::move(potion), now); }

 private:
  struct Cooling {
    std::shared_ptr<const combat::PlayerSkill> skill;
    double readyAt = 0;
  };
  struct Lasting {  // an effect on this fighter
    std::shared_ptr<const combat::SkillEffect> effect;
    double end = 0;
  };
  struct Aura {
    std::shared_ptr<const combat::Strike> strike;
    double end = 0, next = 0;
  };

  void Endure(double now, float step);
  void Choose(double now);
  void Launch(double now, const combat::AttackPart& part, const Side& foes);
  void Strike(double now, const combat::Strike& strike, const Side& foes);
  void Take(std::shared_ptr<const combat::SkillEffect> effect, double now);
  void Lose(float life) { numbers->DamageTaken = numbers->DamageTaken + life; }

  std::shared_ptr<combat::Creature> numbers;
  engine::Random& random;
  std::vector<Cooling> skills;
  std::vector<Lasting> effects;
  std::vector<Aura> auras;

  std::shared_ptr<combat::AttackExecution> execution;  // null between two attacks
  size_t part = 0;
  float passed = 0;  // time in the current part, at its own speed
  double stunnedUntil = 0;
};

}  // namespace fights
