/*
 * Turns rows of configuration into attacks and skills that can be run. Both get two parts: a
 * wind-up without a payload, then a part that carries the single payload. Side effects are built
 * on their own by BuildEffects and handed to BuildSkill, which puts them into the payload.
 */
#include "game/combat/making/AttackBuilder.h"

#include <algorithm>
#include <stdexcept>

#include "game/combat/making/AttackFactory.h"

namespace combat {

namespace {

// Stands in for a resource that is not configured, so that fields can be read without a null
// check. Effects keep its address, so it has to outlive them.
const config::PlayerAttackResource nothingSeen;

const config::PlayerAttackResource& Seen(const config::PlayerAttackResource* resource) {
  return resource ? *resource : nothingSeen;
}

Payload PayloadOf(const config::AreaPlaceable& place, config::DamageType type,
                  const config::PlayerAttackResource& resource) {
  // The range alone decides the kind: above 0 the payload is a projectile with projectileSpeed,
  // otherwise it is instant and has speed 0.
  const bool flies = place.Range > 0;
  Payload payload;
  payload.DurationType = flies ? Payload::DurationTypes::SingleHitProjectile : Payload::DurationTypes::Instant;
  payload.Speed = flies ? projectileSpeed : 0;
  payload.Area = AttackFactory::GetArea(place.Area);
  payload.Range = place.Range;
  payload.DamageType = type;
  payload.OriginType = resource.ProjectileTargeting;
  payload.ProjectileVisualEffect = resource.Projectile;
  payload.CasterOnHitVisualEffect = resource.CasterEffects.Hit;
  payload.TargetContinuousVisualEffect = resource.CasterEffects.Hold;
  payload.TargetOnHitVisualEffect = resource.TargetEffects.Hit;
  return payload;
}

std::vector<AttackPart> WindUpAndHit(float windUp, float rest, Payload payload,
                                     const config::PlayerAttackResource& resource) {
  // Both times come already divided by the speed of the attack or cast. The first part has no
  // payload, so nothing is launched from it.
  AttackPart cast, hit;
  cast.Duration = windUp;
  cast.CasterContinuousVisualEffect = resource.CasterEffects.Cast;
  hit.Duration = rest;
  hit.TargetingType = AttackPart::TargetingTypes::Closest;
  hit.CasterContinuousVisualEffect = resource.CasterEffects.Hold;
  hit.Payloads.push_back(std::move(payload));
  return {std::move(cast), std::move(hit)};
}

std::shared_ptr<SkillEffect> EffectOf(config::SkillEffectType type) {
  // A type that shares its name with a parameter becomes a ParameterEffect and does not reach the
  // switch, even if it has a case there.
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
      // An unsupported type stops the building, rather than giving a skill that silently lacks an
      // effect.
      throw std::runtime_error(fmt::format("The effect {} is not supported", engine::NameOf(type)));
  }
}

std::shared_ptr<SkillEffect> BuildEffect(const EffectAtLevel& source) {
  auto effect = EffectOf(source.Group.Type);
  effect->Duration = source.Level.Duration;
  effect->Amount = source.Level.Amount;
  effect->Flat = source.Level.Flat;
  effect->IsSelf = source.Group.IsSelf;
  effect->UIID = source.Group.UIID;
  effect->SfxID = source.Group.SfxID;
  // The effect does not own its resource: it points into the configuration or to nothingSeen.
  effect->Resource = &Seen(source.Group.Resource);
  return effect;
}

template <class Effect>
auto FindFirst(const std::vector<std::shared_ptr<SkillEffect>>& effects) {
  return std::ranges::find_if(effects, [](const auto& effect) { return dynamic_cast<Effect*>(effect.get()); });
}

void RebuildKnockBacks(std::vector<std::shared_ptr<SkillEffect>>& effects) {
  const auto push = FindFirst<KnockbackEffect>(effects);
  if (push == effects.end()) return;
  auto& knockback = static_cast<KnockbackEffect&>(**push);
  knockback.StunDuration = knockback.Duration;

  const auto stun = FindFirst<StunEffect>(effects);
  if (stun == effects.end()) return;
  knockback.StunDuration = std::max((*stun)->Duration, knockback.Duration);
  knockback.Resource = (*stun)->Resource;
  // Erasing comes last, as it makes the iterator invalid. The knockback reference leads to the
  // effect itself, not to its slot in the list.
  effects.erase(stun);
}

}  // namespace

std::shared_ptr<PlayerAttack> BuildAttack(const config::CreatureAttack& definition) {
  const config::PlayerAttackAnimation& animation = *definition.Animation;
  const config::PlayerAttackResource& resource = Seen(definition.Resource);
  Payload payload = PayloadOf(definition, definition.DamageType, resource);
  payload.MovementType = PayloadMovementType::StraightForward;

  auto attack = std::make_shared<PlayerAttack>();
  // With ControlTime 0.4, Time 1 and AttackSpeed 2, the wind-up takes 0.2 and the rest 0.3:
  // together half of the animation's time.
  attack->Parts =
      WindUpAndHit(animation.ControlTime / definition.AttackSpeed,
                   (animation.Time - animation.ControlTime) / definition.AttackSpeed, std::move(payload), resource);
  attack->Id = definition.AttackID;
  attack->IsInterruptible = definition.Interuptable;
  attack->Threshold = static_cast<float>(animation.Threshold);
  attack->ComboType = animation.Type;
  attack->InIndex = static_cast<int>(animation.StartPose);
  attack->OutIndex = static_cast<int>(animation.EndPose);
  attack->Knockback = animation.Knockback;
  attack->IsAlternative = animation.IsAlternative;
  return attack;
}

// What baseDamage means is up to the caller: AttackFactory passes a DamageAmount for a player
// skill and a DamageMultiplier for a monster's.
std::shared_ptr<PlayerSkill> BuildSkill(const config::CreatureSkillGroup& group, const config::CreatureSkill& skill,
                                        float baseDamage, SideEffects sideEffects) {
  if (!group.Animation) throw std::runtime_error(group.GroupID + " has no animation.");
  const config::PlayerAttackResource& resource = Seen(group.Resource);
  Payload payload = PayloadOf(skill, group.DamageType, resource);
  payload.BaseDamage = baseDamage;
  payload.SideEffects = std::move(sideEffects);
  payload.IsNoDamage = group.SkillClass == config::SkillClassEnum::NoDamage;

  // The speed of the cast divides the rest once more.
  const float windUp = group.Animation->ControlTime / skill.CastSpeed;
  // With ControlTime 0.4, Time 1 and CastSpeed 2, the wind-up is 0.2 and the rest (1 - 0.2) / 2 =
  // 0.4. At CastSpeed 0.25 the wind-up of 1.6 exceeds the whole animation, and the rest becomes 0
  // instead of negative.
  const float rest = std::max(0.0f, (group.Animation->Time - windUp) / skill.CastSpeed);

  auto built = std::make_shared<PlayerSkill>();
  built->Parts = WindUpAndHit(windUp, rest, std::move(payload), resource);
  built->Id = group.GroupID;
  built->IsInterruptible = group.Interuptable;
  built->Threshold = static_cast<float>(group.Animation->Threshold);
  built->Cooldown = skill.Cooldown;
  built->IsTargetRequired = group.Targetable;
  built->SfxID = group.SfxID;
  built->Shape(group, skill);
  return built;
}

std::optional<config::ParameterEnum> ParameterOf(config::SkillEffectType effect) {
  // The two enums are matched by the spelling of their names, so renaming a value in one of them
  // changes which effect EffectOf builds. Without a match the result is empty.
  return engine::TryParse<config::ParameterEnum>(engine::NameOf(effect));
}

SideEffects BuildEffects(const std::vector<EffectAtLevel>& sources) {
  std::vector<std::shared_ptr<SkillEffect>> effects;
  for (const EffectAtLevel& source : sources) effects.push_back(BuildEffect(source));
  // Runs once all effects are built, so a stun is found whether it is listed before or after the
  // knockback.
  RebuildKnockBacks(effects);
  return {effects.begin(), effects.end()};
}

std::shared_ptr<const SkillEffect> GetBowlRoomItemEffect() {
  auto effect = std::make_shared<MovementSpeedEffect>();
  effect->Amount = 1.3f;
  effect->Duration = 20;
  effect->IsSelf = true;
  effect->ShowNotification = true;
  // No configuration stands behind this effect, so it gets the empty resource, as BuildEffect does
  // for a missing one.
  effect->Resource = &nothingSeen;
  effect->UIID = "haste";
  return effect;
}

}  // namespace combat
