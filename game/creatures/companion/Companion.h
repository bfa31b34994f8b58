#pragma once
#include <optional>
#include <vector>

#include "engine/animation/Animator.h"
#include "game/world/PlaceableBehaviour.h"

namespace world {
class RoomItem;
}

namespace creatures {

class Player;

// A pet that flies after the hero. It doesn't fight and can't be hurt, but it smashes destructible items near the hero.
//
// While it flies, it has a path that ends at the hero. An invisible point, the following point, moves along this path
// at a constant speed, and the companion flies after that point. This makes it accelerate gently and cut corners. If
// there is no way to the hero, it teleports.
class Companion : public world::PlaceableBehaviour {
 public:
  enum class States {
    Idle,    // hovers near the hero
    Follow,  // flies to the hero
    Attack   // flies to an item, bites it, and flies on towards the hero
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

  // The path
  void CalculatePath();
  void AddCorner();  // call when the hero has turned one
  bool IsPathBlocked(engine::Vector2 position) const;

  // Flying
  void StartFlight(States previous);
  void PlaceFollowingPoint(float ahead);
  void MoveFollowingPoint();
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

  // On the floor plane. Empty while the companion is idle, and if there is no way to the hero.
  std::vector<engine::Vector2> path;
  engine::Vector2 followingPoint;  // moves ahead along the path
  size_t waypoint = 0;             // index in `path` where the following point is heading
  float agility = 0;               // how fast the companion catches up with the following point; grows in flight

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
