#include "game/combat/factories/AttackBuilder.h"

#include <algorithm>
#include <stdexcept>

#include "game/combat/factories/AttackFactory.h"
#include "game/combat/factories/SkillClasses.h"

namespace combat {

namespace {

const config::PlayerAttackResource noResource;

const config::PlayerAttackResource& ResourceOrEmpty(const config::PlayerAttackResource* resource) {
  return resource ? *resource : noResource;
}

// `row` is an attack, or one level of a skill.
template <class Row>
Payload PayloadOf(const Row& row, config::DamageType type, const config::PlayerAttackResource& resource) {
  const bool isProjectile = row.Range > 0;
  Payload payload;
  payload.DurationType = isProjectile ? Payload::DurationTypes::SingleHitProjectile : Payload::DurationTypes::Instant;
  payload.Speed = isProjectile ? projectileSpeed : 0;
  payload.Area = AttackFactory::GetArea(row.AreaType, {row.AreaParam0, row.AreaParam1, row.AreaParam2});
  payload.Range = row.Range;
  payload.DamageType = type;
  payload.OriginType = resource.ProjectileTargeting;
  payload.ProjectileVisualEffect = resource.Projectile;
  payload.CasterOnHitVisualEffect = resource.CasterEffects.Hit;
  payload.TargetContinuousVisualEffect = resource.CasterEffects.Hold;  // also shown on everyone in an aura
  payload.TargetOnHitVisualEffect = resource.TargetEffects.Hit;
  return payload;
}

std::vector<AttackPart> WindUpAndHit(float windUp, float recovery, Payload payload,
                                     const config::PlayerAttackResource& resource) {
  AttackPart cast, hit;
  cast.Duration = windUp;
  cast.CasterContinuousVisualEffect = resource.CasterEffects.Cast;
  hit.Duration = recovery;
  hit.TargetingType = AttackPart::TargetingTypes::Closest;
  hit.CasterContinuousVisualEffect = resource.CasterEffects.Hold;
  hit.Payloads.push_back(std::move(payload));
  return {std::move(cast), std::move(hit)};
}

std::shared_ptr<SkillEffect> CreateEffect(config::SkillEffectType type) {
  if (const auto parameter = ParameterOf(type)) {
    auto effect = std::make_shared<ParameterEffect>();
    effect->Type = *parameter;
    return effect;
  }
  switch (type) {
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
  auto effect = CreateEffect(source.Group.Type);
  effect->Duration = source.Level.Duration;
  effect->Amount = source.Level.Amount;
  effect->Flat = source.Level.Flat;
  effect->IsSelf = source.Group.IsSelf;
  effect->UIID = source.Group.UIID;
  effect->SfxID = source.Group.SfxID;
  effect->Resource = &ResourceOrEmpty(source.Group.Resource);
  return effect;
}

template <class Effect>
auto FindFirst(const std::vector<std::shared_ptr<SkillEffect>>& effects) {
  return std::ranges::find_if(effects, [](const auto& effect) { return dynamic_cast<Effect*>(effect.get()); });
}

// A knockback also stuns. If the skill has a separate stun, it is merged into the knockback.
void RebuildKnockBacks(std::vector<std::shared_ptr<SkillEffect>>& effects) {
  const auto push = FindFirst<KnockbackEffect>(effects);
  if (push == effects.end()) return;
  auto& knockback = static_cast<KnockbackEffect&>(**push);
  knockback.StunDuration = knockback.Duration;

  const auto stun = FindFirst<StunEffect>(effects);
  if (stun == effects.end()) return;
  knockback.StunDuration = std::max((*stun)->Duration, knockback.Duration);
  knockback.Resource = (*stun)->Resource;
  effects.erase(stun);
}

template <class Row>
std::shared_ptr<PlayerAttack> PlainAttack(const Row& row, float windUp, float recovery,
                                          const config::PlayerAttackResource& resource) {
  Payload payload = PayloadOf(row, row.DamageType, resource);
  payload.MovementType = PayloadMovementType::StraightForward;
  auto attack = std::make_shared<PlayerAttack>();
  attack->Parts = WindUpAndHit(windUp, recovery, std::move(payload), resource);
  attack->IsInterruptible = row.Interuptable;
  return attack;
}

template <class Group, class Skill>
std::shared_ptr<PlayerSkill> PlainSkill(const Group& group, const Skill& skill, float controlTime, float time,
                                        float baseDamage, SideEffects sideEffects) {
  const config::PlayerAttackResource& resource = ResourceOrEmpty(group.Resource);
  Payload payload = PayloadOf(skill, group.DamageType, resource);
  payload.BaseDamage = baseDamage;
  payload.SideEffects = std::move(sideEffects);
  payload.IsNoDamage = group.SkillClass == config::SkillClassEnum::NoDamage;

  // The cast speed counts twice here: windUp has already been divided by it.
  const float windUp = controlTime / skill.CastSpeed;
  const float recovery = std::max(0.0f, (time - windUp) / skill.CastSpeed);

  auto built = std::make_shared<PlayerSkill>();
  built->Parts = WindUpAndHit(windUp, recovery, std::move(payload), resource);
  built->Id = group.GroupID();
  built->IsInterruptible = group.Interuptable;
  built->Cooldown = skill.Cooldown;
  built->IsTargetRequired = group.Targetable;
  built->SfxID = group.SfxID;
  return built;
}

}  // namespace

std::shared_ptr<PlayerAttack> BuildAttack(const config::PlayerAttack& row) {
  const config::PlayerAttackAnimation& animation = *row.Animation;
  auto attack = PlainAttack(row, animation.ControlTime / row.AttackSpeed,
                            (animation.Time - animation.ControlTime) / row.AttackSpeed, ResourceOrEmpty(row.Resource));
  attack->Id = row.AttackID;
  attack->LocaleID = fmt::format("{}_autoattack", engine::NameOf(row.PlayerClass));
  attack->AnimationType = static_cast<float>(animation.Threshold);
  attack->ComboType = animation.Type;
  attack->InIndex = static_cast<int>(animation.StartPose);
  attack->OutIndex = static_cast<int>(animation.EndPose);
  attack->Knockback = animation.Knockback;
  attack->IsAlternative = animation.IsAlternative;
  return attack;
}

std::shared_ptr<PlayerAttack> BuildAttack(const config::MonsterAttack& row) {
  auto attack = PlainAttack(row, row.DamageDelay, row.Time - row.DamageDelay, noResource);
  attack->Id = row.Id;
  return attack;
}

std::shared_ptr<PlayerSkill> BuildSkill(const config::PlayerSkillGroup& group, const config::PlayerSkill& skill,
                                        SideEffects sideEffects) {
  if (!group.Animation) throw std::runtime_error(group.GroupID() + " has no animation.");
  const config::PlayerAttackAnimation& animation = *group.Animation;
  auto built =
      PlainSkill(group, skill, animation.ControlTime, animation.Time, skill.DamageAmount, std::move(sideEffects));
  built->LocaleID = group.LocaleID;
  built->AnimationType = static_cast<float>(animation.Threshold);
  ApplySkillClass(*built, group.SkillClass, skill.Range, skill.Duration, skill.Spreading());
  return built;
}

std::shared_ptr<PlayerSkill> BuildSkill(const config::MonsterSkillGroup& group, const config::MonsterSkill& skill,
                                        SideEffects sideEffects) {
  auto built = PlainSkill(group, skill, group.DamageDelay, group.Time, skill.DamageMultiplier, std::move(sideEffects));
  built->AnimationType = static_cast<float>(group.Threshold);
  built->IsBoss = group.IsBoss;
  built->InitialCooldown = group.InitialCooldown;
  ApplySkillClass(*built, group.SkillClass, skill.Range, skill.Duration, {});
  return built;
}

std::optional<config::ParameterEnum> ParameterOf(config::SkillEffectType effect) {
  return engine::TryParse<config::ParameterEnum>(engine::NameOf(effect));
}

SideEffects BuildEffects(const std::vector<EffectAtLevel>& sources) {
  std::vector<std::shared_ptr<SkillEffect>> effects;
  for (const EffectAtLevel& source : sources) effects.push_back(BuildEffect(source));
  RebuildKnockBacks(effects);
  return {effects.begin(), effects.end()};
}

std::shared_ptr<const SkillEffect> GetBowlRoomItemEffect() {
  auto effect = std::make_shared<MovementSpeedEffect>();
  effect->Amount = 1.3f;
  effect->Duration = 20;
  effect->IsSelf = true;
  effect->ShowNotification = true;
  effect->Resource = &noResource;
  effect->UIID = "haste";
  return effect;
}

}  // namespace combat
