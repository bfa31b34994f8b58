/*
 * Leads the player between the fight and the screens in front of it. Some functions show or hide
 * these screens, while others only choose the next state and return it to the caller. The fight
 * isn't stopped here, so `GoIntoBattle` has to check what has become of it.
 */
#include "game/flow/Hall.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/flow/Day.h"
#include "game/flow/OfflineProgress.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/shop/Shop.h"
#include "game/ui/screens/hall/HallScreen.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;
using app::State;

void ShowScreenFrame() {
  // If the hero dies from now on, `EndOfFight.cpp` sends a notification, because the player can't
  // see it.
  App::Game().isRunVisible = false;
  App::Service<presentation::SoundHandler>().ScaleSfx(0.35f);  // the fight behind the screen is less loud
  app::Session<ui::GuiManager>().ShowScreenFrame();
  app::Session<shop::Shop>().purchases.BeginDelivery();
}

void HideScreenFrame() {
  // Delivery pauses while the frame and its windows still exist, the reverse of the order in
  // `ShowScreenFrame`.
  app::Session<shop::Shop>().purchases.PauseDelivery();
  app::Session<ui::GuiManager>().CloseAll();
  app::Session<ui::GuiManager>().HideScreenFrame();
}

void ShowHall() {
  auto& gui = app::Session<ui::GuiManager>();
  // Comes first, so that the hall opens with the quests and tokens of today.
  CheckForNewDay();
  gui.ShowPopup<ui::HallScreen>();
  GrantOfflineProgress();
  if (ui::GDPRWindow::IsDue()) gui.ShowPopup<ui::GDPRWindow>();
}

State StayInHallIfOpen() {
  // Checked before the gate, so even players whose hall is locked stay until then.
  if (ui::GDPRWindow::IsDue()) return State::Menu;  // until the player has accepted the terms
  const bool isOpen = App::Service<app::Gates>().IsOpen(app::Feature::Hall);
  return isOpen ? State::Menu : GoIntoBattle();
}

State CloseWindowsInHall() {
  auto& gui = app::Session<ui::GuiManager>();
  gui.CloseAbove(gui.GetWindow<ui::HallScreen>());
  return State::Menu;  // the current state, which goes on
}

State GoIntoBattle() {
  const app::Fight& fight = App::Game().fight;
  // Has to come before the check for a running fight, or a dead hero could be sent back to
  // `State::Game`.
  if (fight.IsHeroDead()) return State::Death;  // they died while the player was on another screen
  return fight.IsRunning() ? State::Game : State::LocationLoading;
}

}  // namespace flow
