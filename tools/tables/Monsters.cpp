/*
 * Turns the lists of monsters, bosses, roles, skills and effects into seven tables, and notes from
 * which line each ID comes. The tables can be made in any order, but they refer to each other by
 * ID, so these IDs are built in one place each: AttackId and OwnedSkill::Id. OwnedSkills pairs
 * creatures with their skills, and the tables of skill groups, skills and effects all go through
 * its result. Values that depend on the level get a row per monster level, while skills and
 * effects without such values have just one.
 */
#include <algorithm>
#include <cmath>

#include "tools/tables/Curves.h"
#include "tools/tables/Names.h"
#include "tools/tables/Rows.h"

namespace tables {

using config::DamageType;
using config::MonsterType;

namespace {

std::string AttackId(const std::string& monster) {
  return monster + "_attack";
}

// Only the ID and the element belong to the creature. Timing, range and area come from the role,
// so all monsters of a type attack alike.
config::MonsterAttacksRow Attack(const std::string& id, DamageType element, const MonsterRole& role) {
  return {
      .Id = AttackId(id),
      .MonsterId = id,
      .DamageType = element,
      // Heroes hit every 0.9 s, and would keep interrupting all others forever.
      .Interuptable = role.Type == MonsterType::Range,
      .Targetable = true,
      .Time = role.Time,
      .DamageDelay = role.DamageDelay,
      .Range = role.Range,
      .AreaType = role.Area,
      .AreaParam0 = role.P0,
      .AreaParam1 = role.P1,
  };
}

// Each creature has exactly one attack. Bosses have no type in their list, so their role is looked
// up as Boss.
std::vector<config::MonsterAttacksRow> Attacks(const Lists& lists) {
  std::vector<config::MonsterAttacksRow> rows;
  for (const Monster& monster : lists.monsters)
    rows.push_back(Attack(monster.Id, monster.Element, lists.Role(monster.Type)));
  for (const Boss& boss : lists.bosses) rows.push_back(Attack(boss.Id, boss.Element, lists.Role(MonsterType::Boss)));
  return rows;
}

// One skill as used by one creature. `skill` refers to an entry of the lists, so this must not
// outlive them. Id keeps the owners of a shared skill apart: with a skill `slam`, the owners
// `wolf` and `bear` get `wolf_slam` and `bear_slam`.
struct OwnedSkill {
  std::string owner;
  DamageType element;
  bool isBoss;
  const Listed<MonsterSkill>& skill;

  std::string Id() const { return owner + "_" + skill.Name; }
};

std::vector<OwnedSkill> OwnedSkills(const Lists& lists) {
  std::vector<OwnedSkill> skills;
  for (const Monster& monster : lists.monsters) {
    // Monsters without a skill are left out. The skills of the others are physical whatever the
    // element of the monster, which only its attack uses. Bosses pass on their element to their
    // skills as well.
    if (monster.Skill)
      skills.push_back({.owner = monster.Id,
                        .element = DamageType::Physical,
                        .isBoss = false,
                        .skill = lists.SkillNamed(*monster.Skill)});
  }
  for (const Boss& boss : lists.bosses) {
    // All bosses have the heavy attack that a danger mark announces, and one of their own.
    for (const std::string& name : {std::string("mark"), boss.Skill})
      skills.push_back({.owner = boss.Id, .element = boss.Element, .isBoss = true, .skill = lists.SkillNamed(name)});
  }
  return skills;
}

// Holds what doesn't depend on the level, with one row per owned skill. The rows of Skills and
// SkillEffects refer to it by the same ID.
std::vector<config::MonsterSkillGroupsRow> SkillGroups(const Lists& lists) {
  std::vector<config::MonsterSkillGroupsRow> rows;
  for (const OwnedSkill& owned : OwnedSkills(lists)) {
    // SfxID depends on the element and on whether the skill lasts: a fire skill has `fire` if
    // Lasts is 0, and `fire_lasting` if it is above 0.
    rows.push_back({
        .Id = owned.Id(),
        .MonsterId = owned.owner,
        .DamageType = owned.element,
        .SkillClass = owned.skill.SkillClass,
        .Time = owned.skill.Time,
        .DamageDelay = owned.skill.DamageDelay,
        .Interuptable = owned.skill.AnyHit,
        .Targetable = true,
        .Threshold = owned.skill.Clip,
        .ResourceID = "res_" + owned.skill.Name,
        .IsBoss = owned.isBoss,
        .InitialCooldown = owned.skill.FirstAfter,
        .SfxID = LowerName(owned.element) + (owned.skill.Lasts > 0 ? "_lasting" : ""),
        .Mark = owned.skill.Mark.value_or(""),
    });
  }
  return rows;
}

// The check for an effect comes first, because most of the expression needs its name, which must
// exist in Effects.txt.
bool Burns(const Lists& lists, const MonsterSkill& skill) {
  return skill.Effect && lists.EffectNamed(*skill.Effect).Type == config::SkillEffectType::DamageOverTime;
}

// A burn takes a fixed amount of life rather than a percentage, so it needs a row for every level. Effects are looked
// up by the level of the skill's row, so the skill needs these rows as well.
int Levels(const Lists& lists, const MonsterSkill& skill) {
  // Either reason is enough: a skill with a curve but no burn gets all levels, and so does a burn
  // whose direct damage never changes.
  return skill.Growth || Burns(lists, skill) ? monsterLevels : 1;
}

std::vector<config::MonsterSkillsRow> Skills(const Lists& lists) {
  std::vector<config::MonsterSkillsRow> rows;
  for (const OwnedSkill& owned : OwnedSkills(lists)) {
    // Without a curve the factor is 1, so a burning skill repeats the same multiplier at each
    // level. With a Damage of 2 and a curve at 1.5, the multiplier is 3.
    const std::optional<Curve> growth = owned.skill.Growth;
    for (int level = 1; level <= Levels(lists, owned.skill); ++level) {
      rows.push_back({
          .SkillGroupID = owned.Id(),
          .Level = level,
          .DamageMultiplier = owned.skill.Damage * (growth ? lists.curves.At(*growth, level) : 1),
          .CastSpeed = 1,
          .Cooldown = owned.skill.Cooldown,
          .Duration = owned.skill.Lasts,
          .Range = owned.skill.Range,
          .AreaType = owned.skill.Area,
          .AreaParam0 = owned.skill.P0,
          .AreaParam1 = owned.skill.P1,
      });
    }
  }
  return rows;
}

std::vector<config::PlayerSkillEffectsRow> SkillEffects(const Lists& lists) {
  // Shared by all burns, whoever owns the skill. With a BossBurn of 0.1 and a boss role whose
  // Damage is 4, a burn has an amount of 0.4 times the boss damage curve at its level.
  const float burnShare = lists.numbers.BossBurn * lists.Role(MonsterType::Boss).Damage;
  std::vector<config::PlayerSkillEffectsRow> rows;
  for (const OwnedSkill& owned : OwnedSkills(lists)) {
    if (!owned.skill.Effect) continue;
    const bool burns = Burns(lists, owned.skill);
    // The limit has to be the same as in Skills, so that each row of a skill finds its effect. If
    // the skill has a curve but doesn't burn, the rows differ only in their level.
    for (int level = 1; level <= Levels(lists, owned.skill); ++level) {
      rows.push_back({
          .SkillGroupID = owned.Id(),
          .EffectGroupID = "eff_" + *owned.skill.Effect,
          .SkillLevel = level,
          .Chance = 1,
          .Duration = owned.skill.For,
          .Amount = burns ? burnShare * lists.curves.BossDamage(level) : owned.skill.Amount,
      });
    }
  }
  return rows;
}

// These are the values of a role at each level. What sets a single creature apart is in
// MonsterParameters, as multipliers.
std::vector<config::MonsterBaseParametersRow> BaseParameters(const Lists& lists) {
  std::vector<config::MonsterBaseParametersRow> rows;
  for (int level = 1; level <= monsterLevels; ++level) {
    for (const MonsterRole& role : lists.roles) {
      // Bosses follow their own curves of life and damage, but share the one of experience with
      // all others.
      const bool isBoss = role.Type == MonsterType::Boss;
      rows.push_back({
          .Level = level,
          .Type = role.Type,
          .Life = role.Life * (isBoss ? lists.curves.BossLife(level) : lists.curves.MonsterLife(level)),
          .DamagePerSecond =
              role.Damage * (isBoss ? lists.curves.BossDamage(level) : lists.curves.MonsterDamage(level)),
          .Experience = role.Experience * lists.curves.KillExperience(level),
      });
    }
  }
  return rows;
}

// Works for monsters and bosses, which both have Resists and Fears. If both name the same element,
// Resists wins. Weakness is a positive number in the list and becomes a negative resistance here,
// and an element that is in neither gives 0.
template <class Creature>
float Resistance(const Creature& creature, DamageType element, const Numbers& numbers) {
  if (creature.Resists == element) return numbers.Resistance;
  return creature.Fears == element ? -numbers.Weakness : 0;
}

// Parameters uses this curve for the resistances, and MonsterParameters uses it to find the levels
// that need a new row. Both have to ask for the same curve, or changes would be missed.
Curve WeaknessOf(const Monster& monster) {
  return monster.Type == MonsterType::Heavy ? Curve::HeavyWeakness : Curve::SkillWeakness;
}

// `level` is the first one to which these parameters apply.
config::MonsterParametersRow Parameters(const Monster& monster, int level, const Lists& lists) {
  const Numbers& numbers = lists.numbers;
  const MonsterRole& role = lists.Role(monster.Type);
  // Only heavy monsters resist physical damage, and only they can't be pushed.
  const bool isHeavy = monster.Type == MonsterType::Heavy;
  const float skillWeakness = lists.curves.At(WeaknessOf(monster), level);
  // All skills deal elemental damage, and all attacks physical damage.
  const auto resistance = [&](DamageType element) {
    // The factor applies to the share of damage that gets through, not to the resistance. With a
    // resistance of 0.2 and a factor of 1.5, the share grows from 0.8 to 1.2, which makes the
    // resistance -0.2. A factor of 1 changes nothing.
    return 1 - (1 - Resistance(monster, element, numbers)) * skillWeakness;
  };
  return {
      .Id = monster.Id,
      .Level = level,
      .Type = monster.Type,
      .Class = monster.Class,
      .DamageMultiplier = monster.Damage,
      .LifeMultiplier = monster.Life,
      .ExperienceMultiplier = 1,
      .PhysicalDamageResistance = isHeavy ? numbers.HeavyResistance : 0,
      .FireDamageResistance = resistance(DamageType::Fire),
      .WaterDamageResistance = resistance(DamageType::Water),
      .EarthDamageResistance = resistance(DamageType::Earth),
      .AirDamageResistance = resistance(DamageType::Air),
      .CriticalStrikeChance = monster.Skill ? 0 : numbers.MonsterCriticalChance,  // or some heavy blows would kill
      .CriticalStrikeMultiplier = numbers.MonsterCriticalDamage,
      .AttackSpeed = 1,
      .MoveSpeed = Decimals(role.MoveSpeed * monster.Speed, 3),
      .VisionRange = role.VisionRange,
      .Radius = role.Radius,
      .MinScale = monster.MinScale,
      .MaxScale = monster.MaxScale,
      .CanBePushed = !isHeavy,
      .SendSfx = config::DamageSfxEnum::Iron,
      .ReceiveSfx = monster.ReceiveSfx,
      .SfxID = monster.Id,
      .ResourcesPath = "Monsters/" + monster.Id,
  };
}

// One row from level 1 is enough, because no weakness curve applies to bosses and nothing else
// here depends on the level. The row says Heavy although the role is Boss, so the role is passed
// in. Fields that aren't named, such as PhysicalDamageResistance and CanBePushed, keep the
// defaults of the row.
config::MonsterParametersRow Parameters(const Boss& boss, const MonsterRole& role, const Numbers& numbers) {
  return {
      .Id = boss.Id,
      .Level = 1,
      .Type = MonsterType::Heavy,
      .Class = config::MonsterClass::Special,  // with the class of ordinary monsters, it wouldn't be loaded
      .DamageMultiplier = boss.Damage,
      .LifeMultiplier = boss.Life,
      .ExperienceMultiplier = 1,
      .FireDamageResistance = Resistance(boss, DamageType::Fire, numbers),
      .WaterDamageResistance = Resistance(boss, DamageType::Water, numbers),
      .EarthDamageResistance = Resistance(boss, DamageType::Earth, numbers),
      .AirDamageResistance = Resistance(boss, DamageType::Air, numbers),
      .CriticalStrikeChance = numbers.MonsterCriticalChance,
      .CriticalStrikeMultiplier = numbers.MonsterCriticalDamage,
      .AttackSpeed = 1,
      .MoveSpeed = role.MoveSpeed,
      .VisionRange = role.VisionRange,
      .Radius = role.Radius,
      .MinScale = boss.Scale,
      .MaxScale = boss.Scale,
      .SendSfx = config::DamageSfxEnum::Iron,
      .ReceiveSfx = config::DamageSfxEnum::Gore,
      .SfxID = boss.Model,
      .ResourcesPath = "Monsters/" + boss.Model,
  };
}

std::vector<config::MonsterParametersRow> MonsterParameters(const Lists& lists) {
  std::vector<config::MonsterParametersRow> rows;
  for (const Monster& monster : lists.monsters) {
    const auto weakness = [&](int level) { return lists.curves.At(WeaknessOf(monster), level); };
    // A row applies until the next one of the same monster. If the curve stays at 1 up to level 9
    // and at 1.2 from level 10 on, there are rows for levels 1 and 10 only. Level 1 is tested
    // first, so the curve is never asked for level 0.
    for (int level = 1; level <= monsterLevels; ++level) {
      // Among these parameters, only the resistances depend on the level.
      if (level == 1 || weakness(level) != weakness(level - 1)) rows.push_back(Parameters(monster, level, lists));
    }
  }
  for (const Boss& boss : lists.bosses) rows.push_back(Parameters(boss, lists.Role(MonsterType::Boss), lists.numbers));
  return rows;
}

// Nothing but the level differs between these rows, yet each monster level gets its own.
std::vector<config::EliteMonstersMultipliersRow> Elites(const Lists& lists) {
  std::vector<config::EliteMonstersMultipliersRow> rows;
  for (int level = 1; level <= monsterLevels; ++level) {
    rows.push_back({
        .Level = level,
        .DamageMultiplier = lists.numbers.EliteDamage,
        .LifeMultiplier = lists.numbers.EliteLife,
        .ExperienceMultiplier = lists.numbers.EliteExperience,
        .LifeRegenerationPerSecond = 1,
        .PhysicalDamageResistance = 1,
        .FireDamageResistance = 1,
        .WaterDamageResistance = 1,
        .EarthDamageResistance = 1,
        .AirDamageResistance = 1,
        .CriticalStrikeChance = 1,
        .CriticalStrikeMultiplier = 1,
        .AttackSpeedMultiplier = 1,
        .MoveSpeedMultiplier = 1,
        .ScaleMultiplier = lists.numbers.EliteScale,
    });
  }
  return rows;
}

}  // namespace

void AddMonsterOrigins(const Lists& lists, Origins& origins) {
  const auto add = [&](const std::string& id, std::string_view list, int line, MonsterType type) {
    origins[id] = fmt::format("{}:{}", list, line);
    origins[AttackId(id)] = fmt::format("MonsterRoles.txt:{}", lists.Role(type).line);
  };
  for (const Listed<Monster>& monster : lists.monsters) add(monster.Id, "Monsters.txt", monster.line, monster.Type);
  for (const Listed<Boss>& boss : lists.bosses) add(boss.Id, "Bosses.txt", boss.line, MonsterType::Boss);
  // Owners that share a skill have different IDs, which all lead to the same line.
  for (const OwnedSkill& owned : OwnedSkills(lists))
    origins[owned.Id()] = fmt::format("MonsterSkills.txt:{}", owned.skill.line);
}

void MakeMonsters(const Lists& lists, config::TablesDocument& tables) {
  tables.MonsterAttacks = Attacks(lists);
  tables.MonsterSkillEffects = SkillEffects(lists);
  tables.MonsterSkillGroups = SkillGroups(lists);
  tables.MonsterSkills = Skills(lists);
  tables.EliteMonstersMultipliers = Elites(lists);
  tables.MonsterBaseParameters = BaseParameters(lists);
  tables.MonsterParameters = MonsterParameters(lists);
}

}  // namespace tables
