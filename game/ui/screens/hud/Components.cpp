/*
 * Hands the component classes of the display during a run to engine::Register in one call. A class
 * must be in the list below to be registered here, and its header must be included above.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/hud/ActiveSkillsPanel.h"
#include "game/ui/screens/hud/BossLifeView.h"
#include "game/ui/screens/hud/BossPortalView.h"
#include "game/ui/screens/hud/CooldownButton.h"
#include "game/ui/screens/hud/DamageLabel.h"
#include "game/ui/screens/hud/DamagePopupCanvas.h"
#include "game/ui/screens/hud/FightTimerView.h"
#include "game/ui/screens/hud/HeaderView.h"
#include "game/ui/screens/hud/HeroBars.h"
#include "game/ui/screens/hud/InventoryButtonView.h"
#include "game/ui/screens/hud/KillingSpreeView.h"
#include "game/ui/screens/hud/LowLifeWarning.h"
#include "game/ui/screens/hud/NotificationsView.h"
#include "game/ui/screens/hud/PotionButton.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/hud/TowerFloorTitleView.h"

void ui::RegisterHud() {
  // The function belongs to the namespace ui, so the class names need no prefix.
  // BuffNotificationView has no header named after it in the list above, but comes with one of
  // those included.
  engine::Register<PotionButton, ActiveSkillsPanel, BossLifeView, BuffNotificationView, CooldownButton, DamageLabel,
                   DamagePopupCanvas, HeroBars, HeaderView, RunHud, InventoryButtonView, KillingSpreeView,
                   LowLifeWarning, NotificationsView, BossPortalView, FightTimerView, TowerFloorTitleView>();
}
