#pragma once
#include "engine/core/Rotation.h"
#include "game/combat/ITargetable.h"
#include "game/world/PlaceableBehaviour.h"
#include "game/world/items/ItemType.h"

namespace engine {
class RigidBody;
}

namespace world {

class InteractiveRoomItem;

enum class MaterialType { Wooden, Iron, Stone };

// An item in a room, which may be an obstacle, breakable or usable. A breakable one has two children, "Solid" and
// "Destruct". When it breaks, "Destruct" replaces "Solid", and its rigid bodies fly apart. It is repaired when it
// returns to the pool.
class RoomItem : public PlaceableBehaviour, public combat::ITargetable {
 public:
  static void Describe(engine::Description<RoomItem>& d);

  // Set in the template
  ItemType Type() const { return type; }
  engine::Vector2 Size() const { return size; }  // footprint; together with the type, it selects the pool
  engine::Vector2 RandomRotationArc() const { return randomRotationArc; }  // from x to y, in degrees
  float RotationStep() const { return rotationStep; }                      // in degrees; 0 allows any angle of the arc
  bool IsDestructible() const { return destructible; }

  engine::Object& Transform() const override { return Owner(); }
  bool IsAvailable() const override { return available; }
  float Radius() const override { return 1; }
  float Height() const override { return 0; }

  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 push) override;
  void TakeDamage(const foundation::IPlaceable* source);     // without an attack
  void DestroyItem(engine::Vector3 direction, float force);  // its parts fly in this direction

  void OnCreate() override;
  void OnGetFromPool() override;
  void OnPutToPool() override;

 protected:
  // Called when it breaks or is used, which can only happen once. Overrides must call the base, which makes the item
  // unavailable.
  virtual void OnDestroyItem();
  virtual void OnRebuildItem();
  virtual void PlaySound();

  std::string effect = "effect/others/break";  // particle effect for when it breaks or is used

 private:
  // A piece of the broken item and its original position.
  struct Part {
    engine::Ref<engine::RigidBody> body;
    engine::Vector3 position;
    engine::Rotation rotation;
  };

  void SetAvailability(bool value);
  void ThrowParts();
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

// What happens to the items in the rooms. A service of the session.
struct RoomItemEvents {
  engine::Event<InteractiveRoomItem&, bool> onNear;  // it is in reach and usable (true), or no longer (false)
  engine::Event<RoomItem&> onOpened;                 // or broken. The run gives the hero what is in it
};

}  // namespace world
