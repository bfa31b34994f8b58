/*
 * Keeps the buttons around the screens in step with the current state of the game and turns
 * presses into events or popups. Refresh reads the state machine, the fight and the top window,
 * and sets visibility, icon and highlights from them. The corner button calls Leave, while Escape
 * arrives through the signal that OnCreate listens to.
 */
#include "game/ui/screens/hall/ScreenFrame.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/States.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/quests/TasksScreen.h"
#include "game/ui/screens/settings/SettingsScreen.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using app::State;

namespace {

// Whether the hero is fighting on in the dungeon while the player is here.
bool IsRunGoingOn() {
  return app::App::Game().fight.IsRunning();
}

bool IsOn(State screen) {
  return app::App::FSM().CurrentState() == screen;
}
bool IsOnHeroScreen() {
  return IsOn(State::Equipment) || IsOn(State::Inventory) || IsOn(State::Skills);
}

}  // namespace

void ScreenFrame::Describe(engine::Description<ScreenFrame>& d) {
  FIELDS(header, corner, wayOut, settings, quests, hall, equipment, inventory, skills);
  FUNCTIONS(ShowQuests, ShowSettings, Leave);
}

void ScreenFrame::OnCreate() {
  Listen(Gui().onScreenLeft, [this] { OnEscape(); });
}

// Only one of the two windows is open at a time.
void ScreenFrame::ShowSettings() {
  // Closing comes before opening, so that the other window is gone when the popup appears.
  Gui().GetWindow<TasksScreen>().Close();
  Gui().ShowPopup<SettingsScreen>();
}
void ScreenFrame::ShowQuests() {
  Gui().GetWindow<SettingsScreen>().Close();
  Gui().ShowPopup<TasksScreen>();
}

void ScreenFrame::Leave() {
  // Refresh picks the icon of the corner button with the same check, so the icon matches where the
  // button leads. Change both together.
  app::App::FSM().Event(IsRunGoingOn() ? app::Event::GoIntoBattle : app::Event::ShowHall);
}

void ScreenFrame::OnEscape() {
  if (IsOnHeroScreen())
    Leave();
  else
    app::App::FSM().Event(app::Event::ShowHall);
}

void ScreenFrame::Refresh() {
  RefreshFooter();
  const bool isInHall = IsOn(State::Menu);
  settings->SetActive(isInHall);
  quests->SetActive(isInHall);
  corner->SetActive(!isInHall);
  wayOut->SetIcon(IsRunGoingOn() ? "battle" : "back");
  // The money is to the left of the buttons. The hall has two of them, other screens only one.
  constexpr float buttonWidth = 58;
  header->SetSize({isInHall ? 0 : buttonWidth, header->Size().y});

  // The cast gives null if another kind of window is on top, or none, and then the button isn't
  // highlighted.
  ShowChosen(*settings, dynamic_cast<const SettingsScreen*>(Gui().Top()), engine::PanelStyle::Tool);
  ShowChosen(*quests, dynamic_cast<const TasksScreen*>(Gui().Top()), engine::PanelStyle::Tool);
}

void ScreenFrame::RefreshFooter() {
  // The three hero screens have their own buttons and all other states fall to the hall, so
  // exactly one of the four is highlighted.
  ShowChosen(*hall, !IsOnHeroScreen(), engine::PanelStyle::Tool);
  ShowChosen(*equipment, IsOn(State::Equipment), engine::PanelStyle::Tool);
  ShowChosen(*inventory, IsOn(State::Inventory), engine::PanelStyle::Tool);
  ShowChosen(*skills, IsOn(State::Skills), engine::PanelStyle::Tool);
}

}  // namespace ui
