/*
 * Hands the component classes of the screen shown during a run to engine::Register in a single
 * call. The classes are template arguments, so a new one needs both its header above and its name
 * in the list. BuffNotificationView has no header of its own here: it is declared in
 * NotificationsView.h, next to the view that uses it.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/ingame/ActiveItemView.h"
#include "game/ui/screens/ingame/ActiveSkillsPanel.h"
#include "game/ui/screens/ingame/BossConditionView.h"
#include "game/ui/screens/ingame/CooldownButton.h"
#include "game/ui/screens/ingame/DamageLabel.h"
#include "game/ui/screens/ingame/DamagePopupCanvas.h"
#include "game/ui/screens/ingame/FooterView.h"
#include "game/ui/screens/ingame/HeaderView.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/ingame/InventoryButtonView.h"
#include "game/ui/screens/ingame/KillingSpreeView.h"
#include "game/ui/screens/ingame/NotificationsView.h"
#include "game/ui/screens/ingame/PortalCurrencyView.h"
#include "game/ui/screens/ingame/SimpleTimerView.h"
#include "game/ui/screens/ingame/TowerFloorTitleView.h"

void ui::RegisterIngame() {
  engine::Register<ActiveItemView, ActiveSkillsPanel, BossConditionView, BuffNotificationView, CooldownButton,
                   DamageLabel, DamagePopupCanvas, FooterView, HeaderView, IngameInterface, InventoryButtonView,
                   KillingSpreeView, NotificationsView, PortalCurrencyView, SimpleTimerView, TowerFloorTitleView>();
}
