#pragma once
#include <vector>

#include "engine/animation/Animator.h"
#include "game/world/PlaceableBehaviour.h"

namespace world {
class RoomItem;
}

namespace creatures {

class Player;

// A pet that flies after the hero. It stays a step behind, follows the hero's path around walls, and smashes
// destructible items ahead of it. It doesn't fight and can't be hurt.
class Companion : public world::PlaceableBehaviour {
 public:
  enum class States { Idle, Follow, Attack };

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

  // Flying
  void CalculatePath();
  void UpdatePath();  // call when the hero has turned a corner
  bool IsPathBlocked(engine::Vector2 position) const;
  void TakeOff();
  void FlyOn(float ahead);  // along a new path, without losing speed. `ahead` is the distance to `followingPoint`
  void ServiceMovement();
  void MoveFollowingPoint();
  void Hover();
  float DistanceToHero() const;

  // Destructible items
  world::RoomItem* TryToGetDestructibleRoomItem();
  bool IsAhead(const world::RoomItem& item, engine::Vector2 direction, float radius, float angle) const;
  void Hit();

  engine::Ref<Player> player;
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::Object> body;
  const engine::Clip* bite = nullptr;

  States state = States::Idle;
  std::vector<engine::Vector2> path;  // on the floor plane, ending at the hero
  engine::Vector2 followingPoint;     // moves ahead along the path; the companion flies after it
  size_t waypoint = 0;                // index in `path` where `followingPoint` is heading
  float agility = 0;                  // how fast it catches up with that point; grows in flight
  float height = 0;
  double heightTime = 0;
  float rise = 0;  // extra height above a dead hero, who falls backwards to where the companion hovers

  engine::Ref<world::RoomItem> destructibleRoomItem;
  std::vector<world::RoomItem*> itemsNearby;  // kept to avoid reallocation
  double searchTime = 0, attackTime = 0;      // start of the last search and of the attack; 0 before the attack
  bool hasHit = false;
};

}  // namespace creatures
