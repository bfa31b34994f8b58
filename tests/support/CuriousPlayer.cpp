/*
 * Plays the game by itself for hours of game time, alternating between fights and visits to the
 * menus. All time passes through Wait, which runs the frames one by one, calls OnLook and restarts
 * a game that is over. Play chooses between Fight and LookAround by what is on the screen, so
 * either may be left early when the game changes state. Time is measured in frames, 60 to a
 * second, not by a real clock.
 */
#include "tests/support/CuriousPlayer.h"

#include <fmt/format.h>

#include <tuple>

#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/creatures/hero/Player.h"
#include "game/model/account/Data.h"
#include "game/model/account/Player.h"
#include "game/ui/windows/Window.h"
#include "tests/support/NewPlayer.h"
#include "tests/support/ThriftyPlayer.h"

namespace {

constexpr double betweenPresses = 0.7, night = 2 * 3600;  // seconds
constexpr int pressesInHall = 30;

}  // namespace

void CuriousPlayer::Wait(double seconds) {
  // Half a second makes 30 frames. The wait is cut short if the game ends, so callers have to
  // check the state again afterwards.
  for (int i = 0; i < seconds * 60 && !game.IsOver(); ++i) {
    game.Frame();
    if (Seconds() < nextLook) continue;
    nextLook += Seconds() < 3600 ? 60 : 300;
    OnLook();
  }
  if (game.IsOver()) game.StartAgain();
}

void CuriousPlayer::Play(double hours) {
  nextNight = night;
  // The hours are compared with the total frame count of the game, not with the time since this
  // call.
  while (Seconds() < hours * 3600) {
    if (IsFighting())
      Fight();
    else
      LookAround();
    if (Seconds() > nextNight) Sleep();
  }
  while (!app::App::HasGame()) Wait(1);
}

bool CuriousPlayer::IsFighting() const {
  return game.State() == "GameState" && !game.TopWindow();
}

void CuriousPlayer::Fight() {
  constexpr int untilLook = 30;  // frames
  const double end = Seconds() + FightFor;
  while (game.State() == "GameState" && Seconds() < end) {
    // Half a second of fighting, one frame at a time, between two looks at what the tutorial
    // points at.
    for (int i = 0; i < untilLook; ++i) {
      player.Play();
      Wait(1.0 / 60);
    }
    if (const engine::Object* shown = NewPlayer::Target()) game.Tap(*shown);
  }
  Wait(5);
  // The state may have changed during the last seconds, for example because the run has ended.
  if (game.State() == "GameState") LeaveRun();
}

// Goes to the hall, or to the bag while the hall is still locked. Both are unavailable during a boss fight.
void CuriousPlayer::LeaveRun() {
  if (!app::App::Game().Player()->IsOnHisWay()) return;
  const bool knowsHall = app::App::Service<app::Gates>().IsOpen(app::Gate::IsMainMenuAvailable);
  game.Press(knowsHall ? engine::Key::Escape : engine::Key::I);
}

void CuriousPlayer::LookAround() {
  bool hasShopped = false;
  Wait(1);  // a window can't be pressed while it opens
  for (int press = 0; press < pressesInHall && !IsFighting(); ++press) {
    // Before the press, which might close the window again.
    Look();
    if (!hasShopped && CanShop()) {
      Shop();
      hasShopped = true;
    }
    PressSomething();
    Wait(betweenPresses);
  }
  if (game.State() != "GameState" && app::App::HasGame()) ReturnToRun();
}

bool CuriousPlayer::CanShop() const {
  const engine::Object* screens = engine::FindShown("Footer/Equipment");
  if (!screens) return false;
  // Shopping would press other buttons than the one the tutorial is waiting for.
  const bool isTaught = NewPlayer::Target() || app::App::Service<app::Gates>().IsOpen(app::Gate::IsScreenDark);
  return !isTaught && engine::Interface::Current().CanPress(*screens);
}

void CuriousPlayer::PressSomething() {
  if (game.State() == "CharacterSelectionState") return game.Press(engine::Key::Enter);  // keeps the current hero
  const engine::Object* shown = NewPlayer::Target();
  const engine::Object* next = shown ? shown : LeastPressed();
  if (!next) return;
  // Counts presses asked for by the tutorial too, so those buttons are less likely to be chosen
  // later.
  ++pressed[next->Path()];
  game.Tap(*next);
}

void CuriousPlayer::Shop() {
  try {
    ThriftyPlayer(game).Shop();
  } catch (const std::exception& fault) {
    if (CanShop()) OnFault(fault.what());  // otherwise the tutorial has taken over
  }
}

void CuriousPlayer::ReturnToRun() {
  for (int tries = 0; tries < 60 && game.State() != "GameState"; ++tries) {
    // Escape closes what is open, but every third try uses Enter, for windows that don't react to
    // Escape: tries 0 and 1 press Escape, try 2 Enter. Gives up after 60 tries.
    game.Press(game.State() == "MenuState" || tries % 3 == 2 ? engine::Key::Enter : engine::Key::Escape);
    Wait(1);
  }
}

const engine::Object* CuriousPlayer::LeastPressed() {
  const engine::Object* next = nullptr;
  double least = 0;
  for (const engine::Object* button : game.Buttons()) {
    // The random fraction is drawn only when a button is seen for the first time. One pressed once
    // might stand at 1.4 and a new one at 0.8, so the new one is next. Null if there are no
    // buttons.
    const double times = pressed.try_emplace(button->Path(), taste.NextDouble()).first->second;
    if (!next || times < least) std::tie(next, least) = std::pair(button, times);
  }
  return next;
}

void CuriousPlayer::Look() {
  const ui::Window* top = game.TopWindow();
  const std::string name = top ? top->Owner().Name() : game.State();
  // Each name is handled once per player. Without a window, the name of the game state takes its
  // place.
  if (name.empty() || !windows.insert(name).second) return;
  if (name == "InputFieldWindow") game.Type("Ada");
  Wait(0.5);  // until it is fully open
  OnNewWindow(name);
}

void CuriousPlayer::Sleep() {
  // Added to the planned time rather than to the current one, so a late night doesn't delay the
  // next.
  nextNight += night;
  game.SetDate(app::App::Data().Context().clock.Time() + std::chrono::hours(9));
  game.StartAgain();
}

std::string CuriousPlayer::Report() const {
  std::string told;
  for (const std::string& window : windows) told += window + " ";
  const model::Character& hero = app::App::Data().Hero();
  // `pressed` also holds buttons that were merely offered, since LeastPressed enters each one it
  // sees. Locations are numbered from 0 and shown from 1.
  return fmt::format("{:.1f} h, level {}, dungeon {}, {} gold, {} crystals, {} buttons, windows: {}", Seconds() / 3600,
                     hero.Level(), hero.AvailableLocation() + 1, hero.Soft.Value(),
                     app::App::Data().Player().Hard.Value(), pressed.size(), told);
}
