#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/craft/CraftResultView.h"
#include "game/ui/screens/craft/CraftView.h"
#include "game/ui/screens/ingame/ActiveItemView.h"
#include "game/ui/screens/ingame/ActiveSkillsPanel.h"
#include "game/ui/screens/ingame/BossConditionView.h"
#include "game/ui/screens/ingame/DamageLabel.h"
#include "game/ui/screens/ingame/DamagePopupCanvas.h"
#include "game/ui/screens/ingame/FooterView.h"
#include "game/ui/screens/ingame/HeaderView.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/ingame/InventoryButtonView.h"
#include "game/ui/screens/ingame/KillingSpreeView.h"
#include "game/ui/screens/ingame/NotificationsView.h"
#include "game/ui/screens/ingame/PortalCurrencyView.h"
#include "game/ui/screens/items/EquipmentInterface.h"
#include "game/ui/screens/items/GearCard.h"
#include "game/ui/screens/items/InventoryInterface.h"
#include "game/ui/screens/items/InventoryItemInfoView.h"
#include "game/ui/screens/loading/Dust.h"
#include "game/ui/screens/loading/PortalDiscs.h"
#include "game/ui/screens/loading/Torch.h"
#include "game/ui/screens/menu/CharacterSelectionWindow.h"
#include "game/ui/screens/menu/HallPlace.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/menu/PlayerInterface.h"
#include "game/ui/screens/results/DeathInterface.h"
#include "game/ui/screens/results/DefeatedInterface.h"
#include "game/ui/screens/results/LevelUpView.h"
#include "game/ui/screens/results/VictoryInterface.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/screens/settings/LanguageWindow.h"
#include "game/ui/screens/settings/SettingsInterfaceScreen.h"
#include "game/ui/screens/skills/SkillsInterface.h"

void ui::RegisterScreens() {
  engine::Register<ActiveItemView, ActiveSkillsPanel, BossConditionView, BuffNotificationView, CooldownButton,
                   DamageLabel, DamagePopupCanvas, FooterView, HeaderView, IngameInterface, InventoryButtonView,
                   KillingSpreeView, NotificationsView, PortalCurrencyView>();
  engine::Register<CharacterSelectionWindow, DeathInterface, DefeatedInterface, Dust, HallPlace, LevelUpView, MenuView,
                   PlayerInterface, PortalDiscs, StoneWall, Torch, VictoryInterface>();
  engine::Register<EquipmentInterface, GearCard, InventoryInterface, InventoryItemInfoView>();
  engine::Register<CraftResultView, CraftView>();
  engine::Register<SkillsInterface>();
  engine::Register<GDPRWindow, LanguageWindow, SettingsInterfaceScreen>();
}
