#pragma once
#include <optional>

#include "game/creatures/navigation/DynamicAgent.h"

namespace creatures {

// The hero's agent. It never gives way to others, and stops where the hero touches the creature that they walk to.
class HeroAgent : public DynamicAgent {
 public:
  using DynamicAgent::DynamicAgent;

  // Call it when the hero has entered the next room. For 0.3 seconds, the agent walks straight on in this direction.
  // Then it searches its path again, and follows it.
  void GlideThroughDoor(engine::Vector2 direction);
  void Reset() override;

 protected:
  engine::Vector3 NextStep(engine::Vector3 waypoint, float speed) override;
  void TurnTo(engine::Vector3 point) override;

 private:
  struct Glide {
    engine::Vector2 direction;
    double end;
  };

  bool IsGliding() const;
  float DistanceToContact() const;

  std::optional<Glide> glide;  // the first step after its end removes it
};

}  // namespace creatures
