#pragma once
#include <optional>

#include "engine/animation/Animator.h"
#include "game/creatures/companion/PathFlight.h"
#include "game/world/PlaceableBehaviour.h"

namespace world {
class RoomItem;
}

namespace creatures {

class HeroBody;

// A pet that flies after the hero. It doesn't fight and can't be hurt, but it smashes destructible items near the hero.
class Companion : public world::PlaceableBehaviour {
 public:
  enum class States {
    Idle,    // hovers beside the hero, until they walk away or it sees an item
    Follow,  // flies to the hero; if there is no way to them, or if they are too far away, it teleports
    Attack   // flies to an item, bites it on the way, and then follows the hero again
  };

  static void Describe(engine::Description<Companion>& d);
  void Spawn();  // call when a run begins
  void OnCreate() override;
  void OnUpdate() override;

  States State() const { return state; }
  float Radius() const override { return 0; }

 private:
  // For each state, a function that enters it, and one that is called every frame
  void StartIdle();
  void Idle();
  void StartFollow();
  void Follow();
  void StartAttack(world::RoomItem& item);
  void Attack();

  void Teleport();
  float DistanceToHero() const;
  void AddCorner();
  void LookForItem();
  void SmashItems();
  void Fly();
  void UpdateHeight();
  void UpdateRoom();
  void Sway();

  engine::Ref<HeroBody> hero;
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::Object> body;
  const engine::Clip* bite = nullptr;
  States state = States::Idle;

  PathFlight flight;       // has no path while the companion is idle, and if there is no way to the hero
  float flightHeight = 0;  // world height at which it should fly here
  double heightTime = 0;   // when that was last updated
  float rise = 0;          // how much higher its body hovers while the hero is dead, because they fall to where it is

  double searchTime = 0;                              // when it last looked for an item
  engine::Ref<world::RoomItem> destructibleRoomItem;  // that it attacks
  std::optional<double> biteStart;                    // unset until the item is close enough
  bool hasHit = false;                                // in this bite
};

}  // namespace creatures
