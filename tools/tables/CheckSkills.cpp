/*
 * Checks the attacks and skills of heroes, and the effects of the skills of both heroes and
 * monsters. Many rules join several tables, so most checks first build a map by id from one table
 * and then walk another. A missing id gives a default value from such a map, not an error; that
 * references exist is checked elsewhere. Besides mistakes that would break a fight, the checks
 * also find bad balance, such as too much damage or an effect without a pause, and what the
 * tutorial needs. The checks share no state but the faults.
 */
#include <algorithm>
#include <map>
#include <set>

#include "game/combat/factories/AttackBuilder.h"
#include "tools/tables/Check.h"
#include "tools/tables/Curves.h"
#include "tools/tables/SkillRules.h"

namespace tables {

using namespace config;

namespace {

// Each hero must have five skills of each of these, so twenty in all.
constexpr DamageType elements[] = {DamageType::Fire, DamageType::Air, DamageType::Water, DamageType::Earth};

void CheckAnimations(const std::vector<PlayerAttackAnimationsRow>& animations, Faults& faults) {
  for (const PlayerAttackAnimationsRow& animation : animations) {
    // Both limits are excluded: a hit at the very start or the very end is a fault.
    faults.Require(animation.ControlTime > 0 && animation.ControlTime < animation.Time,
                   "PlayerAttackAnimations {}: it must hit between its start and its end", animation.AnimationID);
    faults.Require(animation.Threshold >= -1 && animation.Threshold <= 8,
                   "PlayerAttackAnimations {}: Threshold must be a clip from 0 to 8, or -1 for a leap",
                   animation.AnimationID);
  }
}

// The game raises a reach that is too short. The table must say how far the attack really reaches.
void CheckReach(const std::vector<PlayerAttacksRow>& attacks, Faults& faults) {
  for (PlayerAttacksRow attack : attacks)
    faults.Require(attack.Reach() >= minHeroReach,
                   "PlayerAttacks {}: it reaches {}, but the game would raise this to {}", attack.AttackID,
                   attack.Reach(), minHeroReach);
}

// A combo begins with a static attack. Each further attack must start in the pose in which the previous one ended.
void CheckCombos(const TablesDocument& tables, PlayerClass hero, Faults& faults) {
  // The animations that this hero's attacks use. The poses are in the table of animations, which
  // is filtered by this set below.
  std::set<std::string> animations;
  for (const PlayerAttacksRow& attack : *tables.PlayerAttacks) {
    if (attack.PlayerClass != hero) continue;
    animations.insert(attack.AnimationID);
    faults.Require(attack.AttackSpeed > 0, "PlayerAttacks {}: AttackSpeed is a divisor, so it must be above 0",
                   attack.AttackID);
    faults.Require(attack.AreaType <= AreaTypeEnum::Trapezium, "PlayerAttacks {}: this type of area is not supported",
                   attack.AttackID);
  }

  bool hasStatic = false;
  // Sets of both kinds of poses. They are sorted, which std::ranges::includes requires.
  std::set<ComboPose> begins, ends;
  for (const PlayerAttackAnimationsRow& attack : *tables.PlayerAttackAnimations) {
    if (!animations.contains(attack.AnimationID)) continue;
    hasStatic = hasStatic || attack.Type == ComboType::Static;
    begins.insert(attack.StartPose);
    ends.insert(attack.EndPose);
  }
  faults.Require(hasStatic, "{}: no attack is Static, so none can start a combo", engine::NameOf(hero));
  // Each pose in which an attack ends must also begin one. Attacks from A to B and from B to A
  // pass; with a third one from A to C, nothing could follow it. A pose that begins an attack but
  // ends none is fine.
  faults.Require(std::ranges::includes(begins, ends), "{}: some attack can't be followed by any other",
                 engine::NameOf(hero));
}

// Relies on the order of SkillClassEnum, in which all leaps come first, up to LeapEnd.
bool IsLeap(SkillClassEnum skill) {
  return skill <= SkillClassEnum::LeapEnd;
}

void CheckGroups(const TablesDocument& tables, Faults& faults) {
  // The Threshold of each animation, which is negative for a leap.
  std::map<std::string, int> clips;
  for (const PlayerAttackAnimationsRow& animation : *tables.PlayerAttackAnimations)
    clips[animation.AnimationID] = animation.Threshold;

  for (const PlayerSkillGroupsRow& skill : *tables.PlayerSkillGroups) {
    // Both sides must agree, so a leap with an ordinary clip is a fault, and so is another skill
    // with the animation of a leap. An unknown animation counts as clip 0 here.
    faults.Require(IsLeap(skill.SkillClass) == (clips[skill.AnimationID] < 0),
                   "PlayerSkillGroups {}: leaps, and only leaps, need an animation with a negative Threshold "
                   "(PlayerAttackAnimations)",
                   skill.SkillGroupID);
    faults.Require(!skill.Targetable || NeedsTarget(skill.SkillClass), "PlayerSkillGroups {}: {} cannot aim",
                   skill.SkillGroupID, engine::NameOf(skill.SkillClass));
  }
}

// Checks which skills a hero can choose from.
void CheckElements(const std::vector<PlayerSkillGroupsRow>& skills, Faults& faults) {
  for (PlayerClass hero : heroClasses) {
    // Declared outside the loop over the elements, as one suitable skill among all of them is
    // enough.
    bool hasFirst = false, hasEarth = false;
    for (DamageType element : elements) {
      int count = 0;
      for (const PlayerSkillGroupsRow& skill : skills) {
        if (skill.PlayerClass != hero || skill.DamageType != element) continue;
        ++count;
        hasFirst = hasFirst || (element == DamageType::Fire && skill.UnlockLevel == 1);
        hasEarth = hasEarth || (element == DamageType::Earth && skill.UnlockLevel <= 2 && skill.UnlockPrice == 1);
      }
      // The count must be exact: a sixth skill is as much a fault as a missing one.
      faults.Require(count == 5, "Skills.txt: {} has {} skills of {}, not 5", engine::NameOf(hero), count,
                     engine::NameOf(element));
    }
    faults.Require(hasFirst, "Skills.txt: {} needs a Fire skill of Level 1 to start with", engine::NameOf(hero));
    faults.Require(hasEarth, "Skills.txt: {} needs an Earth skill of Level 1 or 2 for one point, for the tutorial",
                   engine::NameOf(hero));
  }
}

void CheckSkillValues(const TablesDocument& tables, const Curves& curves, Faults& faults) {
  // The class of a skill is in the table of groups, while the values for each level are in
  // PlayerSkills.
  std::map<std::string, SkillClassEnum> classes;
  for (const PlayerSkillGroupsRow& skill : *tables.PlayerSkillGroups) classes[skill.SkillGroupID] = skill.SkillClass;

  constexpr float maxDamage = 7;  // of all hits together, relative to the usual damage at that level
  for (const PlayerSkillsRow& skill : *tables.PlayerSkills) {
    // Puts the skill and its level in front of each problem, so the checks below only have to
    // state the problem itself.
    const auto require = [&](bool condition, std::string_view problem) {
      faults.Require(condition, "PlayerSkills {} {}: {}", skill.SkillGroupID, skill.SkillLevel, problem);
    };
    const SkillClassEnum skillClass = classes[skill.SkillGroupID];
    require(skill.CastSpeed > 0, "CastSpeed is a divisor, so it must be above 0");
    require(skill.AreaType <= AreaTypeEnum::Trapezium, "this type of area is not supported");
    // With a SpreadingCount alone, it is a volley.
    const bool jumps = skill.SpreadingRange > 0 || skill.SpreadingLength > 0;
    // A skill with a SpreadingCount of 3 and nothing else passes as a volley. Once a range or a
    // length is set, all three must be above 0.
    require(!jumps || (skill.SpreadingRange > 0 && skill.SpreadingCount > 0 && skill.SpreadingLength > 0),
            "to jump, it needs a SpreadingRange, a SpreadingCount and a SpreadingLength");
    // This compares with the exact float nearest to 0.1, so the value in the table must be 0.1
    // itself and not just close to it.
    require(skillClass != SkillClassEnum::NoDamage || skill.Duration == .1f,
            "a NoDamage skill must last 0.1 s, one tick");
    const int hits = HitCount(skillClass, skill.Duration);
    // The limit grows with the usual damage at the level. If that is 1, three hits of 2 make 6 and
    // pass, while four make 8 and are too much.
    require(static_cast<float>(hits) * skill.DamageAmount <= maxDamage * curves.SkillDamage(skill.SkillLevel),
            fmt::format("too much damage in its {} hits; lower Damage", hits));
  }
}

// Skills that hit enemies along the hero's path do so at intervals, and must not miss anyone between two hits.
void CheckDashes(const TablesDocument& tables, Faults& faults) {
  // How long the movement takes, for the skills that hit on the way. Other skills have no entry
  // and are skipped below.
  std::map<std::string, float> durations;
  for (const PlayerSkillGroupsRow& skill : *tables.PlayerSkillGroups) {
    if (skill.SkillClass != SkillClassEnum::LeapDuring && skill.SkillClass != SkillClassEnum::DashDuring) continue;
    const auto clip =
        std::ranges::find(*tables.PlayerAttackAnimations, skill.AnimationID, &PlayerAttackAnimationsRow::AnimationID);
    // An unknown animation is skipped here, as CheckReferences reports it.
    if (clip != tables.PlayerAttackAnimations->end()) durations[skill.SkillGroupID] = clip->ControlTime;
  }
  for (const PlayerSkillsRow& skill : *tables.PlayerSkills) {
    const auto duration = durations.find(skill.SkillGroupID);
    if (duration == durations.end()) continue;
    // The left side is the way between two hits. The hero covers Range in the duration divided by
    // CastSpeed, so a faster cast leaves larger gaps. With a Range of 6, an interval of 0.1 s, a
    // CastSpeed of 1 and a duration of 0.5 s, it is 6 * 0.1 / 0.5 = 1.2, so AreaParam0 must be at
    // least 0.6.
    faults.Require(skill.Range * movementInterval * skill.CastSpeed / duration->second <= 2 * skill.AreaParam0,
                   "PlayerSkills {} {}: it would miss enemies on its way; lower Range or raise P0", skill.SkillGroupID,
                   skill.SkillLevel);
  }
}

void CheckSkillLevels(const TablesDocument& tables, Faults& faults) {
  // For each skill, the levels that have values in PlayerSkills, and those that
  // PlayerSkillLeveling lets a hero buy.
  std::map<std::string, std::set<int>> levels, steps;
  for (const PlayerSkillsRow& skill : *tables.PlayerSkills) levels[skill.SkillGroupID].insert(skill.SkillLevel);
  for (const PlayerSkillLevelingRow& step : *tables.PlayerSkillLeveling) {
    steps[step.SkillGroupID].insert(step.Level);
    faults.Require(step.Level != 2 || (step.UnlockLevel <= 5 && step.UnlockPrice <= 100),
                   "PlayerSkillLeveling {}: the tutorial needs level 2 by hero level 5, for 100 gold at most",
                   step.SkillGroupID);
  }
  for (const PlayerSkillGroupsRow& skill : *tables.PlayerSkillGroups) {
    const std::string& id = skill.SkillGroupID;
    // The sets are sorted, so the last element is the highest level. A skill without levels gets
    // 0, which also keeps the next check from reading an empty set.
    const int last = levels[id].empty() ? 0 : *levels[id].rbegin();
    // If the levels begin at 1 and there are as many as the highest one, none is missing: 1, 2, 3
    // passes, but 1, 2, 4 has three levels and a highest of 4.
    faults.Require(last > 0 && *levels[id].begin() == 1 && static_cast<int>(levels[id].size()) == last,
                   "PlayerSkills {}: its levels have gaps", id);
    // Level 1 comes with the skill itself, whose price is in PlayerSkillGroups, so
    // PlayerSkillLeveling begins at level 2. It must be removed after the check for gaps, which
    // counts it.
    levels[id].erase(1);
    faults.Require(steps[id] == levels[id], "PlayerSkillLeveling {}: its levels differ from those in PlayerSkills", id);
  }
}

// Checks the effects of all skills, in the table for heroes or the one for monsters.
void CheckEffects(std::string_view name, const std::vector<PlayerSkillEffectsRow>& effects,
                  const std::vector<PlayerSkillEffectGroupsRow>& groups, size_t lastLevel, Faults& faults) {
  std::map<std::string, SkillEffectType> types;
  for (const PlayerSkillEffectGroupsRow& group : groups) {
    types[group.EffectGroupID] = group.Type;
    faults.Require(group.Type != SkillEffectType::StunImmunity, "{}: StunImmunity is not supported",
                   group.EffectGroupID);
  }

  // The levels with a row, for each pair of skill and effect. A skill with two effects needs a
  // level 1 for both.
  std::map<std::pair<std::string, std::string>, std::set<int>> levels;
  for (const PlayerSkillEffectsRow& effect : effects) {
    const SkillEffectType type = types[effect.EffectGroupID];
    levels[{effect.SkillGroupID, effect.EffectGroupID}].insert(effect.SkillLevel);
    faults.Require(effect.Duration > 0, "{} {}: Duration must be above 0", name, effect.SkillGroupID);
    // Amounts of these effects are factors, so 1 is neutral and 0 would remove the value
    // altogether. For other effects an Amount of 0 is accepted.
    const bool multiplies = combat::ParameterOf(type) || type == SkillEffectType::MovementSpeed;
    faults.Require(!multiplies || effect.Amount != 0, "{} {}: Amount 0 would remove all {}; 1 leaves it unchanged",
                   name, effect.SkillGroupID, engine::NameOf(type));
  }
  for (const auto& [key, present] : levels) {
    faults.Require(present.contains(1), "{} {}: no row for level 1", name, key.first);
    const bool burns = types[key.second] == SkillEffectType::DamageOverTime;
    // Other effects may have rows for some levels only, as long as level 1 is there. For a burn,
    // the number of different levels must equal lastLevel.
    faults.Require(!burns || present.size() == lastLevel, "{} {}: a burn needs a row for each level", name, key.first);
  }
}

// If an effect were active almost all the time, players would have nothing to decide. This must not happen even with
// the maximum cooldown reduction.
void CheckPauses(const TablesDocument& tables, Faults& faults) {
  constexpr float minimumGap = 1;  // seconds without the effect
  const auto reduction = std::ranges::find(*tables.ParameterPercentMax, ParameterEnum::CooldownReduction,
                                           &ParameterPercentMaxRow::Parameter);
  if (reduction == tables.ParameterPercentMax->end()) return;  // reported elsewhere
  std::map<std::pair<std::string, int>, float> cooldowns;
  // The cooldown as short as it can get. With a Cooldown of 10 s and a cap of 40 it is 6 s, so
  // with the gap of 1 s an effect may last 5 s at most.
  for (const PlayerSkillsRow& skill : *tables.PlayerSkills)
    cooldowns[{skill.SkillGroupID, skill.SkillLevel}] = skill.Cooldown * (1 - reduction->Value / 100);
  // An effect for a level that the skill doesn't have finds a cooldown of 0, and is reported as
  // well.
  for (const PlayerSkillEffectsRow& effect : *tables.PlayerSkillEffects)
    faults.Require(effect.Duration + minimumGap <= cooldowns[{effect.SkillGroupID, effect.SkillLevel}],
                   "PlayerSkillEffects {} {}: it lasts until the skill can be used again; lower For or raise Cooldown",
                   effect.SkillGroupID, effect.SkillLevel);
}

}  // namespace

void CheckSkills(const TablesDocument& tables, const Curves& curves, Faults& faults) {
  CheckAnimations(*tables.PlayerAttackAnimations, faults);
  CheckReach(*tables.PlayerAttacks, faults);
  for (PlayerClass hero : heroClasses) CheckCombos(tables, hero, faults);
  CheckGroups(tables, faults);
  CheckElements(*tables.PlayerSkillGroups, faults);
  CheckSkillValues(tables, curves, faults);
  CheckDashes(tables, faults);
  CheckSkillLevels(tables, faults);
  CheckPauses(tables, faults);
  // The tables for heroes and monsters have the same type of row and share the groups of effects.
  // They differ in how many levels a burn must cover: skillLevels here, monsterLevels in the next
  // call.
  CheckEffects("PlayerSkillEffects", *tables.PlayerSkillEffects, *tables.CreatureSkillEffectGroups, skillLevels,
               faults);
  CheckEffects("MonsterSkillEffects", *tables.MonsterSkillEffects, *tables.CreatureSkillEffectGroups, monsterLevels,
               faults);
}

}  // namespace tables
