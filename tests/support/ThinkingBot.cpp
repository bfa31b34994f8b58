/*
 * Chooses which active skill a player who thinks would press next. ChooseSkill looks at the living
 * enemies in sight at most five times a second, updates what is known about heavy blows, rates
 * each slot that can be pressed and returns the best, or nothing. Worth puts answers to a blow
 * first, then healing and strengthening, and leaves the rest to WorthOfDamage. The times of
 * contact and of the blow survive between looks, and WatchForBlows must refresh them before any
 * rating, because SecondsToBlow reads them.
 */
#include "tests/support/ThinkingBot.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <numeric>

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/PlayerModel.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/ui/screens/ingame/ActiveSkillsPanel.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/results/RunScreens.h"

using creatures::BaseMonster;

namespace {

constexpr float closeBy = 4, sight = 11;  // units

creatures::Player& Hero() {
  return app::Session<creatures::Player>();
}

float DistanceTo(BaseMonster& monster) {
  return engine::Distance(monster.LocalPosition(), Hero().LocalPosition());
}

// Players recognise the heavy blow of a boss by its large danger mark.
bool IsHeavyBlow(const combat::Attack& attack) {
  return attack.IsSkill() && attack.Parts.at(1).Payloads.at(0).BaseDamage > 1;
}

const combat::Payload& PayloadOf(const combat::Skill& skill) {
  // Needs a skill with at least one part that has payloads. The result refers into the skill.
  const auto part = std::ranges::find_if(skill.Parts, &combat::AttackPart::HasPayloads);
  return part->Payloads.front();
}

float MovementOf(const combat::Skill& skill) {
  float movement = 0;
  for (const combat::AttackPart& part : skill.Parts) movement += part.Movement;
  return movement;
}

enum class Purpose {
  Damage,
  Heal,
  Strengthen,  // the hero's attacks
  Protect,
  Avoid  // a blow, by stopping the enemy or leaping away
};

// The first side effect that decides wins, so the order of the effects matters. Without one, a
// skill that moves the hero avoids, and any other does damage.
Purpose PurposeOf(const combat::Skill& skill) {
  for (const auto& effect : PayloadOf(skill).SideEffects) {
    if (dynamic_cast<const combat::StunEffect*>(effect.get()) ||
        dynamic_cast<const combat::KnockbackEffect*>(effect.get()))
      return Purpose::Avoid;
    const auto* change = dynamic_cast<const combat::ParameterEffect*>(effect.get());
    // Changes to somebody else's parameters say nothing about the purpose, so the search goes on.
    if (!change || !change->IsSelf) continue;
    using enum config::ParameterEnum;
    if (change->Type == LifeRegeneration || change->Type == LifeLeach) return Purpose::Heal;
    const bool helpsAttacks =
        change->Type == DamagePerSecond || change->Type == AttackSpeed || change->Type == CriticalStrikeChance;
    return helpsAttacks ? Purpose::Strengthen : Purpose::Protect;
  }
  return MovementOf(skill) > 0 ? Purpose::Avoid : Purpose::Damage;
}

bool IsAnswerToBlow(const combat::Skill& skill) {
  return PurposeOf(skill) == Purpose::Avoid || PurposeOf(skill) == Purpose::Protect;
}

// The damage to a single enemy who is hit by every tick.
float DamageOf(const combat::Skill& skill) {
  const combat::Payload& payload = PayloadOf(skill);
  const float damage = Hero().PlayerParameters()->GetSkillDamage(payload.BaseDamage);
  // One hit only: there are no ticks, or each enemy is hit just once.
  if (payload.Tick <= 0 || payload.IsUniqueTargeting) return damage;
  const bool isChannel = payload.DurationType == combat::Payload::DurationTypes::Channeling;
  // The first tick comes at once: with a duration of 2 and a tick every 0.5 seconds, it hits 1 + 4
  // = 5 times.
  return damage * (1 + std::floor((isChannel ? skill.Parts.front().Duration : payload.Duration) / payload.Tick));
}

size_t MostTargets(const combat::Payload& payload) {
  // A chain of length 3 with 2 targets each reaches 1 + 3 * 2 = 7 enemies.
  if (payload.IsSpreading)
    return 1 + static_cast<size_t>(payload.SpreadingChainLength * payload.SpreadingTargetsNumber);
  return payload.Area->Reach() > 0 ? std::numeric_limits<size_t>::max() : 1;
}

}  // namespace

std::optional<int> ThinkingBot::ChooseSkill() {
  constexpr double lookInterval = 0.2;  // seconds
  // Without a room, the next look isn't postponed, so the bot reacts as soon as there is one.
  if (engine::Time::Now() < nextLook || !Hero().CurrentRoom()) return {};
  nextLook = engine::Time::Now() + lookInterval;

  Monsters enemies = creatures::MonstersIn(*Hero().CurrentRoom()).All();
  std::erase_if(enemies, [](BaseMonster* monster) { return !monster->IsAlive() || DistanceTo(*monster) > sight; });
  // Comes before the return for a busy hero, so that a blow is timed even while a skill is being
  // used.
  WatchForBlows(enemies);
  const bool isInContact = std::ranges::any_of(enemies, [](auto* monster) { return DistanceTo(*monster) < closeBy; });
  // Moves along while nobody is close, and so ends up at the last look before contact.
  if (!isInContact) firstContact = engine::Time::Now();

  const combat::Attack* prepared = Hero().Attacker().PreparedAttack().get();
  const bool isBusy = prepared && prepared->IsSkill();
  // WorthOfDamage needs at least one enemy to aim at.
  if (enemies.empty() || isBusy) return {};
  const auto& skills = app::Session<ui::RunScreens>().Hud().View<ui::ActiveSkillsPanel>();
  // Must be complete before the first rating, because Worth reads it to decide whether an answer
  // can be spared.
  answersReady = 0;
  for (int slot = 0; slot < ui::ActiveSkillsPanel::slots; ++slot)
    answersReady += skills.CanPress(slot) && IsAnswerToBlow(*skills.Skill(slot)->Skill);

  std::optional<int> best;
  float highest = 0;
  for (int slot = 0; slot < ui::ActiveSkillsPanel::slots; ++slot) {
    const float worth = skills.CanPress(slot) ? Worth(*skills.Skill(slot)->Skill, enemies) : 0;
    // A worth of 0 is never chosen, and the lower slot wins a tie.
    if (worth <= highest) continue;
    highest = worth;
    best = slot;
  }
  // One answer per blow: from now on SecondsToBlow is infinite until another blow begins.
  if (best && std::isfinite(SecondsToBlow()) && IsAnswerToBlow(*skills.Skill(*best)->Skill)) isAnswered = true;
  return best;
}

void ThinkingBot::WatchForBlows(const Monsters& enemies) {
  const void* current = nullptr;
  for (BaseMonster* monster : enemies) {
    const combat::AttackExecution* execution = monster->Attacker().Execution();
    if (!execution || !IsHeavyBlow(*execution->Attack)) continue;
    current = execution;
    // A known blow keeps its times. Otherwise the reaction time would start again at every look.
    if (execution == blow) continue;
    isAnswered = false;
    blowBegan = engine::Time::Now();
    blowStrikes = blowBegan + execution->Attack->DamageDelay();
  }
  blow = current;
}

// Infinite if there is no blow that the player has noticed and must still answer.
double ThinkingBot::SecondsToBlow() const {
  constexpr double reactionTime = 0.25;  // seconds
  const double now = engine::Time::Now();
  const bool isNoticed = blow && now >= blowBegan + reactionTime;
  // If a blow begins at 10.0 and strikes at 11.2, this is infinite at 10.1 and 0.8 at 10.4.
  return isNoticed && !isAnswered && now < blowStrikes ? blowStrikes - now : std::numeric_limits<double>::infinity();
}

// Compares skills that could be used now; 0 means to wait.
float ThinkingBot::Worth(const combat::Skill& skill, const Monsters& enemies) const {
  constexpr float urgent = 1000, useful = 100;  // more than any damage
  const combat::Creature& stats = Hero().Parameters();
  const float life = stats.CurrentLife() / stats.MaximumLife();
  const bool isBossHere = std::ranges::any_of(enemies, &BaseMonster::IsBoss);
  const auto close = std::ranges::count_if(enemies, [](auto* monster) { return DistanceTo(*monster) < closeBy; });

  switch (PurposeOf(skill)) {
    case Purpose::Heal:
      return life < 0.6f ? useful : 0;
    case Purpose::Strengthen:
      return isBossHere || close >= 3 ? useful : 0;
    case Purpose::Protect:
      // Against a boss, protection is kept for the last second before a noticed blow.
      if (isBossHere) return SecondsToBlow() < 1 ? urgent : 0;
      return life < 0.75f && close >= 3 ? useful : 0;
    case Purpose::Avoid:
      // Without a boss, or with a second answer in reserve and no blow coming, it may be used for
      // its damage. The last answer is held back.
      if (!isBossHere || (answersReady > 1 && !std::isfinite(SecondsToBlow()))) break;
      // The skill must take effect before the blow strikes: with a delay of 0.5 it is urgent at
      // 0.8 seconds, but useless at 0.4.
      return std::isfinite(SecondsToBlow()) && SecondsToBlow() > skill.DamageDelay() ? urgent : 0;
    case Purpose::Damage:
      break;
  }
  return WorthOfDamage(skill, enemies);
}

// How many seconds the hero would have to attack instead.
float ThinkingBot::WorthOfDamage(const combat::Skill& skill, const Monsters& enemies) const {
  const combat::Payload& payload = PayloadOf(skill);
  const engine::Vector2 hero = Hero().LocalPosition();
  const float damage = DamageOf(skill), radius = payload.IsSpreading ? payload.SpreadingRange : payload.Area->Reach();

  // What all enemies together would lose for whom this is true.
  const auto sum = [&](const std::function<bool(BaseMonster&)>& isHit) {
    std::vector<float> losses;
    for (BaseMonster* monster : enemies)
      if (isHit(*monster)) losses.push_back(std::min(damage, monster->Parameters().CurrentLife()));
    std::ranges::sort(losses, std::greater());
    // Keeps the largest losses. With a damage of 50, two targets and lives of 80, 30 and 10, the
    // sum is 50 + 30 = 80.
    losses.resize(std::min(losses.size(), MostTargets(payload)));
    return std::accumulate(losses.begin(), losses.end(), 0.0f);
  };

  // A dash or leap ends at the farthest enemy in reach. Everything else is aimed at the closest one.
  Monsters byDistance = enemies;
  std::ranges::sort(byDistance, {}, [](BaseMonster* monster) { return DistanceTo(*monster); });
  BaseMonster* target = byDistance.front();
  const float movement = MovementOf(skill);
  // The enemies are sorted by distance, so the last match is the farthest. Without movement, the
  // closest one remains.
  for (BaseMonster* monster : byDistance)
    if (DistanceTo(*monster) <= movement) target = monster;
  const engine::Vector2 aim = target->LocalPosition();

  // These strike in a circle around the target. Otherwise the area starts at the hero and points
  // towards the target.
  const bool hitsAroundTarget = movement > 0 || payload.Range > 0;
  const float now = sum([&](BaseMonster& monster) {
    const combat::Body body{monster.LocalPosition(), monster.Radius()};
    if (hitsAroundTarget) return engine::Distance(body.position, aim) <= radius + body.radius;
    return payload.Area->Touches(body, hero, engine::Normalized(aim - hero));
  });
  const float possible = sum([](BaseMonster&) { return true; });

  constexpr double patience = 1.5;  // seconds
  constexpr float leastUse = 2;
  // If 40 of a possible 100 would be lost, it waits for more enemies to gather, but only until the
  // patience has run out.
  const bool mayGetBetter = now < possible / 2 && engine::Time::Now() < firstContact + patience;
  const float seconds = now / Hero().PlayerParameters()->GetDamagePerSecond();
  // At 20 damage per second, a loss of 30 is worth 1.5 seconds, which is too little to spend a
  // skill on.
  return mayGetBetter || seconds < leastUse ? 0 : seconds;
}
