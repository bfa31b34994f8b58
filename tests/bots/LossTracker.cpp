/*
 * Compares snapshots of named amounts and reports what has shrunk. FindLosses sets the account,
 * wheel and arena against the snapshot from its previous call. Losses in a run arrive by event
 * instead: a listener stores the hero's state when the HUD closes, compares it when the HUD
 * reopens, and leaves the result for the next FindLossesInRun.
 */
#include "tests/bots/LossTracker.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/windows/GuiManager.h"
#include "game/wheel/Wheel.h"
#include "tests/bots/Possessions.h"

using app::App;

static bool HasSession() {
  return app::FindInSession<arena::Arena>() && app::FindInSession<wheel::Wheel>();
}

LossTracker::Amounts LossTracker::Owned() const {
  Amounts amounts;
  for (const auto& [kind, amount] : PossessionsOf(App::SavedGame().Account()))
    amounts[kind] = static_cast<float>(amount);
  amounts["free spins of the wheel"] = static_cast<float>(app::Session<wheel::Wheel>().FreeSpins());
  for (const auto& [kind, token] : engine::Members<arena::Token>())
    amounts[fmt::format("{} in the arena", kind)] =
        static_cast<float>(app::Session<arena::Arena>().tokens.Count(token));
  return amounts;
}

// Cooldowns are negative seconds, so that a longer one counts as a loss.
LossTracker::Amounts LossTracker::StateInRun(creatures::HeroBody& hero) {
  // With 12 seconds left the potion is stored as -12; if 30 are left later, -12 - -30 gives a loss
  // of 18.
  Amounts state{{"scrolls", static_cast<float>(App::SavedGame().Hero().Scrolls())},
                {"potion", -std::max(0.0f, hero.Potion().TimeLeft())}};
  for (const creatures::ActiveSkillState& skill : hero.Attacker().skillStates) {
    const bool isUsed = skill.IsPrepared() || skill.isBlocked;
    state[skill.skill->id] = -std::max(0.0f, isUsed ? skill.ResultCooldown() : skill.TimeLeftToReload());
  }
  return state;
}

std::vector<std::string> LossTracker::Decreases(const Amounts& before, const Amounts& now) {
  constexpr float rounding = 0.01f;
  std::vector<std::string> losses;
  for (const auto& [kind, amount] : before) {
    const auto remaining = now.find(kind);
    // A kind missing from the new snapshot counts as 0, because PossessionsOf drops empty entries.
    // Kinds that exist only in the new one are gains and aren't visited.
    const float lost = amount - (remaining == now.end() ? 0 : remaining->second);
    if (lost > rounding) losses.push_back(fmt::format("{:.1f} {}", lost, kind));
  }
  return losses;
}

std::vector<std::string> LossTracker::FindLosses() {
  if (!HasSession()) return {};
  // On the first call the old snapshot is empty, so nothing is reported.
  const Amounts before = std::exchange(owned, Owned());
  return Decreases(before, owned);
}

// Null if there is no run, or if it is over.
static creatures::HeroBody* HeroInRun() {
  if (!HasSession()) return nullptr;
  const app::Game& game = App::Game();
  auto* hero = app::FindInSession<creatures::HeroBody>();
  return game.isInLocation && hero && hero->IsAlive() && !game.fight.IsWon() ? hero : nullptr;
}

// The HUD is hidden exactly when the player leaves the run, and shown when they return.
void LossTracker::ListenToHud() {
  // A connection that still holds is kept, so repeated calls don't add listeners.
  if (hudListener.Connected() || !HasSession()) return;
  hudListener = app::Session<ui::GuiManager>().onWindow.Connect([this](std::string_view window, bool opens) {
    creatures::HeroBody* hero = HeroInRun();
    if (window != "Ingame" || !hero) return;
    // A different hero means a new run, so the stored state would belong to the run before it.
    if (!opens)
      stateWhenLeft = StateInRun(*hero);
    else if (heroInRun.Get() == hero)
      lossesOnReturn = Decreases(stateWhenLeft, StateInRun(*hero));
  });
}

std::vector<std::string> LossTracker::FindLossesInRun() {
  ListenToHud();
  // Without a hero, the last one stays remembered for the comparison on return.
  if (creatures::HeroBody* hero = HeroInRun()) heroInRun = hero;
  return std::exchange(lossesOnReturn, {});
}
