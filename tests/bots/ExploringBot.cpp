/*
 * Plays the game for a number of simulated hours by taking turns between fights and menu visits.
 * After each turn the main loop looks at the game's state: a run without a window leads to a
 * fight, everything else to the menus. A fight ends by pressing a key that leaves the run or opens
 * the bag, and a menu visit ends by pressing keys until the run is back. Time is the driver's
 * frame count at 60 frames a second, so frames run by taps and key presses count as well, while
 * samples are taken only in `Wait`.
 */
#include "tests/bots/ExploringBot.h"

#include <fmt/format.h>

#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/account/Account.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/windows/Window.h"
#include "tests/bots/TutorialBot.h"
#include "tests/bots/UpgradingBot.h"

namespace {

constexpr double betweenPresses = 0.7, betweenNights = 2 * 3600;  // seconds
constexpr int pressesInHall = 30;

}  // namespace

void ExploringBot::Wait(double seconds) {
  // One frame is a sixtieth of a second, so `Wait(0.5)` runs 30 frames and `Wait(1.0 / 60)` runs
  // one.
  for (int i = 0; i < seconds * 60 && !game.HasQuit(); ++i) {
    game.Frame();
    if (Seconds() < nextSample) continue;
    // Counts on from the planned time rather than from now, so a late sample doesn't shift the
    // ones after it. The first is due at 0 and comes with the first frame.
    nextSample += Seconds() < 3600 ? 60 : 300;
    onSample();
  }
  // The frame count survives the restart, so `Seconds()` goes on from where it was.
  if (game.HasQuit()) game.Restart();
}

void ExploringBot::Play(double hours) {
  nextNight = betweenNights;
  while (Seconds() < hours * 3600) {
    if (IsFighting())
      Fight();
    else
      ExploreMenus();
    // Checked between turns, so a night doesn't cut a fight short; it comes late by up to one
    // turn.
    if (Seconds() > nextNight) SkipNight();
  }
  while (!app::App::HasGame()) Wait(1);
}

bool ExploringBot::IsFighting() const {
  return game.State() == "GameState" && !game.TopWindow();
}

void ExploringBot::Fight() {
  constexpr int framesBetweenChecks = 30;
  // Compared once per 30 frames, so a fight can run slightly over its time.
  const double end = Seconds() + fightSeconds;
  while (game.State() == "GameState" && Seconds() < end) {
    for (int i = 0; i < framesBetweenChecks; ++i) {
      fighter.Update();
      Wait(1.0 / 60);
    }
    if (const engine::Object* target = TutorialBot::Target()) game.Tap(*target);
  }
  Wait(5);
  if (game.State() == "GameState") LeaveRun();
}

// Goes to the hall, or to the bag while the hall is still locked. Both are unavailable during a boss fight.
void ExploringBot::LeaveRun() {
  // Without a key press the run stays on screen, and `Play` begins another fight.
  if (!app::Session<creatures::HeroBody>().IsInOrdinaryRoom()) return;
  const bool isHallUnlocked = app::App::Service<app::Gates>().IsOpen(app::Feature::Hall);
  game.Press(isHallUnlocked ? engine::Key::Escape : engine::Key::I);
}

void ExploringBot::ExploreMenus() {
  bool hasShopped = false;
  Wait(1);  // a window can't be pressed while it opens
  // Stops early once a press leads back into the run. A bag opened during a run keeps the state
  // "GameState", so `ReturnToRun` is skipped below.
  for (int press = 0; press < pressesInHall && !IsFighting(); ++press) {
    CheckForNewWindow();
    if (!hasShopped && CanUpgradeHero()) {
      UpgradeHero();
      hasShopped = true;
    }
    PressSomething();
    Wait(betweenPresses);
  }
  if (game.State() != "GameState" && app::App::HasGame()) ReturnToRun();
}

bool ExploringBot::CanUpgradeHero() const {
  const engine::Object* equipment = engine::FindShown("Footer/Equipment");
  if (!equipment) return false;
  // The tutorial may darken the screen a moment before its target can be pressed.
  const bool isTutorialActive =
      TutorialBot::Target() || app::App::Service<app::Gates>().Applies(app::LessonRule::ScreenIsDark);
  return !isTutorialActive && engine::Interface::Current().CanPress(*equipment);
}

void ExploringBot::PressSomething() {
  if (game.State() == "CharacterSelectionState") return game.Press(engine::Key::Enter);  // keeps the current hero
  const engine::Object* target = TutorialBot::Target();
  const engine::Object* next = target ? target : LeastPressed();
  if (!next) return;
  // Counted before the tap, because the frames run by the tap may change what is on screen.
  ++pressed[next->Path()];
  game.Tap(*next);
}

void ExploringBot::UpgradeHero() {
  try {
    UpgradingBot(game).UpgradeHero();
  } catch (const std::exception& error) {
    if (CanUpgradeHero()) onFault(error.what());  // otherwise the tutorial has taken over
  }
}

// Goes back to the hall and from there into the run. Some windows on the way have to be confirmed.
void ExploringBot::ReturnToRun() {
  for (int tries = 0; tries < 60 && game.State() != "GameState"; ++tries) {
    // Outside the hall the keys go Escape, Escape, Enter and repeat; in the hall it is Enter each
    // time.
    game.Press(game.State() == "MenuState" || tries % 3 == 2 ? engine::Key::Enter : engine::Key::Escape);
    Wait(1);
  }
}

const engine::Object* ExploringBot::LeastPressed() {
  const engine::Object* next = nullptr;
  double least = 0;
  for (const engine::Object* button : game.Buttons()) {
    // The random start value stays below one press: an unused button at 0.4 goes before one
    // pressed once at 1.1, and unused buttons come in random order.
    const double times = pressed.try_emplace(button->Path(), random.NextDouble()).first->second;
    if (next && times >= least) continue;
    next = button;
    least = times;
  }
  return next;
}

void ExploringBot::CheckForNewWindow() {
  const ui::Window* top = game.TopWindow();
  const std::string name = top ? top->Owner().Name() : game.State();
  // `insert` reports whether the name is new, so each window, or state without a window, is
  // announced once.
  if (name.empty() || !windows.insert(name).second) return;
  if (name == "HeroNameWindow") game.Type("Ada");
  Wait(0.5);  // until it is fully open
  onNewWindow(name);
}

void ExploringBot::SkipNight() {
  nextNight += betweenNights;
  // Sleep moves the date but adds no frames, so it doesn't count towards the hours of play.
  game.SetDate(app::App::SavedGame().Context().clock.Time() + std::chrono::hours(9));
  game.Restart();
}

std::string ExploringBot::Report() const {
  std::string names;
  for (const std::string& window : windows) names += window + " ";
  // Dungeons are counted from zero in the game and from one in the report.
  const model::Hero& hero = app::App::SavedGame().Hero();
  return fmt::format("{:.1f} h, level {}, dungeon {}, {} gold, {} crystals, {} buttons, windows: {}", Seconds() / 3600,
                     hero.Level(), hero.AvailableDungeon() + 1, hero.Gold(), app::App::SavedGame().Account().Crystals(),
                     pressed.size(), names);
}
