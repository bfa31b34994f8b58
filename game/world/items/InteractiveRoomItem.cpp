#include "game/world/items/InteractiveRoomItem.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/factories/AttackBuilder.h"
#include "game/creatures/hero/Player.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/world/items/LootableItem.h"
#include "game/world/level/Level.h"
#include "game/world/rooms/RoomGenerator.h"

namespace world {

void InteractiveRoomItem::Describe(engine::Description<InteractiveRoomItem>& d) {
  d.Inherit<RoomItem>();
  FIELDS(kind);
  OPTIONAL_FIELDS(particles);
}

void InteractiveRoomItem::OnClick() {
  if (!IsAvailable()) return;
  Activate();
  OnDestroyItem();
}

void InteractiveRoomItem::Activate() {
  app::Game& game = app::App::Game();
  app::App::Data().Context().analytics.ReportEvent("activate_room_item",
                                                   {{"interactive_item_type", engine::NameOf(kind)}});
  OnActivate.Raise(*this);
  switch (kind) {
    case config::InteractiveType::Chest:
      LootableItem::Drop(app::Session<model::Balance>().LootManager.GetChestLoot(game.Player()->LootRecipient()),
                         Position());
      break;
    case config::InteractiveType::Obelisk:
      if (EnemiesGenerator* enemies = game.Level()->RoomGenerator().Enemies())
        enemies->SpawnEliteEnemies(*CurrentRoom(), LocalPosition());
      break;
    case config::InteractiveType::BonusEntrance:
      game.Player()->BonusHop().GoTo(*this);
      break;
    case config::InteractiveType::Bowl:
      combat::GetBowlRoomItemEffect()->Apply(*game.Player(), {});
      break;
  }
  game.OnInteractableNear.Raise(*this, false);
  if (game.Camera()) game.Camera()->VisitItem(this);
}

void InteractiveRoomItem::OnDestroyItem() {
  if (particles) particles->SetActive(false);
  if (auto* animator = Owner().GetInSubtree<engine::Animator>()) animator->Set("open", true);
  RoomItem::OnDestroyItem();
}

// There is no need to close the lid: the animator does that when the item comes out of the pool.
void InteractiveRoomItem::OnRebuildItem() {
  RoomItem::OnRebuildItem();
  if (particles) particles->SetActive(true);
}

void InteractiveRoomItem::PlaySound() {
  presentation::SoundHandler& sound = app::App::Service<presentation::SoundHandler>();
  sound.RaiseEvent(fmt::format("{}_Stop", engine::NameOf(kind)));
  sound.RaiseEvent(fmt::format("{}_OnActivate", engine::NameOf(kind)));
  RoomItem::PlaySound();
}

}  // namespace world
