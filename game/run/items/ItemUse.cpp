/*
 * Turns the use of a room item into its consequence. An item that isn't interactive can only drop
 * gold, while an interactive one is opened according to its kind, and then the session's listeners
 * and the camera hear of it. Hero, loot rules and stats are looked up in the session at each use,
 * so nothing is kept here between calls.
 */
#include "game/run/items/ItemUse.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/combat/factories/AttackBuilder.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/loot/RunLoot.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/run/EnemiesGenerator.h"
#include "game/run/items/LootDrop.h"
#include "game/world/items/InteractiveRoomItem.h"

namespace run {

using config::InteractiveType;
using world::InteractiveRoomItem;
using world::RoomItem;

namespace {

void DropGold(const RoomItem& item) {
  app::Game& game = app::App::Game();
  const model::LootRules& manager = app::Session<model::RunLoot>().lootRules;
  // The first call decides whether there is gold at all, and only then is the amount worked out.
  // Both use the game's own `gameRnd`.
  if (manager.HasDestructibleGold(game.gameRnd))
    LootDrop::Drop({manager.GetDestructibleGold(app::Session<combat::HeroStats>().LootRecipient(), game.gameRnd)},
                   item.Position());
}

void Open(InteractiveRoomItem& item, EnemiesGenerator* enemies) {
  auto& hero = app::Session<creatures::HeroBody>();
  switch (item.Kind()) {
    case InteractiveType::Chest:
      return LootDrop::Drop(
          app::Session<model::RunLoot>().lootRules.GetChestLoot(app::Session<combat::HeroStats>().LootRecipient()),
          item.Position());
    case InteractiveType::Obelisk:
      // Without a generator the obelisk calls nobody, but it still counts as used: the event and
      // the camera call follow as usual.
      if (enemies) enemies->SpawnEliteEnemies(*item.CurrentRoom(), item.LocalPosition());
      return;
    case InteractiveType::BonusEntrance:
      return hero.BonusHop().GoTo(item);
    case InteractiveType::Bowl:
      return combat::GetBowlRoomItemEffect()->Apply(hero, {});
  }
}

}  // namespace

void UseRoomItem(RoomItem& item, EnemiesGenerator* enemies) {
  auto* interactive = dynamic_cast<InteractiveRoomItem*>(&item);
  if (!interactive) return DropGold(item);

  Open(*interactive, enemies);
  app::Session<world::RoomItemEvents>().onNear.Raise(*interactive, false);
  // A session may have no camera control, so this step is optional.
  if (auto* camera = app::FindInSession<presentation::CameraControl>()) camera->VisitItem(interactive);
}

}  // namespace run
