#pragma once
#include "engine/core/Rotation.h"
#include "game/world/ITargetable.h"
#include "game/world/PlaceableBehaviour.h"
#include "game/world/things/ItemType.h"

namespace engine {
class RigidBody;
}

namespace world {

enum class MaterialType { Wooden, Iron, Stone };

// A thing that stands in a room: in the way or not, to be broken or to be used. One that breaks has two looks, the
// children "Solid" and "Destruct"; the bodies in the second fly apart. The pool that takes it back puts it together.
class RoomItem : public PlaceableBehaviour, public ITargetable {
 public:
  static void Describe(engine::Description<RoomItem>& d);

  // What its template says
  ItemType Type() const { return type; }
  engine::Vector2 Size() const { return size; }  // with the type it selects the pool the item comes from
  engine::Vector2 RandomRotationArc() const { return randomRotationArc; }  // from and to, in degrees
  float RotationStep() const { return rotationStep; }                      // 0: any angle of the arc
  bool IsDestructible() const { return destructible; }

  engine::Object& Transform() const override { return Owner(); }
  bool IsAvailable() const override { return available; }
  float Radius() const override { return 1; }
  float Height() const override { return 0; }

  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* owner, engine::Vector2 gotHitVector) override;
  void TakeDamage(const foundation::IPlaceable* owner);  // who breaks it in passing
  void DestroyItem(engine::Vector3 direction, float force);

  void OnCreate() override;
  void OnGetFromPool() override;
  void OnPutToPool() override;

 protected:
  virtual void OnDestroyItem();
  virtual void OnRebuildItem();
  virtual void PlaySound();

  std::string effect = "effect/others/break";  // seen when it breaks or is used

 private:
  // A piece, and where it belongs.
  struct Part {
    engine::Ref<engine::RigidBody> body;
    engine::Vector3 position;
    engine::Rotation rotation;
  };

  void SetAvailability(bool value);
  void CheckAndSpawnGold();
  void DestroyParts();
  void RebuildParts();

  ItemType type{};
  engine::Vector2 size{1, 1};
  engine::Vector2 randomRotationArc;
  float rotationStep = 0;
  bool destructible = false;
  MaterialType material{};
  bool goldContainer = false;
  engine::Ref<engine::Object> solid, destruct;
  std::vector<Part> parts;

  engine::Vector3 destroyDirection;
  float destroyForce = 0;
  bool available = false;
};

}  // namespace world
