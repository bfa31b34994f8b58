/*
 * Shows a badge while there are unseen bosses and the hero has the level for the portals. Both are
 * followed, because bosses can already be waiting when the hero reaches that level.
 */
#include "game/ui/screens/menu/NewInvasionPortalsBossesNotificationGUI.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/ui/framework/Hero.h"

namespace ui {

using model::InvasionPortals;

static const InvasionPortals& Portals() {
  return app::App::Game().Services.Get<InvasionPortals>();
}

void NewInvasionPortalsBossesNotificationGUI::Describe(
    engine::Description<NewInvasionPortalsBossesNotificationGUI>& d) {
  d.Field("badge", &NewInvasionPortalsBossesNotificationGUI::badge);
}

void NewInvasionPortalsBossesNotificationGUI::OnCreate() {
  Follow(Portals().HasUnseenBosses.OnChange);
  Follow(Hero().OnLevelChanged);
}

void NewInvasionPortalsBossesNotificationGUI::Refresh() {
  // HallPlace unlocks its button by the same constant, so the two have to stay in step.
  badge->SetActive(Portals().HasUnseenBosses && Hero().Level() >= InvasionPortals::INVASIONPORTALS_UNLOCK_LEVEL);
}

}  // namespace ui
