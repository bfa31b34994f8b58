#pragma once
#include "engine/core/Vector.h"
#include "engine/scene/Routine.h"
#include "game/assets/PoolableBehaviour.h"
#include "game/model/loot/LootInfo.h"

namespace engine {
class ModelView;
class SpriteView;
}  // namespace engine

namespace world {

// A piece of loot in the dungeon. It pops out where it was found, rests, and flies to its corner of the screen; only
// then does the hero receive it. Gold doesn't fly: the hero receives it where it fell.
class LootableItem : public assets::PoolableBehaviour {
 public:
  static void Describe(engine::Description<LootableItem>& d);

  // Loot that has a model pops out in the dungeon. The hero receives the rest immediately. With `violently`, the hero
  // keeps gear even if the bag is full.
  static void Drop(model::Loot loot, engine::Vector3 position, bool violently = false);
  // For the loot of a boss: the hero receives it as soon as the boss falls, whatever happens next. What pops out is
  // only for show. Afterwards, `loot` also says what was sold.
  static void GiveAndShowDrop(model::Loot& loot, engine::Vector3 position);
  // At the end of a run, gives the hero all the loot that is still in the dungeon. Only scrolls are lost, because they
  // were for this dungeon.
  static void CollectAll();

  void Init(model::LootInfo loot, bool violently);
  void Spawn(engine::Vector3 position);

 private:
  static void PlaySound(model::LootInfo::Kinds kind);
  static LootableItem* Make(const model::LootInfo& loot);  // null for loot without a model
  static void Give(model::LootInfo& loot, bool violently, const char* reason = "loot");

  engine::Routine LootRoutine();
  bool FlyToCorner();  // false once it has arrived

  bool flies = true;
  engine::Vector2 viewportPoint{0, 1};  // where it flies to, from (0, 0) at the bottom left to (1, 1)
  engine::Ref<engine::ModelView> look;
  engine::Ref<engine::SpriteView> glow;

  model::LootInfo loot;
  bool equipViolently = false;
  bool isVisualOnly = false;
  float speed = 0;
};

}  // namespace world
