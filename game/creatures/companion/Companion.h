#pragma once
#include <vector>

#include "engine/animation/Animator.h"
#include "game/world/PlaceableBehaviour.h"

namespace world {
class RoomItem;
}

namespace creatures {

class Player;

// Flies after the hero. It stays a step behind him, takes his own way round the walls, and breaks what stands ahead of
// it. It fights nobody, and nobody hurts it.
class Companion : public world::PlaceableBehaviour {
 public:
  enum class States { Idle, Follow, Attack };

  static void Describe(engine::Description<Companion>& d);
  void Spawn();  // beside the hero, when a run begins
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

  // On its way
  void CalculatePath();
  void UpdatePath();  // the hero has gone round a corner
  bool IsWayBlocked(engine::Vector2 place) const;
  void StartOnPath(bool isFlying, float ahead = 0);  // how far the point is that it flies after
  void ServiceMovement();
  void MoveFollowingPoint();
  void Hover();
  float DistanceToHero() const;

  // What it breaks
  world::RoomItem* TryToGetDestructibleRoomItem();
  bool IsAhead(const world::RoomItem& item, engine::Vector2 direction, float radius, float angle) const;
  void Hit();

  engine::Ref<Player> player;
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::Object> body;
  const engine::Clip* bite = nullptr;

  States state = States::Idle;
  std::vector<engine::Vector2> path;  // of the floor plane; it ends where the hero is
  engine::Vector2 followingPoint;     // what it flies after, ahead on the path
  size_t waypoint = 0;                // of the path, to which that point is on its way
  float agility = 0;                  // how fast it comes up to it; it grows on the way
  float height = 0;
  double heightTime = 0;

  engine::Ref<world::RoomItem> destructibleRoomItem;
  std::vector<world::RoomItem*> itemsNearby;  // kept to reuse its memory
  double searchTime = 0, attackTime = 0;      // of the last search, and of the attack: 0 before it begins
  bool hasHit = false;
};

}  // namespace creatures
