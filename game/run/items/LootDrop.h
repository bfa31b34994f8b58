#pragma once
#include "engine/core/Vector.h"
#include "engine/scene/Routine.h"
#include "game/assets/PoolableBehaviour.h"
#include "game/model/loot/LootPiece.h"

namespace engine {
class ModelView;
class SpriteView;
}  // namespace engine

namespace run {

// A piece of loot in the dungeon. It pops out where it was found and rests for two seconds. Then it flies to its corner
// of the screen, and the hero receives it on arrival. Gold doesn't fly: it disappears after three seconds, and only
// then does the hero receive it.
class LootDrop : public assets::PoolableBehaviour {
 public:
  static void Describe(engine::Description<LootDrop>& d);

  // Loot that has a model pops out in the dungeon. The hero receives the rest immediately.
  static void Drop(model::Loot loot, engine::Vector3 position);
  // For the loot of a boss: the hero receives it as soon as the boss falls, whatever happens next. What pops out is
  // only for show. Afterwards, `loot` also says what was sold.
  static void GiveAndShowDrop(model::Loot& loot, engine::Vector3 position);
  // At the end of a run, gives the hero all the loot that is still in the dungeon.
  static void CollectAll();

  void Init(model::LootPiece info);
  void Spawn(engine::Vector3 position);

 private:
  static void PlaySound(model::LootPiece::Kinds kind);
  static LootDrop* Make(const model::LootPiece& loot);  // null for loot without a model
  static void Give(model::LootPiece& loot, const char* reason = "loot");

  engine::Routine LootRoutine();
  bool FlyToCorner();  // false once it has arrived

  bool flies = true;
  engine::Vector2 viewportPoint{0, 1};  // where it flies to, from (0, 0) at the bottom left to (1, 1)
  engine::Ref<engine::ModelView> look;
  engine::Ref<engine::SpriteView> glow;

  model::LootPiece loot;
  bool isOnlyForShow = false;  // the hero has already received the loot
  float speed = 0;
};

}  // namespace run
