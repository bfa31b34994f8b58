/*
 * Passes the events of a run on to the views that lie below this object. Follow connects them to a
 * session, and Refresh sets the boss and portal views by where the hero is now. View dereferences
 * what it finds, so each view asked for must exist in the tree.
 */
#include "game/ui/screens/ingame/IngameInterface.h"

#include "engine/scene/Object.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/ui/screens/ingame/DamagePopupCanvas.h"

namespace ui {

void IngameInterface::Follow(app::Game& session) {
  Listen(session.OnHeroRoomChanged, [this] { Refresh(); });
  Listen(session.OnScrollFound, [this] { View<PortalCurrencyView>().Refresh(); });
  Listen(session.OnKill, [this] { View<KillingSpreeView>().AddKill(); });
  // Shows the very boss that was hurt, which replaces the level's boss until the next Refresh.
  Listen(session.OnBossHurt, [this](creatures::BaseMonster& boss) { View<BossConditionView>().Refresh(true, &boss); });
  Listen(session.OnThingNear, [this](world::InteractiveRoomItem& thing, bool isNear) {
    auto& notices = View<NotificationsView>();
    isNear ? notices.ShowInteractiveItemNearNotification(thing) : notices.HideInteractiveItemNearNotification(thing);
  });
  // The canvas is looked up once, when Follow runs, not anew for each hit. It ignores hits itself
  // while it is not running.
  Listen(session.OnHit, [numbers = engine::Ref<DamagePopupCanvas>(Owner().GetBelow<DamagePopupCanvas>())](
                            engine::Vector3 place, const combat::Hit& hit) {
    const bool isSpecial = hit.IsCrit && hit.DamageType == config::DamageType::Physical;
    numbers->ShowDamage(place, hit.Damage, isSpecial ? config::DamageType::Critical : hit.DamageType, hit.IsCrit);
  });
}

void IngameInterface::Activate() {
  Owner().SetActive(true);
  Refresh();
}

void IngameInterface::Deactivate() {
  Owner().SetActive(false);
}

void IngameInterface::Refresh() {
  const creatures::Player* hero = app::App::Game().Player();
  // Without a hero both views are told false.
  View<BossConditionView>().Refresh(hero && hero->IsInBossRoom());
  View<PortalCurrencyView>().Refresh(hero && hero->DoShowPortalButton());
}

void IngameInterface::SetInteractable(bool value) {
  // Reaches only the skill buttons; the potion button goes by its own conditions in
  // ActiveItemView.
  View<ActiveSkillsPanel>().SetInteractable(value);
}

}  // namespace ui
