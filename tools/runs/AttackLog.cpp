/*
 * Update visits the hero and the monsters of the current room, notes their life and spots new
 * attacks. Counters added to those attacks then report strikes and hits while the next frames run,
 * and CountHit turns the drop from the noted life into damage for the attack that struck last.
 * Table prints the sums.
 */
#include "tools/runs/AttackLog.h"

#include <fmt/format.h>

#include <functional>

#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace runs {

namespace {

// A side effect that only counts.
struct Counter : combat::SkillEffect {
  explicit Counter(std::function<void(combat::ICombatant&)> count) : count(std::move(count)) {}
  void Apply(combat::ICombatant& creature, engine::Vector2) const override { count(creature); }
  const std::function<void(combat::ICombatant&)> count;
};

}  // namespace

void AttackLog::Update() {
  // Otherwise a creature that burns to death in a later frame would be credited to an old strike.
  striking = nullptr;
  auto& hero = app::Session<creatures::HeroBody>();
  Watch(hero);
  for (creatures::BaseMonster* monster : creatures::MonstersIn(*hero.CurrentRoom()).All()) Watch(*monster);
}

void AttackLog::Watch(creatures::BaseCreature& creature) {
  Track& track = tracks[&creature];
  track.life = creature.Stats().CurrentLife();
  if (!track.death.Connected()) {
    // The side effects reach only survivors, so a killing blow has to be counted here.
    track.death = creature.onAvailabilityChanged.Connect([this, &creature] {
      if (!creature.IsAlive()) CountHit(creature);
    });
  }

  const auto execution = creature.Attacker().Execution();
  if (execution && execution != track.execution) {
    // AddCounters keeps a pointer to this tally, which stays valid because a std::map doesn't move
    // its elements.
    Tally& tally = tallies[{creature.Id(), execution->attack->id}];
    ++tally.began;
    // A second pair of counters on the same attack would count each strike twice.
    if (countedAttacks.insert(execution->attack).second) AddCounters(*execution->attack, tally);
  }
  track.execution = execution;
}

// When a payload strikes, the game applies its side effects: first to the attacker, then to each target that survives.
// The attack is const because the game never changes it.
void AttackLog::AddCounters(const combat::Attack& attack, Tally& tally) {
  const auto onStrike = std::make_shared<Counter>([this, &tally](auto&) {
    ++tally.struck;
    striking = &tally;
  });
  // Being applied to the attacker first, this sets `striking` before onHit needs it.
  onStrike->isSelf = true;
  const auto onHit = std::make_shared<Counter>(
      [this](combat::ICombatant& target) { CountHit(dynamic_cast<creatures::BaseCreature&>(target)); });
  for (combat::AttackPart& part : const_cast<combat::Attack&>(attack).parts) {
    for (combat::Payload& payload : part.payloads)
      payload.sideEffects.insert(payload.sideEffects.end(), {onStrike, onHit});
  }
}

void AttackLog::CountHit(const creatures::BaseCreature& target) {
  float& life = tracks[&target].life;
  const float lost = life - target.Stats().CurrentLife();
  const bool hasDodged = lost <= 0;
  if (hasDodged || !striking) return;  // without a strike, it died of a burn
  ++striking->hits;
  striking->damage += lost;
  // Several hits can fall into one frame: from 100 to 70 counts 30, then from 70 to 55 counts 15.
  life -= lost;
}

std::string AttackLog::Table() const {
  std::string table = fmt::format("\n  {:<20} {:<30} began struck hits   damage", "attacker", "attack");
  for (const auto& [ids, tally] : tallies) {
    table += fmt::format("\n  {:<20} {:<30} {:>5} {:>6} {:>4} {:>8.0f}", ids.first, ids.second, tally.began,
                         tally.struck, tally.hits, tally.damage);
  }
  return table;
}

}  // namespace runs
