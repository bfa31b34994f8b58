#include "game/ui/screens/menu/PlayerInterface.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "game/model/tasks/Achievements.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/Looks.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/quests/DailyQuestAndAchievementView.h"
#include "game/ui/screens/settings/SettingsInterfaceScreen.h"

namespace ui {

void PlayerInterface::Describe(engine::Description<PlayerInterface>& d) {
  d.Field("gap", &PlayerInterface::gap);
  d.Field("header", &PlayerInterface::header);
  d.Field("corner", &PlayerInterface::corner);
  d.Field("wayOut", &PlayerInterface::wayOut);
  d.Field("settings", &PlayerInterface::settings);
  d.Field("quests", &PlayerInterface::quests);
  d.Operation("ShowQuests", &PlayerInterface::ShowQuests);
  d.Operation("ShowSettings", &PlayerInterface::ShowSettings);
  d.Operation("Leave", &PlayerInterface::Leave);
  d.Field("hall", &PlayerInterface::hall);
  d.Field("equipment", &PlayerInterface::equipment);
  d.Field("inventory", &PlayerInterface::inventory);
  d.Field("skills", &PlayerInterface::skills);
}

namespace {

bool IsInRun() {
  const creatures::Player* hero = app::App::Game().Player();
  return app::App::Game().IsInLocation && hero && hero->IsAlive();
}

}  // namespace

void PlayerInterface::OnCreate() {
  Follow(app::App::FSM().OnStateChanged);
  Follow(Owner().GetAbove<GuiManager>()->OnWindow);
  Follow(app::App::Game().Services.Get<model::DailyQuests>().OnChanged);
  Follow(app::App::Game().Services.Get<model::Achievements>().OnChanged);
}

void PlayerInterface::ShowSettings() {
  Owner().GetAbove<GuiManager>()->ShowPopup<SettingsInterfaceScreen>();
}

void PlayerInterface::ShowQuests() {
  Owner().GetAbove<GuiManager>()->ShowPopup<DailyQuestAndAchievementView>();
}

void PlayerInterface::Leave() {
  app::App::FSM().UIEvent(IsInRun() ? "battle_button" : "back_button");
}

void PlayerInterface::Refresh() {
  const foundation::StateMachine& flow = app::App::FSM();
  const std::pair<engine::Object*, const char*> screens[] = {
      {equipment.Get(), "EquipmentState"}, {inventory.Get(), "InventoryState"}, {skills.Get(), "SkillsState"}};
  const auto show = [](engine::Object& button, bool isOpen, bool isThere) {
    ShowChosen(button, isOpen, engine::PanelStyle::Tool);
    button.Need<engine::Button>().SetInteractable(isThere);
  };
  bool isHall = true;
  for (const auto& [button, state] : screens) {
    const bool isOpen = flow.StateName() == state;
    isHall = isHall && !isOpen;
    show(*button, isOpen, flow.Has(state));
  }
  show(*hall, isHall, true);
  const bool isInHall = flow.StateName() == "MenuState";
  constexpr float secondCorner = 58;  // the hall has two buttons beside the purse
  header->SetSize({isInHall ? 0 : secondCorner, header->Size().y});
  gap->SetActive(isInHall && !Owner().GetAbove<GuiManager>()->Screen<MenuView>().IsCovered());
  settings->SetActive(isInHall);
  quests->SetActive(isInHall);
  const Window* open = Owner().GetAbove<GuiManager>()->Top();
  const auto light = [](engine::Object& button, bool isOpen) {
    button.Need<engine::Panel>().SetStyle(isOpen ? engine::PanelStyle::Chosen : engine::PanelStyle::Tool);
  };
  light(*settings, dynamic_cast<const SettingsInterfaceScreen*>(open));
  light(*quests, dynamic_cast<const DailyQuestAndAchievementView*>(open));
  quests->Find("Badge")->SetActive(app::App::Game().Services.Get<model::DailyQuests>().HasAnyClaimTasks() ||
                                   app::App::Game().Services.Get<model::Achievements>().HasAnyClaimTasks());
  corner->SetActive(!isInHall);
  wayOut->SetIcon(IsInRun() ? "battle" : "back");
}

}  // namespace ui
