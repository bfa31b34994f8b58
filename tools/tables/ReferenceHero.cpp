/*
 * Estimates from the tables alone how well a hero of some level fights, and how long levels and
 * bosses take. HeroParameters adds up base attributes, gear and gems, then turns attributes into
 * flat parameters; ReferenceHero::At combines these with the damage of up to three skills.
 * SpentGold serves both the gem budget and SpentFraction, so the two agree on what upgrades cost.
 * The tables used here must be present, as they are dereferenced without a check, and a row that
 * Find can't locate ends the calculation with an exception.
 */
#include "tools/tables/ReferenceHero.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "tools/tables/Curves.h"
#include "tools/tables/SkillRules.h"

namespace tables {

using namespace config;

namespace {

// The result refers to a row inside the table, so it is valid only as long as the table is
// unchanged. If several rows match, the first one counts.
template <class Row, class Matches>
const Row& Find(const Table<Row>& table, Matches matches) {
  const auto found = std::ranges::find_if(*table, matches);
  if (found == table->end()) throw std::runtime_error("A row needed to calculate the reference hero is missing");
  return *found;
}

// Takes the highest result among the unlocked steps, so the order of the rows doesn't matter.
// Before the first step the factor is 1, which leaves the gear as it is.
float UnlockedSharpening(int level, const TablesDocument& tables) {
  float factor = 1;
  for (const SharpeningRow& step : *tables.Sharpening) {
    if (step.RequiredLevel <= level) factor = std::max(factor, step.Result);
  }
  return factor;
}

// Counts what unlocks at exactly this level, not below it, so callers can add up a range of levels
// without counting a step twice.
float SpentGold(int level, const TablesDocument& tables) {
  float gold = 0;
  for (const SharpeningRow& step : *tables.Sharpening) {
    if (step.RequiredLevel == level) gold += static_cast<float>(8 * step.Gold);
  }
  // One skill stands for all three: MakeSkills gives every skill the same upgrade levels and
  // prices. If prices came to differ by skill, this would have to add up the chosen ones.
  const std::string& anySkill = tables.PlayerSkillLeveling->front().SkillGroupID;
  for (const PlayerSkillLevelingRow& step : *tables.PlayerSkillLeveling) {
    if (step.SkillGroupID == anySkill && step.UnlockLevel == level) gold += static_cast<float>(3 * step.UnlockPrice);
  }
  return gold;
}

// The expected number of attempts. Each failure raises the chance, and the last attempt always succeeds.
float TriesFor(const GemsRow& gem) {
  float tries = 0, allFailed = 1;  // allFailed: probability that every attempt so far has failed
  for (int failed = 0; failed <= gem.Count; ++failed) {
    // Attempt n takes place only if all before it failed, so the sum of these probabilities is the
    // expected number. With Count 2, Chance 0.5 and AddChance 0.25 it is 1 + 0.5 + 0.5 * 0.25 =
    // 1.625.
    tries += allFailed;
    // The limit keeps the probability from turning negative once the raised chance exceeds 1.
    allFailed *= std::max(0.0f, 1 - gem.Chance - gem.AddChance * static_cast<float>(failed));
  }
  return tries;
}

// The total attributes from gems in all open sockets, if the gold left over since the first socket is spent evenly on
// them.
float GemAttributes(int level, const Curves& curves, const TablesDocument& tables) {
  float gold = 0;
  int sockets = 0, first = heroLevels;
  for (const SocketUnlockLevelRow& slot : *tables.SocketUnlockLevel) {
    first = std::min(first, slot.Slot1);
    for (int unlock : {slot.Slot1, slot.Slot2, slot.Slot3, slot.Slot4}) sockets += unlock <= level;
  }
  // Without sockets there is nothing to divide the gold by.
  if (sockets == 0) return 0;
  for (int earlier = first; earlier <= level; ++earlier)
    gold += curves.GoldPerLevel(earlier) - SpentGold(earlier, tables);

  float goldPerSocket = gold / static_cast<float>(sockets);
  float attribute = tables.Gems->front().Attribute;
  // Gems are bought in table order, one step after another, and the step that the gold doesn't
  // cover counts in part. With attributes 10, 20, 40, prices 100 and 300 for the last two, and 250
  // gold, the first step gives 20, and the remaining 150 pay half of the next: 30. The gold is
  // then negative, which ends the loop. The first gem costs nothing here.
  for (size_t i = 1; i < tables.Gems->size() && goldPerSocket > 0; ++i) {
    const GemsRow& next = tables.Gems->at(i);
    const float price = static_cast<float>(next.Cost) * TriesFor(next);
    attribute += std::min(1.0f, goldPerSocket / price) * (next.Attribute - attribute);
    goldPerSocket -= price;
  }
  return attribute * static_cast<float>(sockets);
}

// The parameters of the reference hero: flat values, and the percentages that the game calculates from them.
class HeroParameters {
 public:
  HeroParameters(int level, PlayerClass hero, const Curves& curves, const TablesDocument& tables)
      : level(level), tables(tables) {
    const auto isRare = [](const auto& row) { return row.Rarity == RarityEnum::Rare; };
    // The attributes of a piece are spread evenly over the four kinds: with a Count of 2, each
    // kind gets half of the gear's Attribute.
    const auto attributeFraction = static_cast<float>(Find(tables.CountOfAttributes, isRare).Count) / 4;
    const float implicit = Find(tables.ImplicitParameterPenalty, isRare).Value * UnlockedSharpening(level, tables);

    const AttributesBaseRow& base =
        Find(tables.AttributesBase, [&](const auto& row) { return row.Class == hero && row.Level == level; });
    std::map<AttributeEnum, float> attributes{{AttributeEnum::Strength, base.Strength},
                                              {AttributeEnum::Dexterity, base.Dexterity},
                                              {AttributeEnum::Intelligence, base.Intelligence},
                                              {AttributeEnum::Endurance, base.Endurance}};
    for (const EquipmentModsRow& gear : *tables.EquipmentMods) {
      if (gear.Level != level) continue;
      flat[gear.Type] += gear.Parameter * implicit;
      for (auto& [attribute, value] : attributes) value += gear.Attribute * attributeFraction;
    }
    const float gems = GemAttributes(level, curves, tables);
    for (auto& [attribute, value] : attributes) value += gems / 4;
    // Has to follow gear and gems, because it converts the finished attributes. An earlier
    // conversion would miss their share.
    for (const LinkedModsRow& link : *tables.LinkedMods)
      flat[link.Parameter] += link.Multiplier * attributes[link.Attribute];
  }

  // A parameter that nothing has added to is inserted as 0, which is why this method can't be
  // const.
  float Flat(ParameterEnum parameter) { return flat[parameter]; }

  float Fraction(ParameterEnum parameter) {
    const ParameterMaxRow& all = Find(tables.ParameterMax, [&](const auto& row) { return row.Level == level; });
    float maximum = 1;
    // The maximum is in the column named like the parameter, so the names of the enumeration and
    // of the columns must match. Without such a column the divisor stays 1.
    ParameterMaxRow::Members(all, [&](std::string_view name, float value) {
      if (name == engine::NameOf(parameter)) maximum = value;
    });
    const auto matches = [&](const auto& row) { return row.Parameter == parameter; };
    // For example, 150 of a maximum of 300 is 0.5, but a limit of 40 percent reduces it to 0.4.
    return std::min(flat[parameter] / maximum, Find(tables.ParameterPercentMax, matches).Value / 100);
  }

 private:
  int level;
  const TablesDocument& tables;
  std::map<ParameterEnum, float> flat;
};

struct SkillUse {
  float damage = 0;  // per second
  float time = 0;    // fraction of the fight during which the hero can't use basic attacks
};

SkillUse UseOf(const PlayerSkillGroupsRow& skill, int level, float cooldownFactor, const TablesDocument& tables) {
  // Upgrades start at level 2, so a skill without any unlocked upgrade has level 1.
  int skillLevel = 1;
  for (const PlayerSkillLevelingRow& step : *tables.PlayerSkillLeveling) {
    if (step.SkillGroupID == skill.SkillGroupID && step.UnlockLevel <= level)
      skillLevel = std::max(skillLevel, step.Level);
  }
  const PlayerSkillsRow& row = Find(tables.PlayerSkills, [&](const auto& one) {
    return one.SkillGroupID == skill.SkillGroupID && one.SkillLevel == skillLevel;
  });
  const PlayerAttackAnimationsRow& animation =
      Find(tables.PlayerAttackAnimations, [&](const auto& one) { return one.AnimationID == skill.AnimationID; });
  const float useTime = std::max(animation.Time, row.Duration);
  // The cooldown is counted from the end of the use. With a cooldown of 8, a factor of 0.75 and a
  // use of 3 seconds, the interval is 9; a MeleeAura hits 3 times in it, so 30 damage per hit
  // gives 90 / 9 = 10 per second, and a third of the time is taken.
  const float interval = row.Cooldown * cooldownFactor + useTime;
  return {row.DamageAmount * static_cast<float>(HitCount(skill.SkillClass, row.Duration)) / interval,
          useTime / interval};
}

std::vector<PlayerSkillGroupsRow> FirstSkills(int level, PlayerClass hero, const TablesDocument& tables) {
  std::vector<PlayerSkillGroupsRow> skills;
  std::ranges::copy_if(*tables.PlayerSkillGroups, std::back_inserter(skills), [&](const PlayerSkillGroupsRow& skill) {
    return skill.PlayerClass == hero && skill.UnlockLevel <= level;
  });
  // Sorted before the cut, so that the skills unlocked earliest remain. A hero of a low level may
  // have fewer than three.
  std::ranges::sort(skills, {}, &PlayerSkillGroupsRow::UnlockLevel);
  if (skills.size() > 3) skills.resize(3);
  return skills;
}

const MonsterBaseParametersRow& Base(int level, MonsterType type, const TablesDocument& tables) {
  return Find(tables.MonsterBaseParameters, [&](const auto& row) { return row.Level == level && row.Type == type; });
}

}  // namespace

ReferenceHero ReferenceHero::At(int level, PlayerClass hero, const Curves& curves, const TablesDocument& tables) {
  HeroParameters parameters(level, hero, curves, tables);
  const float cooldownFactor = 1 - parameters.Fraction(ParameterEnum::CooldownReduction);
  SkillUse skills;
  for (const PlayerSkillGroupsRow& skill : FirstSkills(level, hero, tables)) {
    const SkillUse use = UseOf(skill, level, cooldownFactor, tables);
    skills.damage += use.damage;
    skills.time += use.time;
  }

  const float damage = parameters.Flat(ParameterEnum::DamagePerSecond);
  // Haste shortens the time between attacks, so it divides: 100 damage with 0.2 haste is 125 per
  // second, and skills that take 0.4 of the time leave 75.
  const float attacks = damage / (1 - parameters.Fraction(ParameterEnum::Haste)) * (1 - skills.time);
  const float magic = skills.damage * (1 + parameters.Fraction(ParameterEnum::AbilityPower));
  const float critical =
      1 + parameters.Fraction(ParameterEnum::CriticalStrikeChance);  // critical hits do double damage
  return {parameters.Flat(ParameterEnum::Life), damage, (attacks + magic) * critical};
}

float HoursTo(int level, const Curves& curves, const TablesDocument& tables) {
  float minutes = 0;
  for (int past = 1; past < level; ++past) {
    const auto row = static_cast<size_t>(past);
    // Total is cumulative, so the difference of neighbouring rows is what one level requires. Row
    // 0 belongs to level 1, and `at` throws if the table is too short.
    const float experience = tables.Leveling->at(row).Total - tables.Leveling->at(row - 1).Total;
    minutes +=
        experience / (curves.At(Curve::KillsPerMinute, past) * Base(past, MonsterType::Melee, tables).Experience);
  }
  return minutes / 60;
}

float BossSeconds(int level, PlayerClass hero, const Curves& curves, const TablesDocument& tables) {
  return Base(level, MonsterType::Boss, tables).Life / ReferenceHero::At(level, hero, curves, tables).damageInFight;
}

float SpentFraction(int level, const Curves& curves, const TablesDocument& tables) {
  float spent = 0, earned = 0;
  // Six levels hold whole cycles of both two and three, so the fraction doesn't jump with the
  // level at which the range starts.
  for (int past = level - 5; past <= level; ++past) {  // improvements unlock every second or third level
    spent += SpentGold(past, tables);
    earned += curves.GoldPerLevel(past);
  }
  return spent / earned;
}

}  // namespace tables
