#pragma once
#include "engine/core/Vector.h"
#include "engine/scene/Routine.h"
#include "game/assets/PoolableBehaviour.h"
#include "game/model/loot/LootInfo.h"

namespace engine {
class ModelView;
class RigidBody;
class SpriteView;
}  // namespace engine

namespace world {

// What lies in the dungeon for a thing won. It jumps out of where it was found, rests, and flies to its corner of the
// screen: then it is the hero's. Gold is his where it fell.
class LootableItem : public assets::PoolableBehaviour {
 public:
  static void Describe(engine::Description<LootableItem>& d);

  // What can lie in the dungeon jumps out there; the rest is the hero's at once.
  static void HandOut(model::Loot loot, engine::Vector3 position, bool violently);
  // A king's treasure is the hero's when he falls, whatever happens then. What jumps out is only its picture. The loot
  // knows then what was sold.
  static void HandOutAtOnce(model::Loot& loot, engine::Vector3 position);
  // With the run, what still lies there becomes the hero's. Only scrolls are lost: they were for this dungeon.
  static void CollectAll();

  void Init(model::LootInfo loot, bool violently, bool isPicture = false);
  void Spawn(engine::Vector3 position);

 private:
  static void PlaySound(model::LootInfo::Kinds kind);
  static LootableItem* Make(const model::LootInfo& loot);  // none for what can't lie in the dungeon
  static void Give(model::LootInfo& loot, bool violently, const char* reason = "loot");

  engine::Routine LootRoutine();
  bool FlyOn();  // false once it is there

  bool flies = true;
  engine::Vector2 viewportPoint{0, 1};  // where it flies to: from 0 0, the bottom left, to 1 1
  engine::Ref<engine::ModelView> look;
  engine::Ref<engine::SpriteView> glow;

  model::LootInfo loot;
  bool equipViolently = false;
  bool isPicture = false;
  float speed = 0;
};

}  // namespace world
