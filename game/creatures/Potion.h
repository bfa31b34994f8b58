#pragma once

namespace creatures {

class BaseCreature;

// The healing potion of a hero or an arena opponent. It never runs out, but takes a while to refill.
class Potion {
 public:
  static constexpr float cooldown = 10;  // seconds

  explicit Potion(BaseCreature& creature) : creature(creature) {}

  float TimeLeft() const;  // seconds until the creature can drink again; below 0 if the potion is ready
  bool IsReady() const { return TimeLeft() < 0; }
  void Drink();  // heals the creature over a short time

 private:
  BaseCreature& creature;
  double refillTime = 0;  // game time at which the potion is ready
};

}  // namespace creatures
