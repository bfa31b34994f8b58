/*
 * Picks a skill slot for the hero by giving each usable skill a worth and taking the highest.
 * ChooseSkill gathers the living enemies in sight, updates the watched blow and the time of first
 * contact, counts the skills that could answer a blow, and only then calls Worth, which reads all
 * of these. Damage is measured in seconds of ordinary attacking, while fixed values put heals,
 * buffs and answers to a blow above it.
 */
#include "tests/bots/ThinkingBot.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <limits>
#include <numeric>

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/creatures/hero/HeavyBlows.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/ui/screens/hud/ActiveSkillsPanel.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/results/RunScreens.h"

using creatures::BaseMonster;

namespace {

using Monsters = std::vector<BaseMonster*>;

constexpr float closeBy = 4, sight = 11;      // units
constexpr float urgent = 1000, useful = 100;  // worth more than any damage

creatures::HeroBody& Hero() {
  return app::Session<creatures::HeroBody>();
}

float DistanceTo(BaseMonster& monster) {
  return engine::Distance(monster.LocalPosition(), Hero().LocalPosition());
}

// Needs a skill with at least one part that has payloads. Only the first payload of the first such
// part is judged, here and in the functions that build on this.
const combat::Payload& PayloadOf(const combat::Skill& skill) {
  const auto part = std::ranges::find_if(skill.parts, &combat::AttackPart::HasPayloads);
  return part->payloads.front();
}

float MovementOf(const combat::Skill& skill) {
  float movement = 0;
  for (const combat::AttackPart& part : skill.parts) movement += part.movement;
  return movement;
}

enum class Purpose {
  Damage,
  Heal,
  Strengthen,  // the hero's attacks
  Protect,
  Avoid  // a blow, by stopping the enemy or leaping away
};

// The first effect that decides wins, so the order of sideEffects matters: a stun listed after a
// change to the hero's own parameters is not noticed. Changes to others are skipped.
Purpose PurposeOf(const combat::Skill& skill) {
  for (const auto& effect : PayloadOf(skill).sideEffects) {
    if (dynamic_cast<const combat::StunEffect*>(effect.get()) ||
        dynamic_cast<const combat::KnockbackEffect*>(effect.get()))
      return Purpose::Avoid;
    const auto* change = dynamic_cast<const combat::ParameterEffect*>(effect.get());
    if (!change || !change->isSelf) continue;
    using enum config::ParameterEnum;
    if (change->type == LifeRegeneration || change->type == LifeLeach) return Purpose::Heal;
    const bool helpsAttacks =
        change->type == DamagePerSecond || change->type == AttackSpeed || change->type == CriticalStrikeChance;
    return helpsAttacks ? Purpose::Strengthen : Purpose::Protect;
  }
  return MovementOf(skill) > 0 ? Purpose::Avoid : Purpose::Damage;
}

bool IsAnswerToBlow(const combat::Skill& skill) {
  return PurposeOf(skill) == Purpose::Avoid || PurposeOf(skill) == Purpose::Protect;
}

bool HasHeavyBlowReady(BaseMonster* monster) {
  return std::ranges::any_of(monster->Attacker().skillStates, [](const creatures::ActiveSkillState& state) {
    return state.skill->isHeavyBlow && (state.IsAvailable() || state.IsPrepared());
  });
}

// The damage to a single enemy who is hit by every tick.
float DamageOf(const combat::Skill& skill) {
  const combat::Payload& payload = PayloadOf(skill);
  const float damage = app::Session<combat::HeroStats>().GetSkillDamage(payload.baseDamage);
  // This also keeps a tick of 0 out of the division below.
  if (payload.tick <= 0 || payload.isUniqueTargeting) return damage;
  const bool isChannel = payload.durationType == combat::Payload::DurationTypes::Channeling;
  // The first hit comes at once, hence the 1: a duration of 2 with a tick of 0.5 makes 5 hits.
  return damage * (1 + std::floor((isChannel ? skill.parts.front().duration : payload.duration) / payload.tick));
}

// A dash or leap ends at the farthest enemy in reach. Everything else is aimed at the closest one.
BaseMonster& FindTarget(const combat::Skill& skill, Monsters enemies) {
  // The list is a copy, so sorting leaves the caller's order alone. It must not be empty.
  std::ranges::sort(enemies, {}, [](BaseMonster* monster) { return DistanceTo(*monster); });
  const float movement = MovementOf(skill);
  // As the list is sorted, the last enemy in reach is the farthest: with distances 2, 5 and 9 and
  // a movement of 6, the one at 5 is chosen. If none is in reach, the closest stays.
  BaseMonster* target = enemies.front();
  for (BaseMonster* monster : enemies)
    if (DistanceTo(*monster) <= movement) target = monster;
  return *target;
}

Monsters FindHit(const combat::Skill& skill, const Monsters& enemies) {
  const combat::Payload& payload = PayloadOf(skill);
  const engine::Vector2 hero = Hero().LocalPosition(), aim = FindTarget(skill, enemies).LocalPosition();
  const float radius = payload.jumps ? payload.jumps->range : payload.area->Reach();
  // Leaps and ranged skills hit a circle around the target. The others use the area's own shape,
  // starting at the hero and turned towards the target.
  const bool hitsAroundTarget = MovementOf(skill) > 0 || payload.range > 0;
  Monsters hit;
  std::ranges::copy_if(enemies, std::back_inserter(hit), [&](BaseMonster* monster) {
    const combat::Body body{monster->LocalPosition(), monster->Radius()};
    if (hitsAroundTarget) return engine::Distance(body.position, aim) <= combat::HitDistance(radius, body.radius);
    return payload.area->Touches(body, hero, engine::Normalized(aim - hero));
  });
  return hit;
}

size_t MostTargets(const combat::Payload& payload) {
  // A chain length of 3 with 2 targets each allows 1 + 6 = 7 enemies.
  if (payload.jumps) return 1 + static_cast<size_t>(payload.jumps->chainLength * payload.jumps->targets);
  return payload.area->Reach() > 0 ? std::numeric_limits<size_t>::max() : 1;
}

// How much life these enemies would lose together.
float DamageTo(const Monsters& enemies, const combat::Skill& skill) {
  const float damage = DamageOf(skill);
  std::vector<float> losses;
  // Damage beyond an enemy's remaining life doesn't count: 100 damage to enemies with 30 and 250
  // life is worth 130.
  for (BaseMonster* monster : enemies) losses.push_back(std::min(damage, monster->Stats().CurrentLife()));
  // Largest first, so that the cut below keeps the best targets when the skill can't hit
  // everybody.
  std::ranges::sort(losses, std::greater());
  losses.resize(std::min(losses.size(), MostTargets(PayloadOf(skill))));
  return std::accumulate(losses.begin(), losses.end(), 0.0f);
}

}  // namespace

std::optional<int> ThinkingBot::ChooseSkill() {
  constexpr double lookInterval = 0.2;  // seconds
  if (engine::Time::Now() < nextLook || !Hero().CurrentRoom()) return {};
  nextLook = engine::Time::Now() + lookInterval;

  Monsters enemies = creatures::MonstersIn(*Hero().CurrentRoom()).All();
  std::erase_if(enemies, [](BaseMonster* monster) { return !monster->IsAlive() || DistanceTo(*monster) > sight; });
  // Runs before the early return for a busy hero, so a blow that begins during another skill is
  // still timed from when it was first seen.
  WatchForBlows(enemies);
  const bool isInContact = std::ranges::any_of(enemies, [](auto* monster) { return DistanceTo(*monster) < closeBy; });
  // Moves along with the clock while nobody is close, so the patience in WorthOfDamage starts to
  // run out only on contact.
  if (!isInContact) firstContact = engine::Time::Now();

  const combat::Attack* prepared = Hero().Attacker().PreparedAttack().get();
  const bool isBusy = prepared && prepared->IsSkill();
  if (enemies.empty() || isBusy) return {};
  const auto& skills = app::Session<ui::RunScreens>().Hud().View<ui::ActiveSkillsPanel>();
  // Must be complete before Worth is called below, which compares it with 1.
  answersReady = 0;
  for (int slot = 0; slot < ui::ActiveSkillsPanel::slots; ++slot)
    answersReady += skills.CanPress(slot) && IsAnswerToBlow(*skills.Skill(slot)->skill);

  std::optional<int> best;
  float highest = 0;
  for (int slot = 0; slot < ui::ActiveSkillsPanel::slots; ++slot) {
    const float worth = skills.CanPress(slot) ? Worth(*skills.Skill(slot)->skill, enemies) : 0;
    // As highest starts at 0, a worth of 0 is never chosen. On a tie the lower slot wins.
    if (worth <= highest) continue;
    highest = worth;
    best = slot;
  }
  // Set on choosing the skill, so that the next look doesn't spend a second one on the same blow.
  if (highest >= urgent && blow) blow->isAnswered = true;
  return best;
}

void ThinkingBot::WatchForBlows(const Monsters& enemies) {
  std::shared_ptr<const combat::AttackExecution> attack;
  // One blow is watched at a time; if several enemies strike, the last in the list counts.
  for (BaseMonster* monster : enemies) {
    const auto execution = monster->Attacker().Execution();
    if (execution && execution->attack->isHeavyBlow) attack = execution;  // it has a danger mark
  }
  if (!attack) return blow.reset();
  // The same execution keeps its start time and its answer. Holding the shared pointer also
  // ensures that a later attack can't reuse the address and pass for this one.
  const bool isKnown = blow && blow->attack == attack;
  if (isKnown) return;
  blow = {.attack = attack, .began = engine::Time::Now()};
}

// Whether the player has noticed a blow that they haven't answered yet.
bool ThinkingBot::MustAnswerBlow() const {
  constexpr double reactionTime = 0.25;  // seconds
  // With looks 0.2 seconds apart, the one 0.2 after the blow was noticed is too early, and the one
  // at 0.4 is the first to answer.
  return blow && !blow->isAnswered && engine::Time::Now() > blow->began + reactionTime;
}

// Compares skills that could be used now; 0 means to wait.
float ThinkingBot::Worth(const combat::Skill& skill, const Monsters& enemies) const {
  const combat::CreatureStats& stats = Hero().Stats();
  const float life = stats.CurrentLife() / stats.MaximumLife();
  const bool isBossHere = std::ranges::any_of(enemies, &BaseMonster::isBoss);
  const bool isBlowExpected = isBossHere || std::ranges::any_of(enemies, HasHeavyBlowReady);
  const auto close = std::ranges::count_if(enemies, [](auto* monster) { return DistanceTo(*monster) < closeBy; });

  // Checked ahead of the switch, so an answer to a blow ignores the limits on life and enemies
  // there.
  const Purpose purpose = PurposeOf(skill);
  // An attack is enough against a caster, and saves the stun for others.
  if (MustAnswerBlow() && creatures::SavesFromHeavyBlow(Hero(), skill))
    return purpose == Purpose::Damage ? urgent + 1 : urgent;
  switch (purpose) {
    case Purpose::Heal:
      // At 70% life the hero heals among ordinary monsters, but holds the heal back in a boss
      // fight until life is below 60%.
      return life < (isBossHere ? 0.6f : 0.8f) ? useful : 0;
    case Purpose::Strengthen:
      return isBossHere || close >= 3 ? useful : 0;
    case Purpose::Protect:
      // Held back whenever a blow is expected, even if other answers are ready.
      return !isBlowExpected && life < 0.75f && close >= 3 ? useful : 0;
    case Purpose::Avoid: {
      // The last ready answer is saved. With two ready, one may be used for its damage.
      const bool isNeededLater = isBlowExpected && answersReady == 1;
      return isNeededLater ? 0 : WorthOfDamage(skill, enemies);
    }
    case Purpose::Damage:
      return WorthOfDamage(skill, enemies);
  }
  return 0;
}

// How many seconds the hero would have to attack instead; 0 if it is better to wait.
float ThinkingBot::WorthOfDamage(const combat::Skill& skill, const Monsters& enemies) const {
  constexpr double patience = 1.5;  // seconds
  constexpr float leastWorth = 2;   // of a skill that isn't wasted
  const Monsters hit = FindHit(skill, enemies);
  // The second value assumes that all enemies stand within the skill's reach, but still respects
  // its limit of targets, so a skill for one enemy gains little by waiting.
  const float now = DamageTo(hit, skill), possible = DamageTo(enemies, skill);
  // If 100 damage could hit four healthy enemies, hitting one (100 < 200) waits and hitting two
  // doesn't. After 1.5 seconds of contact the skill no longer waits for more.
  const bool mayGetBetter = now < possible / 2 && engine::Time::Now() < firstContact + patience;
  // At 100 damage per second, a hit for 300 is worth 3 and is used; one for 150 is worth 1.5 and
  // is saved.
  const float worth = now / app::Session<combat::HeroStats>().GetDamagePerSecond();
  return mayGetBetter || worth < leastWorth ? 0 : worth;
}
