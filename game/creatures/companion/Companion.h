#pragma once
#include <optional>
#include <vector>

#include "engine/animation/Animator.h"
#include "game/creatures/companion/PathFlight.h"
#include "game/world/PlaceableBehaviour.h"

namespace world {
class RoomItem;
}

namespace creatures {

class Player;

// A pet that flies after the hero. It doesn't fight and can't be hurt, but it smashes destructible items near the hero.
//
// When the hero walks away, it flies after them, straight or around corners. If there is no way to the hero, or if they
// are too far away, it teleports.
class Companion : public world::PlaceableBehaviour {
 public:
  enum class States {
    Idle,    // hovers near the hero
    Follow,  // flies to the hero
    Attack   // flies to an item and bites it
  };

  static void Describe(engine::Description<Companion>& d);
  void Spawn();  // next to the hero; call when a run begins
  void OnCreate() override;
  void OnUpdate() override;

  States State() const { return state; }
  float Radius() const override { return 0; }

 private:
  void Enter(States next);
  void Idle();
  void Follow();
  void Attack();
  void Teleport();
  float DistanceToHero() const;

  // Flying
  PathFlight::Path FindPathToHero() const;
  void AddCorner();  // call when the hero has turned one
  bool IsPathBlocked(engine::Vector2 position) const;
  void Fly();
  void UpdateAltitude();
  void UpdateRoom();
  void Hover();

  // Destructible items
  void LookForItem();
  bool IsInSight(const world::RoomItem& item) const;
  bool IsAhead(const world::RoomItem& item, engine::Vector2 direction, float radius, float angle) const;
  void Hit();

  engine::Ref<Player> player;
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::Object> body;
  const engine::Clip* bite = nullptr;
  States state = States::Idle;

  PathFlight flight;   // has no path while the companion is idle, and if there is no way to the hero
  float altitude = 0;  // world height at which it should fly here
  double altitudeTime = 0;
  float rise = 0;  // extra height above a dead hero, who falls backwards to where the companion hovers

  engine::Ref<world::RoomItem> destructibleRoomItem;  // that it attacks
  std::optional<double> biteStart;                    // unset until it is close enough
  bool hasHit = false;                                // in this bite
  double searchTime = 0;                              // when it last looked for an item
  std::vector<world::RoomItem*> itemsNearby;          // kept to avoid reallocation
};

}  // namespace creatures
