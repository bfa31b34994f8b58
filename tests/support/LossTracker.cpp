/*
 * Compares snapshots of what the player has and describes every amount that went down. One
 * snapshot covers lasting possessions and is renewed on each call during a session. The other
 * covers the current run: it is renewed while the run is on screen, frozen while another screen
 * covers it, and compared once the player returns. Both are maps from a kind to an amount, so one
 * comparison serves both.
 */
#include "tests/support/LossTracker.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/arena/Arena.h"
#include "game/combat/Creature.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/wheel/Wheel.h"
#include "tests/support/Possessions.h"

using app::App;

static bool HasSession() {
  return app::FindInSession<arena::Arena>() && app::FindInSession<wheel::Wheel>();
}

// During an arena fight the server's token counts may be out of date, so the last known ones are kept.
LossTracker::Amounts LossTracker::Owned() const {
  Amounts amounts;
  for (const auto& [kind, amount] : PossessionsOf(App::Data().Player())) amounts[kind] = static_cast<float>(amount);
  amounts["free spins of the wheel"] = static_cast<float>(app::Session<wheel::Wheel>().FreeSpins());
  const bool isInArena =
      App::Game().IsInLocation && App::Game().Location()->LevelLayout == config::LevelLayout::ArenaRoom;
  for (const auto& [kind, token] : engine::Members<arena::Token>()) {
    const std::string name = fmt::format("{} in the arena", kind);
    const auto previous = owned.find(name);
    // Without an earlier count there is nothing to keep, so even a fight starts with the current
    // one.
    amounts[name] = isInArena && previous != owned.end()
                        ? previous->second
                        : static_cast<float>(app::Session<arena::Arena>().Tokens(token));
  }
  return amounts;
}

// Cooldowns are negative seconds, so that a longer one counts as a loss.
LossTracker::Amounts LossTracker::StateInRun(creatures::Player& hero) {
  Amounts state{{"life", hero.Parameters().CurrentLife()},
                {"scrolls", static_cast<float>(App::Data().Hero().CurrentScrolls)},
                {"potion", -std::max(0.0f, hero.Potion().TimeLeft())}};
  for (const creatures::ActiveSkillState& skill : hero.Attacker().SkillStates) {
    // A skill in use hasn't started its cooldown yet, so the full cooldown to come is counted.
    // Otherwise its later start would look like a loss.
    const bool isUsed = skill.IsPrepared() || skill.IsBlocked;
    state[skill.Skill->Id] = -std::max(0.0f, isUsed ? skill.ResultCooldown() : skill.TimeLeftToReload());
  }
  return state;
}

std::vector<std::string> LossTracker::Decreases(const Amounts& before, const Amounts& now) {
  std::vector<std::string> losses;
  for (const auto& [kind, amount] : before) {
    const auto remaining = now.find(kind);
    // A kind that has vanished counts as zero, and a new kind is ignored. A potion going from -2
    // to -5 gives a loss of 3 seconds.
    const float lost = amount - (remaining == now.end() ? 0 : remaining->second);
    if (lost > 0) losses.push_back(fmt::format("{:.1f} {}", lost, kind));
  }
  return losses;
}

std::vector<std::string> LossTracker::FindLosses() {
  if (!HasSession()) return {};
  // Owned runs before the exchange, so it can still read the previous arena tokens. The first
  // snapshot is compared with an empty map and so reports nothing.
  const Amounts before = std::exchange(owned, Owned());
  return Decreases(before, owned);
}

// Null if there is no run, or if it is over.
static creatures::Player* HeroInRun() {
  if (!HasSession()) return nullptr;
  const app::Game& game = App::Game();
  auto* hero = app::FindInSession<creatures::Player>();
  return game.IsInLocation && hero && hero->IsAlive() && !game.Fight.IsWon() ? hero : nullptr;
}

// Allows for one hit right after the player's return, and for a lower maximum because of other gear.
static float LowestExpectedHealth(float before, creatures::Player& hero) {
  constexpr float oneHit = 0.1f;  // fraction of the maximum
  const float maximum = hero.Parameters().MaximumLife();
  // With 80 life before and a maximum of 100, 70 is accepted. If other gear lowers the maximum to
  // 60, the limit is 54.
  return std::min(before, maximum) - oneHit * maximum;
}

std::vector<std::string> LossTracker::FindLossesInRun(bool hasAgreed) {
  creatures::Player* hero = HeroInRun();
  // Must be read before heroInRun and isAway are overwritten below, since both describe the
  // previous call.
  const bool isSameRun = hero && heroInRun.Get() == hero;
  const bool wasAway = isAway;
  if (hero) heroInRun = hero;
  isAway = hero && App::FSM().CurrentState() != app::State::Game;

  const bool hasRunEnded = wasAway && !isSameRun;
  const bool hasStartedFight = HasSession() && App::Game().CustomLocation;  // in the arena, tower, maze or portals
  const Amounts nothing;
  // Reported once, because isAway is already false for the next call if no run is left.
  if (hasRunEnded && !hasAgreed && !hasStartedFight) return Decreases({{"scrolls", runState["scrolls"]}}, nothing);
  // While the player is away, runState keeps the values from before they left.
  if (!hero || isAway) return {};

  Amounts before = std::exchange(runState, StateInRun(*hero));
  const bool hasReturned = wasAway && isSameRun;
  if (!hasReturned) return {};
  before["life"] = LowestExpectedHealth(before["life"], *hero);
  return Decreases(before, runState);
}
