/*
 * Makes the tables of hero skills and of effects from the lists. The rows are joined by text: Id()
 * names a skill and the prefix eff_ an effect, and the same texts appear in the groups, levels,
 * upgrades, descriptions and origins, so a change to either has to reach them all. Each builder
 * reads just the lists and returns a whole table, so MakeSkills can call them in any order and
 * replaces what the tables held before.
 */
#include <fmt/format.h>

#include <algorithm>

#include "tools/tables/Curves.h"
#include "tools/tables/Names.h"
#include "tools/tables/Rows.h"
#include "tools/tables/SkillRules.h"

namespace tables {

namespace {

// Hero, element and place together must be unique, as in dwarf_fire_3. Two skills with the same id
// would mix their rows, and lookups would find the first.
std::string Id(const Skill& skill) {
  return fmt::format("{}_{}_{}", LowerName(skill.Hero), LowerName(skill.Element), skill.Place);
}

// Effects get a row even if no skill uses them.
std::vector<config::PlayerSkillEffectGroupsRow> EffectGroups(const Lists& lists) {
  std::vector<config::PlayerSkillEffectGroupsRow> rows;
  for (const Effect& effect : lists.effects) {
    const std::string id = "eff_" + effect.Name;
    rows.push_back({
        .EffectGroupID = id,
        .Type = effect.Type,
        .IsSelf = effect.IsSelf,
        .UIID = id,
        .SfxID = id,
        .ResourceID = "res_" + id,
    });
  }
  return rows;
}

std::vector<config::PlayerSkillEffectsRow> Effects(const Lists& lists) {
  std::vector<config::PlayerSkillEffectsRow> rows;
  for (const Skill& skill : lists.skills) {
    if (!skill.Effect) continue;
    const Effect& effect = lists.EffectNamed(*skill.Effect);
    // A burn takes a fixed amount of life, so it grows with the skill. All other effects are percentages, which stay
    // the same at every level. Skills without damage last longer instead.
    const bool burns = effect.Type == config::SkillEffectType::DamageOverTime;
    // Tells buffs apart by a damage of exactly 0. With 4 seconds and a growth of 0.1, level 3
    // lasts 4 * (1 + 0.1 * 2) = 4.8 seconds.
    const float durationGrowth = skill.Damage == 0 ? lists.numbers.LongerBuffs : 0;  // per level
    // An effect that doesn't change with the level gets one row, for level 1, so a reader can't
    // expect a row for each skill level.
    const int levels = burns || durationGrowth > 0 ? skillLevels : 1;
    for (int level = 1; level <= levels; ++level) {
      rows.push_back({
          .SkillGroupID = Id(skill),
          .EffectGroupID = "eff_" + effect.Name,
          .SkillLevel = level,
          .Chance = 1,
          .Duration = skill.For * (1 + durationGrowth * static_cast<float>(level - 1)),
          .Amount = burns ? lists.numbers.SkillBurn * lists.curves.SkillDamage(level) : effect.Amount,
          .Flat = effect.Flat,
      });
    }
  }
  return rows;
}

// Skills of the same element share their sounds. Lasting ones have a loop as well.
std::string Sound(const Skill& skill) {
  // Checked first, so a skill without damage has this sound whatever its element, even if it
  // lasts.
  if (skill.Damage == 0) return "blessing";
  const bool lasts = skill.Lasts > 0;
  return LowerName(skill.Element) + (lasts ? "_lasting" : "");
}

// AnimationID gets the hero as a prefix, so the list can use the same short name for several
// heroes. UseOf looks this id up among the attack animations and throws if it isn't there.
std::vector<config::PlayerSkillGroupsRow> Groups(const Lists& lists) {
  std::vector<config::PlayerSkillGroupsRow> rows;
  for (const Skill& skill : lists.skills) {
    const std::string id = Id(skill);
    rows.push_back({
        .SkillGroupID = id,
        .PlayerClass = skill.Hero,
        .DamageType = skill.Element,
        .SkillClass = skill.SkillClass,
        .Targetable = NeedsTarget(skill.SkillClass),
        .UnlockLevel = skill.Level,
        .UnlockPrice = skill.Points,
        .LocaleID = "skill_" + id,
        .UIID = id,
        .SfxID = Sound(skill),
        .AnimationID = LowerName(skill.Hero) + "_" + skill.Animation,
        .ResourceID = "res_" + id,
    });
  }
  return rows;
}

// A skill gets up to two rows, the damage before the effect, and none if it has neither. The text
// of an effect depends on the effect alone, so skills that share one share its description.
std::vector<config::PlayerSkillInfoRow> Infos(const Lists& lists) {
  std::vector<config::PlayerSkillInfoRow> rows;
  for (const Skill& skill : lists.skills) {
    const std::string id = Id(skill);
    const char* damage = skill.Lasts > 0 ? "skillinfo_damage_lasting" : "skillinfo_damage";
    if (skill.Damage > 0) rows.push_back({.SkillGroupID = id, .LocaleID = damage, .Parameter = "DamageAmount"});
    if (!skill.Effect) continue;
    const std::string effect = "eff_" + *skill.Effect;
    rows.push_back({.SkillGroupID = id,
                    .EffectGroupID = effect,
                    .LocaleID = "skillinfo_" + effect,
                    .Parameter = "Effect_Duration"});
  }
  return rows;
}

// Skill levels 2, 3 and 4 unlock at hero levels 2, 4 and 6. Level 1 would give 0, but it needs no
// upgrade and isn't asked for.
int HeroLevelFor(int skillLevel) {
  return 2 * (skillLevel - 1);
}

std::vector<config::PlayerSkillLevelingRow> Upgrades(const Lists& lists) {
  std::vector<config::PlayerSkillLevelingRow> rows;
  for (const Skill& skill : lists.skills) {
    // Starts at 2 because a skill begins at level 1. Neither the unlock level nor the price
    // depends on the skill, and SpentGold relies on that when it reads the upgrades of one skill
    // for all.
    for (int level = 2; level <= skillLevels; ++level) {
      rows.push_back({
          .SkillGroupID = Id(skill),
          .Level = level,
          .UnlockLevel = HeroLevelFor(level),
          .UnlockPrice = Price(lists.numbers.SkillPrice * lists.curves.GoldForUpgrades(HeroLevelFor(level))),
      });
    }
  }
  return rows;
}

// Covers level 1 and everything that Upgrades can unlock, so both loops must end at the same
// skillLevels; otherwise UseOf would look for a row that doesn't exist. Damage is the one value
// that grows, the others are repeated at each level.
std::vector<config::PlayerSkillsRow> Levels(const Lists& lists) {
  std::vector<config::PlayerSkillsRow> rows;
  for (const Skill& skill : lists.skills) {
    for (int level = 1; level <= skillLevels; ++level) {
      rows.push_back({
          .SkillGroupID = Id(skill),
          .SkillLevel = level,
          .DamageAmount = skill.Damage * lists.curves.SkillDamage(level),
          .CastSpeed = 1,
          .Cooldown = skill.Cooldown,
          .Duration = skill.Lasts,
          .Range = skill.Range,
          .AreaType = skill.Area,
          .AreaParam0 = skill.P0,
          .AreaParam1 = skill.P1,
          .AreaParam2 = skill.P2,
          .SpreadingRange = skill.JumpRange,
          .SpreadingCount = skill.Jumps,
          .SpreadingLength = skill.JumpLength,
      });
    }
  }
  return rows;
}

}  // namespace

// The keys have to be built just like the ids in the tables, or a row can't be traced to its line.
// Skills and effects share one map, where the prefix keeps them apart.
void AddSkillOrigins(const Lists& lists, Origins& origins) {
  for (const Listed<Skill>& skill : lists.skills) origins[Id(skill)] = fmt::format("Skills.txt:{}", skill.line);
  for (const Listed<Effect>& effect : lists.effects)
    origins["eff_" + effect.Name] = fmt::format("Effects.txt:{}", effect.line);
}

void MakeSkills(const Lists& lists, config::TablesDocument& tables) {
  tables.CreatureSkillEffectGroups = EffectGroups(lists);
  tables.PlayerSkillEffects = Effects(lists);
  tables.PlayerSkillGroups = Groups(lists);
  tables.PlayerSkillInfo = Infos(lists);
  tables.PlayerSkillLeveling = Upgrades(lists);
  tables.PlayerSkills = Levels(lists);
}

}  // namespace tables
