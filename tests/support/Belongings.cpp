/*
 * Works out what a player has lost between two moments by comparing maps of named amounts. Missing
 * compares the things of the account with those of its previous call, and LostBehind compares the
 * hero's condition before and after he was away from a run. Both keep their last snapshot in the
 * object, so they have to be called regularly, and Less turns two snapshots into readable losses.
 */
#include "tests/support/Belongings.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/arena/Arena.h"
#include "game/combat/Creature.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/ui/screens/ingame/ActiveItemView.h"
#include "game/wheel/Wheel.h"
#include "tests/support/Things.h"

using app::App;

// Both services are needed by Owned. HasGame has to come first, because the other checks go
// through the game.
static bool HasSession() {
  return App::HasGame() && App::Game().Services.Find<arena::Arena>() && App::Game().Services.Find<wheel::Wheel>();
}

// During an arena fight the server's token counts may be out of date, so the last known ones are kept.
Belongings::Amounts Belongings::Owned() const {
  Amounts things;
  for (const auto& [kind, amount] : ThingsOf(App::Data().Player())) things[kind] = static_cast<float>(amount);
  things["free spins of the wheel"] = static_cast<float>(app::Session<wheel::Wheel>().FreeTurns());
  const bool isInArena = App::Game().IsInLocation && App::Game().Location()->Opponent;
  for (const auto& [kind, token] : engine::Members<arena::Token>()) {
    const std::string name = fmt::format("{} in the arena", kind);
    const auto known = owned.find(name);
    things[name] = isInArena && known != owned.end() ? known->second
                                                     : static_cast<float>(app::Session<arena::Arena>().Tokens(token));
  }
  return things;
}

// Cooldowns are negative seconds, so that a longer one counts as a loss.
Belongings::Amounts Belongings::Standing(creatures::Player& hero) {
  // Seconds until the potion is ready, below zero once it is. With a cooldown of 10 and a use 4
  // seconds ago, this is 6 and is stored as -6.
  const double potion = hero.LastTimeActiveItemUsed + ui::ActiveItemView::cooldown - engine::Time::Now();
  Amounts standing{{"life", hero.Parameters().CurrentLife()},
                   {"scrolls", static_cast<float>(App::Data().Hero().CurrentScrolls)},
                   {"potion", -std::max(0.0f, static_cast<float>(potion))}};
  for (const combat::ActiveSkillState& skill : hero.Attacker().SkillStates) {
    // A skill that is prepared or in use already counts with its full cooldown, so the actual
    // start of that cooldown isn't taken for a loss.
    const bool isUsed = skill.IsPrepared() || skill.IsInUse;
    standing[skill.Skill->Id] = -std::max(0.0f, isUsed ? skill.ResultCooldown() : skill.TimeLeftToReload());
  }
  return standing;
}

// Only kinds in `before` are looked at, so gains and new kinds are ignored. A kind that has
// vanished counts as 0. A potion that went from 0 to -12 is reported as a loss of 12.0.
std::vector<std::string> Belongings::Less(const Amounts& before, const Amounts& now) {
  std::vector<std::string> missing;
  for (const auto& [kind, amount] : before) {
    const auto left = now.find(kind);
    const float lost = amount - (left == now.end() ? 0 : left->second);
    if (lost > 0) missing.push_back(fmt::format("{:.1f} {}", lost, kind));
  }
  return missing;
}

std::vector<std::string> Belongings::Missing() {
  if (!HasSession()) return {};
  // Owned runs before `owned` is replaced, so it can still look up the last known tokens. The
  // first call has nothing to compare with and reports nothing.
  const Amounts before = std::exchange(owned, Owned());
  return Less(before, owned);
}

// Null if there is no run, or if it is over.
static creatures::Player* Fighter() {
  if (!HasSession()) return nullptr;
  const app::Game& game = App::Game();
  creatures::Player* hero = game.Player();
  return game.IsInLocation && hero && hero->IsAlive() && !game.Fight.IsWon() ? hero : nullptr;
}

// Allows for one hit right after the player's return, and for a lower maximum because of other gear.
static float LifeThatMayBeLeft(float before, creatures::Player& hero) {
  constexpr float blow = 0.1f;
  const float most = hero.Parameters().MaximumLife();
  // With 95 life before and a maximum of 100, 85 may be left. If the maximum has dropped to 80, it
  // is 72.
  return std::min(before, most) - blow * most;
}

std::vector<std::string> Belongings::LostBehind(bool hasAgreed) {
  creatures::Player* hero = Fighter();
  // Without a hero `fighter` keeps its value, so the same run is recognised when he is back.
  const bool isSameRun = hero && std::exchange(fighter, hero).Get() == hero;
  const bool wasAway = std::exchange(isAway, hero && App::FSM().StateName() != app::states::Game);
  const bool hasGoneOn = hasAgreed || (HasSession() && App::Game().CustomLocation);
  // The run he turned away from has ended or been replaced without his consent, so all scrolls of
  // the last snapshot are lost.
  if (wasAway && !isSameRun && !hasGoneOn) return Less({{"scrolls", standing["scrolls"]}}, {});
  // No new snapshot while he is away: `standing` has to keep what he had before he left.
  if (!hero || isAway) return {};

  Amounts before = std::exchange(standing, Standing(*hero));
  // During an uninterrupted fight losses are normal, so only the snapshot is renewed.
  if (!wasAway || !isSameRun) return {};
  before["life"] = LifeThatMayBeLeft(before["life"], *hero);
  return Less(before, standing);
}
