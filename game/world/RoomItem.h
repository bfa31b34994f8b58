#pragma once
#include "engine/core/Event.h"
#include "game/config/LevelClass.h"
#include "game/world/ITargetable.h"
#include "game/world/InteractiveType.h"
#include "game/world/ItemType.h"
#include "game/world/PlaceableBehaviour.h"

namespace world {

struct RoomItemPlaceholder;

// A thing that stands in a room: in the way or not, to be broken or to be used.
class RoomItem : public PlaceableBehaviour, public ITargetable {
 public:
  static void Describe(engine::Description<RoomItem>& d);

  // What its template says
  ItemType Type() const { return type; }
  config::LevelClass LevelClass() const { return levelClass; }
  engine::Vector2 Size() const { return size; }  // with the type it selects the pool the item comes from
  engine::Vector2 RandomRotationArc() const { return randomRotationArc; }  // from and to, in degrees
  float RotationStep() const { return rotationStep; }                      // 0: any angle of the arc
  bool IsDestructible() const { return destructible; }

  engine::Object& Transform() const override { return Owner(); }
  bool IsAvailable() const override { return available; }
  void SetAvailability(bool value);
  float Radius() const override { return 1; }
  float Height() const override { return 0; }
  void TakeDamage(const combat::Strike& strike, IPlaceable* owner, engine::Vector2 gotHitVector) override;

  void OnGetFromPool() override;
  void OnPutToPool() override;

 private:
  ItemType type{};
  config::LevelClass levelClass{};
  engine::Vector2 size{0.5f, 0.5f};
  engine::Vector2 randomRotationArc;
  float rotationStep = 0;
  bool destructible = false;
  bool available = false;
};

// A thing that the hero can use once.
class InteractiveRoomItem : public RoomItem {
 public:
  static void Describe(engine::Description<InteractiveRoomItem>& d);
  InteractiveType Kind() const { return kind; }

  engine::Event<InteractiveRoomItem&> OnActivate;

 private:
  InteractiveType kind{};
};

}  // namespace world
