#include "game/combat/factories/AttackBuilder.h"

#include <algorithm>
#include <stdexcept>

#include "game/combat/factories/SkillClasses.h"

namespace combat {

namespace {

const config::AttackVisuals noResource;

const config::AttackVisuals& ResourceOrEmpty(const config::AttackVisuals* visuals) {
  return visuals ? *visuals : noResource;
}

// Both parts of an attack

struct Times {
  float windUp;  // seconds until the hit
  float rest;    // seconds from the hit to the end
};

std::vector<AttackPart> WindUpAndHit(Times times, Payload payload, const config::AttackVisuals& visuals) {
  AttackPart windUp, hit;
  windUp.duration = times.windUp;
  windUp.casterContinuousVisualEffect = visuals.casterEffects.cast;
  hit.duration = times.rest;
  hit.casterContinuousVisualEffect = visuals.casterEffects.hold;
  hit.targetingType = AttackPart::TargetingTypes::Closest;
  hit.payloads.push_back(std::move(payload));
  return {std::move(windUp), std::move(hit)};
}

// `Row` is that of a basic attack, or of the stats of a skill. Heroes and monsters have different tables, but the
// columns for the area and the range are the same.
template <class Row>
std::shared_ptr<const Area> AreaOf(const Row& row) {
  switch (row.AreaType) {
    case config::AreaTypeEnum::Circular:
      return std::make_shared<CircularArea>(row.AreaParam0);  // radius
    case config::AreaTypeEnum::Sector:
      return std::make_shared<SectorArea>(row.AreaParam0, row.AreaParam1);  // radius and angle
    case config::AreaTypeEnum::Trapezium:
      // Width at the attacker, width at the far end, and length
      return std::make_shared<TrapeziumArea>(row.AreaParam0, row.AreaParam1, row.AreaParam2);
    default:
      return std::make_shared<PointArea>();
  }
}

// Builds a projectile if the row has a range, and a blow if it doesn't. The class of a skill may change this later.
template <class Row>
Payload PayloadOf(const Row& row, config::DamageType type, const config::AttackVisuals& visuals) {
  const bool isProjectile = row.Range > 0;
  Payload payload;
  payload.durationType = isProjectile ? Payload::DurationTypes::SingleHitProjectile : Payload::DurationTypes::Instant;
  payload.speed = isProjectile ? projectileSpeed : 0;
  payload.range = row.Range;
  payload.area = AreaOf(row);
  payload.damageType = type;
  payload.originType = visuals.projectileTargeting;
  payload.projectileVisualEffect = visuals.projectile;
  payload.casterOnHitVisualEffect = visuals.casterEffects.hit;
  payload.targetOnHitVisualEffect = visuals.targetEffects.hit;
  // If it becomes an aura, everyone in it gets the same particles as its sender.
  payload.targetContinuousVisualEffect = visuals.casterEffects.hold;
  return payload;
}

// Basic attacks

template <class Row>
std::shared_ptr<BasicAttack> MakeBasicAttack(const Row& row, Times times, const config::AttackVisuals& visuals) {
  Payload payload = PayloadOf(row, row.DamageType, visuals);
  payload.movementType = PayloadMovementType::StraightForward;
  auto attack = std::make_shared<BasicAttack>();
  attack->parts = WindUpAndHit(times, std::move(payload), visuals);
  attack->isInterruptible = row.Interuptable;
  return attack;
}

}  // namespace

std::shared_ptr<BasicAttack> BuildAttack(const config::PlayerAttack& row) {
  const config::PlayerAttackAnimation& animation = *row.animation;
  const Times times{.windUp = animation.ControlTime / row.AttackSpeed,
                    .rest = (animation.Time - animation.ControlTime) / row.AttackSpeed};
  auto attack = MakeBasicAttack(row, times, ResourceOrEmpty(row.visuals));
  attack->id = row.AttackID;
  attack->localeID = fmt::format("{}_autoattack", engine::NameOf(row.PlayerClass));
  attack->animationType = static_cast<float>(animation.Threshold);  // the tables call the number of a clip Threshold
  attack->comboType = animation.Type;
  attack->startPose = static_cast<int>(animation.StartPose);
  attack->endPose = static_cast<int>(animation.EndPose);
  attack->knockback = animation.Knockback;
  attack->isAlternative = animation.IsAlternative;
  return attack;
}

std::shared_ptr<BasicAttack> BuildAttack(const config::MonsterAttack& row) {
  const Times times{.windUp = row.DamageDelay, .rest = row.Time - row.DamageDelay};
  auto attack = MakeBasicAttack(row, times, noResource);
  attack->id = row.Id;
  return attack;
}

// Skills

namespace {

// `timeToHit` and `totalTime` are those of the animation at cast speed 1. All skills in the game's own tables have this
// speed.
//
// Any other speed applies twice to the rest. Example: the animation takes 1 second and hits after 0.4. At twice the
// speed, the wind-up takes 0.2 seconds, as expected. But the rest takes (1 - 0.2) / 2 = 0.4 seconds, not 0.3.
//
// Don't correct this: it would change the fights on game servers whose tables have other speeds.
Times TimesOfSkill(float timeToHit, float totalTime, float castSpeed) {
  const float windUp = timeToHit / castSpeed;
  const float rest = (totalTime - windUp) / castSpeed;
  return {.windUp = windUp, .rest = std::max(0.0f, rest)};
}

template <class Group, class Stats>
std::shared_ptr<Skill> MakeSkill(const Group& group, const Stats& stats, Times times, SideEffects sideEffects) {
  const config::AttackVisuals& visuals = ResourceOrEmpty(group.visuals);
  Payload payload = PayloadOf(stats, group.DamageType, visuals);
  payload.sideEffects = std::move(sideEffects);
  payload.isNoDamage = group.SkillClass == config::SkillClassEnum::NoDamage;

  auto skill = std::make_shared<Skill>();
  skill->parts = WindUpAndHit(times, std::move(payload), visuals);
  skill->id = group.GroupID();
  skill->isInterruptible = group.Interuptable;
  skill->cooldown = stats.Cooldown;
  skill->isTargetRequired = group.Targetable;
  skill->sfxID = group.SfxID;
  return skill;
}

}  // namespace

std::shared_ptr<Skill> BuildSkill(const config::PlayerSkillGroup& group, const config::PlayerSkill& stats,
                                  SideEffects sideEffects) {
  if (!group.animation) throw std::runtime_error(group.GroupID() + " has no animation.");
  const config::PlayerAttackAnimation& animation = *group.animation;
  const Times times = TimesOfSkill(animation.ControlTime, animation.Time, stats.CastSpeed);
  auto skill = MakeSkill(group, stats, times, std::move(sideEffects));
  skill->parts[1].payloads[0].baseDamage = stats.DamageAmount;  // the damage itself
  skill->localeID = group.LocaleID;
  skill->animationType = static_cast<float>(animation.Threshold);
  ApplySkillClass(*skill, group.SkillClass, stats.Duration, stats.Spreading());
  return skill;
}

std::shared_ptr<Skill> BuildSkill(const config::MonsterSkillGroup& group, const config::MonsterSkill& stats,
                                  SideEffects sideEffects) {
  const Times times = TimesOfSkill(group.DamageDelay, group.Time, stats.CastSpeed);
  auto skill = MakeSkill(group, stats, times, std::move(sideEffects));
  skill->parts[1].payloads[0].baseDamage = stats.DamageMultiplier;  // a multiple of a basic attack's
  skill->animationType = static_cast<float>(group.Threshold);
  skill->isBoss = group.IsBoss;
  skill->isHeavyBlow = !group.Mark.empty();
  if (skill->isHeavyBlow) skill->markColour = engine::Colour::FromHex(group.Mark);
  skill->initialCooldown = group.InitialCooldown;
  ApplySkillClass(*skill, group.SkillClass, stats.Duration, {});
  return skill;
}

// Side effects

// The effects on a parameter have the same names as the parameters.
std::optional<config::ParameterEnum> ParameterOf(config::SkillEffectType effect) {
  return engine::TryParse<config::ParameterEnum>(engine::NameOf(effect));
}

namespace {

std::shared_ptr<SkillEffect> CreateEffect(config::SkillEffectType type) {
  if (const auto parameter = ParameterOf(type)) {
    auto effect = std::make_shared<ParameterEffect>();
    effect->type = *parameter;
    return effect;
  }
  switch (type) {  // all effects that don't change a parameter
    case config::SkillEffectType::Stun:
      return std::make_shared<StunEffect>();
    case config::SkillEffectType::KnockBack:
      return std::make_shared<KnockbackEffect>();
    case config::SkillEffectType::DamageOverTime:
      return std::make_shared<DamageOverTimeEffect>();
    case config::SkillEffectType::MovementSpeed:
      return std::make_shared<MovementSpeedEffect>();
    default:
      throw std::runtime_error(fmt::format("The effect {} is not supported", engine::NameOf(type)));
  }
}

std::shared_ptr<SkillEffect> BuildEffect(const EffectAtLevel& source) {
  auto effect = CreateEffect(source.group.Type);
  effect->duration = source.stats.Duration;
  effect->amount = source.stats.Amount;
  effect->flat = source.stats.Flat;
  effect->isSelf = source.group.IsSelf;
  effect->uiid = source.group.UIID;
  effect->sfxID = source.group.SfxID;
  effect->visuals = &ResourceOrEmpty(source.group.visuals);
  return effect;
}

template <class Effect>
auto FindFirst(const std::vector<std::shared_ptr<SkillEffect>>& effects) {
  return std::ranges::find_if(effects, [](const auto& effect) { return dynamic_cast<Effect*>(effect.get()); });
}

// A knockback also stuns its target, as long as the push lasts. If the skill has a stun as well, the two effects become
// one: a knockback that looks like the stun, and stuns for as long as the longer of the two.
void MergeStunIntoKnockback(std::vector<std::shared_ptr<SkillEffect>>& effects) {
  const auto first = FindFirst<KnockbackEffect>(effects);
  if (first == effects.end()) return;
  auto& knockback = static_cast<KnockbackEffect&>(**first);
  knockback.stunDuration = knockback.duration;

  const auto stun = FindFirst<StunEffect>(effects);
  if (stun == effects.end()) return;
  knockback.stunDuration = std::max(knockback.duration, (*stun)->duration);
  knockback.visuals = (*stun)->visuals;
  effects.erase(stun);
}

}  // namespace

SideEffects BuildEffects(const std::vector<EffectAtLevel>& sources) {
  std::vector<std::shared_ptr<SkillEffect>> effects;
  for (const EffectAtLevel& source : sources) effects.push_back(BuildEffect(source));
  MergeStunIntoKnockback(effects);
  return {effects.begin(), effects.end()};
}

// Always the same object: a second bowl must extend the effect, and not make the hero even faster.
std::shared_ptr<const SkillEffect> GetBowlRoomItemEffect() {
  static const std::shared_ptr<const SkillEffect> effect = [] {
    auto haste = std::make_shared<MovementSpeedEffect>();
    haste->amount = 1.3f;
    haste->duration = 20;
    haste->isSelf = true;
    haste->showNotification = true;
    haste->visuals = &noResource;
    haste->uiid = "haste";
    return haste;
  }();
  return effect;
}

}  // namespace combat
