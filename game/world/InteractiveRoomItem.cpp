/*
 * Carries out what happens when the hero uses an interactive item. OnClick() runs Activate() and
 * then OnDestroyItem(), but only while the item is available. Activate() raises the event, applies
 * the effect that belongs to the kind, and then updates the notification and the camera.
 * OnDestroyItem() changes the look and passes on to RoomItem.
 */
#include "game/world/InteractiveRoomItem.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/AttackBuilder.h"
#include "game/creatures/Player.h"
#include "game/model/Balance.h"
#include "game/presentation/CameraControl.h"
#include "game/presentation/SoundHandler.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/ingame/NotificationsView.h"
#include "game/world/Level.h"
#include "game/world/LootableItem.h"
#include "game/world/RoomGenerator.h"

namespace world {

void InteractiveRoomItem::Describe(engine::Description<InteractiveRoomItem>& d) {
  d.Inherit<RoomItem>();
  d.Field("kind", &InteractiveRoomItem::kind);
  // An item may do without particles, so the code that switches them tests for null first.
  d.Field("particles", &InteractiveRoomItem::particles).Optional();
}

void InteractiveRoomItem::OnClick() {
  if (!IsAvailable()) return;
  Activate();
  OnDestroyItem();
}

void InteractiveRoomItem::Activate() {
  app::Game& game = app::App::Game();
  // Raised before the effect: HeroRoom listens to this event to register a bonus entrance with
  // navigation, and the player is sent there further down.
  OnActivate.Raise(*this);
  switch (kind) {
    case InteractiveType::Chest:
      LootableItem::HandOut(game.Balance().LootManager.GetChestLoot(game.Player()->LootFinder()), Position(), false);
      break;
    case InteractiveType::Obelisk:
      // Without an enemies generator, the obelisk is used up but spawns nobody.
      if (EnemiesGenerator* enemies = game.Level()->RoomGenerator().Enemies())
        enemies->SpawnEliteEnemies(*CurrentRoom(), LocalPosition());
      break;
    case InteractiveType::BonusEntrance:
      game.Player()->GoToBonusEntrance(*this);
      break;
    case InteractiveType::Bowl:
      config::GetBowlRoomItemEffect()->Apply(*game.Player(), {});
      break;
  }
  if (game.Gui()) game.Gui()->Ingame().View<ui::NotificationsView>().HideInteractiveItemNearNotification(*this);
  if (game.Camera()) game.Camera()->FocusInteractiveItem(this);
}

void InteractiveRoomItem::OnDestroyItem() {
  if (particles) particles->SetActive(false);
  if (auto* animator = Owner().GetBelow<engine::Animator>()) animator->Set("open", true);
  RoomItem::OnDestroyItem();
}

// The lid is closed again by itself when the pool hands the thing out.
void InteractiveRoomItem::OnRebuildItem() {
  RoomItem::OnRebuildItem();
  if (particles) particles->SetActive(true);
}

void InteractiveRoomItem::PlaySound() {
  presentation::SoundHandler& sound = app::App::Service<presentation::SoundHandler>();
  // Ends what HeroRoom began with the `_Play` event of the same kind. The names are put together
  // from the kind, so each kind needs its own set of events.
  sound.RaiseEvent(fmt::format("{}_Stop", engine::NameOf(kind)));
  sound.RaiseEvent(fmt::format("{}_OnActivate", engine::NameOf(kind)));
  RoomItem::PlaySound();
}

}  // namespace world
