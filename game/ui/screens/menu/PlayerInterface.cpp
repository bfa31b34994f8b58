/*
 * Keeps the frame around the screens in step with the state of the game, the open windows and the
 * gates. Its buttons only send events to the state machine or open and close popups. The
 * notifications followed in OnCreate then lead to Refresh, which works out everything anew, so the
 * frame stores no state of its own that could become outdated.
 */
#include "game/ui/screens/menu/PlayerInterface.h"

#include <string_view>

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/States.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/quests/DailyQuestAndAchievementView.h"
#include "game/ui/screens/settings/SettingsInterfaceScreen.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

namespace states = app::states;

namespace {

// Once the hero is dead this is false, even if the game is still in the location, so Leave then
// goes back instead of into battle.
bool IsInRun() {
  const creatures::Player* hero = app::App::Game().Player();
  return app::App::Game().IsInLocation && hero && hero->IsAlive();
}

bool IsOnInventoryScreen() {
  const std::string_view state = app::App::FSM().StateName();
  return state == states::Equipment || state == states::Inventory || state == states::Skills;
}

}  // namespace

void PlayerInterface::Describe(engine::Description<PlayerInterface>& d) {
  FIELDS(gap, header, corner, wayOut, settings, quests, hall, equipment, inventory, skills);
  OPERATIONS(ShowQuests, ShowSettings, Leave);
}

void PlayerInterface::OnCreate() {
  RefreshOn(app::App::FSM().OnStateChanged);
  RefreshOn(Gui().OnWindow);
  RefreshOn(app::App::Service<app::Gates>().OnChanged);
  Listen(Gui().OnScreenLeft, [this] { StepBack(); });
}

// These two replace each other, like the screens in the footer.
void PlayerInterface::ShowSettings() {
  Gui().GetWindow<DailyQuestAndAchievementView>().Close();
  Gui().ShowPopup<SettingsInterfaceScreen>();
}
void PlayerInterface::ShowQuests() {
  Gui().GetWindow<SettingsInterfaceScreen>().Close();
  Gui().ShowPopup<DailyQuestAndAchievementView>();
}

void PlayerInterface::Leave() {
  app::App::FSM().Event(IsInRun() ? app::events::GoIntoBattle : app::events::Back);
}

// From the inventory screens back to the run, from other places back to the hall.
void PlayerInterface::StepBack() {
  // In other places Back is sent even during a run, where Leave would send the player into battle.
  if (IsOnInventoryScreen())
    Leave();
  else
    app::App::FSM().Event(app::events::Back);
}

void PlayerInterface::Refresh() {
  RefreshFooter();
  const bool isInHall = app::App::FSM().StateName() == states::Menu;
  constexpr float secondButton = 58;  // only the hall has one; elsewhere, the money moves right to take its place
  header->SetSize({isInHall ? 0 : secondButton, header->Size().y});
  // Another screen can cover the hall while the state is still Menu, so the state alone isn't
  // enough.
  gap->SetActive(isInHall && !Gui().GetWindow<MenuView>().IsCovered());
  settings->SetActive(isInHall);
  quests->SetActive(isInHall);
  // The cast gives null unless the top window is the one that this button opens, so the highlight
  // goes when a different window comes to the top.
  ShowChosen(*settings, dynamic_cast<const SettingsInterfaceScreen*>(Gui().Top()), engine::PanelStyle::Tool);
  ShowChosen(*quests, dynamic_cast<const DailyQuestAndAchievementView*>(Gui().Top()), engine::PanelStyle::Tool);
  corner->SetActive(!isInHall);
  // Uses the same test as Leave, so the icon shows where the button leads.
  wayOut->SetIcon(IsInRun() ? "battle" : "back");
}

void PlayerInterface::RefreshFooter() {
  const std::pair<engine::Object*, const char*> screens[] = {
      {equipment.Get(), states::Equipment}, {inventory.Get(), states::Inventory}, {skills.Get(), states::Skills}};
  for (const auto& [button, state] : screens)
    ShowChosen(*button, app::App::FSM().StateName() == state, engine::PanelStyle::Tool);
  // The hall's button is highlighted in every state that isn't one of the three above.
  ShowChosen(*hall, !IsOnInventoryScreen(), engine::PanelStyle::Tool);
  // The reason is set in both cases, because the buttons would otherwise keep it after the gate
  // has changed. The skills and hall buttons aren't touched here.
  const bool mustStay = app::App::Service<app::Gates>().IsOpen(app::Gate::MustStayOnSkillsScreen);
  for (const auto& button : {equipment, inventory})
    button->Need<engine::Button>().SetDisabledReason(mustStay ? "refusal_later" : "");
}

}  // namespace ui
