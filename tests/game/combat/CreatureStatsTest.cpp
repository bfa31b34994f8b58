/*
 * Checks how creatures turn base values, effects, gear and companions into final stats, and how
 * those stats decide the damage dealt and taken. Most tests build a Fighter from plain numbers, so
 * each expected value can be worked out by hand. Kinds, caps and maxima are set after construction
 * and count only once UpdateValues() has run again. Effects, gear and companions need no such call
 * from the test. A Blow supplies the strike and its payload wherever damage is calculated.
 */
#include "game/combat/HeroStats.h"
#include "game/combat/MonsterStats.h"
#include "game/model/items/Equipment.h"
#include "tests/game/config/SmallData.h"
#include "tests/support/ExpectLog.h"

using combat::CreatureStats;
using config::DamageType;
using config::ParameterEnum;
using config::ParameterTypeEnum;

namespace {

const engine::OrderedMap<std::string, std::vector<config::CompanionBuffsRow>> noBuffs;
const engine::OrderedMap<ParameterEnum, config::PlayerPowerRow> noPower;

// Only a ParameterEffect uses the type. The check at compile time lets effects without such a
// member be made here too, and for them the argument is ignored.
template <class Effect = combat::ParameterEffect>
std::shared_ptr<Effect> MakeEffect(float amount, float flat = 0, ParameterEnum type = ParameterEnum::Armour) {
  auto effect = std::make_shared<Effect>();
  effect->amount = amount;
  effect->flat = flat;
  if constexpr (std::is_same_v<Effect, combat::ParameterEffect>) effect->type = type;
  return effect;
}

// The keys are levels, the values are the amounts that count as 100% at that level.
std::shared_ptr<const std::map<int, float>> Maxima(std::map<int, float> values) {
  return std::make_shared<const std::map<int, float>>(std::move(values));
}

// A creature with exactly these values, whatever the tables say.
struct Fighter : combat::MonsterStats {
  // The values are added first and calculated once at the end, so the fighter is ready to use
  // unless a test changes its settings.
  explicit Fighter(std::initializer_list<std::pair<ParameterEnum, float>> values) {
    for (auto [type, value] : values) AddParameterValue(type, value);
    UpdateValues();
  }
};

// The table has a row for level 1 only, so a test has to set the sharpness to 1 to get the factor.
config::Tables Sharpening(float factor) {
  return config::SmallTables([&](auto& data) { Fill(data.Sharpening, {{.Level = 1, .Result = factor}}); });
}

// The strike points to the payload beside it. A copied Blow would still point to the payload of
// the first one, so tests use each Blow in place. Changing blow.payload later also changes what
// the strike sees.
struct Blow {
  combat::Payload payload;
  combat::Strike strike;
  Blow(DamageType type, float damage, bool isCrit = false, float critMultiplier = 1) {
    payload.damageType = type;
    strike = {nullptr, &payload, damage, isCrit, critMultiplier};
  }
};

}  // namespace

TEST(CreatureStatsTest, BonusesAddUpAndPenaltiesMultiply) {
  // Flat bonuses are added before the factors apply: (10 + 5) * (1 + 0.2 + 0.3) = 22.5. Two
  // penalties give 10 * 0.5 * 0.5 = 2.5, and a penalty with a bonus gives 10 * 0.5 * 1.2 = 6. A
  // negative factor ends at 0, not at -10.
  const struct {
    std::vector<std::pair<float, float>> effects;  // factor, flat bonus
    float armour;                                  // from a base of 10
  } cases[] = {
      {{{1.2f, 5}, {1.3f, 0}}, 22.5f}, {{{0.5f, 0}, {0.5f, 0}}, 2.5f}, {{{0.5f, 0}, {1.2f, 0}}, 6}, {{{-1, 0}}, 0}};
  for (const auto& [effects, armour] : cases) {
    Fighter fighter{{ParameterEnum::Armour, 10}};
    for (auto [amount, flat] : effects) fighter.AddEffect(MakeEffect(amount, flat));
    EXPECT_FLOAT_EQ(fighter.Flat(ParameterEnum::Armour), armour);
  }
}

TEST(CreatureStatsTest, MovementEffectsMultiplyAndCanBeRemoved) {
  Fighter fighter{};
  fighter.baseMovementSpeed = 4;
  const auto slow = MakeEffect<combat::MovementSpeedEffect>(0.5f);
  fighter.AddEffect(slow);
  fighter.AddEffect(MakeEffect<combat::MovementSpeedEffect>(0.8f));
  EXPECT_NEAR(fighter.MovementSpeed(), 1.6f, 1e-4f);
  // The effect is found by the object itself, which is why the test keeps it. The speed goes from
  // 4 * 0.5 * 0.8 = 1.6 back to 4 * 0.8 = 3.2.
  fighter.RemoveEffect(*slow);
  EXPECT_NEAR(fighter.MovementSpeed(), 3.2f, 1e-4f);
}

TEST(CreatureStatsTest, CompositeStatsAreFractionsOfTheLevelsMaximum) {
  // The cap is in percent. Without one, the result is at most 0.9.
  const struct {
    // The fighter is at level 1, where the maximum is 200: 50 / 200 = 0.25. 300 / 200 = 1.5 is
    // above both limits, so it ends at 0.75 with the cap and at 0.9 when the cap is 0.
    float flat, cap, result;
  } cases[] = {{50, 75, 0.25f}, {300, 75, 0.75f}, {300, 0, 0.9f}};
  for (auto [flat, cap, result] : cases) {
    Fighter fighter{{ParameterEnum::Evasion, flat}};
    fighter.SetKind(ParameterEnum::Evasion, ParameterTypeEnum::Composite);
    fighter.SetCap(ParameterEnum::Evasion, cap);
    fighter.SetFullValues(ParameterEnum::Evasion, Maxima({{1, 200}, {2, 400}}));
    fighter.UpdateValues();
    EXPECT_FLOAT_EQ(fighter.Result(ParameterEnum::Evasion), result) << flat << " capped at " << cap;
  }
}

// The speed multiplier is the attack speed / (1 - haste). Haste is capped at 0.99.
TEST(CreatureStatsTest, HasteAndCooldownReductionChangeTheSpeeds) {
  const struct {
    // In the last case, haste 1 would divide by zero. The cap makes it 1 / (1 - 0.99) = 100.
    // Cooldown reduction has no such limit here, so 1 leaves no cooldown.
    float haste, attackSpeed, reduction, speedMultiplier, cooldown;
  } cases[] = {{0, 1, 0, 1, 1}, {0.5f, 1.2f, 0.25f, 2.4f, 0.75f}, {1, 1, 1, 100, 0}};
  for (const auto& [haste, attackSpeed, reduction, speedMultiplier, cooldown] : cases) {
    const Fighter fighter{{ParameterEnum::Haste, haste},
                          {ParameterEnum::AttackSpeed, attackSpeed},
                          {ParameterEnum::CooldownReduction, reduction}};
    EXPECT_NEAR(fighter.GetAttackSpeedMultiplier(), speedMultiplier, 0.001f);
    EXPECT_FLOAT_EQ(fighter.GetSkillCooldownMultiplier(), cooldown);
  }
}

// Stats are fractions of a maximum that depends on the level. For monsters, it's the level of the location, and values
// below 1 are fractions already.
TEST(CreatureStatsTest, HeroStatsDependOnTheHerosOwnLevel) {
  // Both levels are set for both creatures, so the result shows which one was used: 100 belongs to
  // the location's level 1 and 200 to the creature's own level 5.
  const auto prepare = [](CreatureStats& creature) {
    creature.SetKind(ParameterEnum::CriticalStrikeMultiplier, ParameterTypeEnum::Composite);
    creature.SetFullValues(ParameterEnum::CriticalStrikeMultiplier, Maxima({{1, 100}, {5, 200}}));
    creature.locationLevel = 1;
    creature.level = 5;
    creature.UpdateValues();
    return creature.Result(ParameterEnum::CriticalStrikeMultiplier);
  };
  const struct {
    float flat, monster, hero;
  } cases[] = {{50, 50 / 100.0f, 50 / 200.0f}, {0.05f, 0.05f, 0.05f / 200}};
  for (const auto& [flat, ofMonster, ofHero] : cases) {
    combat::MonsterStats monster;
    monster.AddParameterValue(ParameterEnum::CriticalStrikeMultiplier, flat);
    EXPECT_FLOAT_EQ(prepare(monster), ofMonster);
    combat::HeroStats hero({noBuffs, noPower});
    hero.AddCriticalMultiplierParameter(flat);  // no other stat of a hero can be set directly
    EXPECT_FLOAT_EQ(prepare(hero), ofHero);
  }
}

TEST(CreatureStatsTest, LevelOutsideTheTableIsClampedAndLogged) {
  Fighter fighter{{ParameterEnum::Evasion, 100}};
  fighter.locationLevel = 30;
  fighter.SetKind(ParameterEnum::Evasion, ParameterTypeEnum::Composite);
  fighter.SetFullValues(ParameterEnum::Evasion, Maxima({{1, 100}, {25, 400}}));
  // The message comes from UpdateValues(), so it has to be expected before that call. The result
  // is 100 / 400, with the maximum of level 25.
  ExpectLog("ParameterMax has no Evasion for level 30. Level 25 is used instead.");
  fighter.UpdateValues();
  EXPECT_FLOAT_EQ(fighter.Result(ParameterEnum::Evasion), 0.25f);
}

TEST(CreatureStatsTest, DamageIsReducedByArmourThenResistances) {
  // Penetration scales a resistance instead of being subtracted from it: 0.5 * (1 - 0.5) leaves
  // 0.25, so the victim takes 0.75 of the damage. A weakness of -0.25 becomes -0.125 and raises
  // the damage by 1.125.
  const Fighter piercing{{ParameterEnum::PhysicalResistancePenetration, 0.5f},
                         {ParameterEnum::MagicResistancePenetration, 0.5f}};
  const struct {
    const char* why;
    DamageType type;
    float fireResistance, taken;  // damage out of 100
  } cases[] = {
      {"half of the resistance is penetrated", DamageType::Physical, 0.5f, 100 * 0.8f * 0.75f},
      {"magic and fire resistance both apply", DamageType::Fire, 0.5f, 100 * 0.8f * 0.75f * 0.75f},
      {"penetration also halves a weakness", DamageType::Fire, -0.25f, 100 * 0.8f * 0.75f * 1.125f},
      {"only armour protects from this type", DamageType::Critical, 0.5f, 100 * 0.8f},
  };
  for (const auto& [why, type, fireResistance, taken] : cases) {
    Fighter victim{{ParameterEnum::Armour, 0.2f},
                   {ParameterEnum::PhysicalResistance, 0.5f},
                   {ParameterEnum::MagicResistance, 0.5f}};
    victim.fireDamageResistance = fireResistance;
    victim.UpdateValues();
    // The fighters have no evasion or accuracy, so chance doesn't matter here. The generator is
    // only needed for the call.
    engine::Random random(1);
    EXPECT_FLOAT_EQ(victim.GetDamageTaken(Blow(type, 100).strike, &piercing, random).damage, taken) << why;
  }
}

TEST(CreatureStatsTest, MissesAndCancelledCriticalHitsAffectOneTarget) {
  const Fighter nimble{{ParameterEnum::Evasion, 1}}, tough{{ParameterEnum::Resilience, 1}}, plain{};
  const Fighter blind{}, sharp{{ParameterEnum::Accuracy, 1}};
  engine::Random random(1);
  // The damage already includes the critical multiplier, so a target that cancels the critical hit
  // takes 250 / 2.5 = 100.
  const Blow blow(DamageType::Fire, 250, true, 2.5f);

  EXPECT_EQ(nimble.GetDamageTaken(blow.strike, &blind, random).damage, 0);
  EXPECT_EQ(nimble.GetDamageTaken(blow.strike, &sharp, random).damage, 250);
  EXPECT_EQ(nimble.GetDamageTaken(blow.strike, nullptr, random).damage, 250)
      << "an attack without an attacker can't miss";
  EXPECT_EQ(tough.GetDamageTaken(blow.strike, &blind, random).damage, 100);
  // The strike is shared by its targets. This one comes after a miss and a cancelled critical hit
  // and must still take the full damage.
  const combat::Hit next = plain.GetDamageTaken(blow.strike, &blind, random);
  EXPECT_EQ(next.damage, 250);
  EXPECT_TRUE(next.isCrit);
  EXPECT_EQ(next.damageType, DamageType::Fire);
}

TEST(CreatureStatsTest, DamageFollowsFromStatsAndDuration) {
  engine::Random random(1);
  Blow blow(DamageType::Physical, 0);
  Fighter monster{{ParameterEnum::DamagePerSecond, 10}};
  monster.SetAttackDamage(blow.strike, 1.2f, random);
  EXPECT_FLOAT_EQ(blow.strike.damage, 10 * 1.2f);

  blow.payload.baseDamage = 2;
  // Skills can have several strikes, so they are passed as a range, here with one element.
  monster.SetSkillDamage({&blow.strike, 1}, 1.5f, random);
  EXPECT_FLOAT_EQ(blow.strike.damage, 10 * 1.5f * 2) << "for skills, the base damage is a factor";
  monster.SetAttackDamage(blow.strike, 1.5f, random);
  EXPECT_FLOAT_EQ(blow.strike.damage, 2) << "for a monster's attacks, it replaces the damage";

  Fighter lucky{{ParameterEnum::DamagePerSecond, 10},
                {ParameterEnum::CriticalStrikeChance, 1},
                {ParameterEnum::CriticalStrikeMultiplier, 1.5f}};
  // With a base damage of 2, the monster's attack above ignored its stats. 0 brings them back.
  blow.payload.baseDamage = 0;
  lucky.SetAttackDamage(blow.strike, 1, random);
  EXPECT_TRUE(blow.strike.isCrit);
  EXPECT_FLOAT_EQ(blow.strike.damage, 10 + 10 * 1.5f) << "a critical hit adds to the damage";
}

TEST(HeroStatsTest, HeroStatsCombineGearAttributesAndCompanion) {
  engine::OrderedMap<std::string, std::vector<config::CompanionBuffsRow>> buffs;
  buffs.Add("drake", {{.Type = ParameterEnum::Armour, .Value = 20}});
  engine::OrderedMap<ParameterEnum, config::PlayerPowerRow> power;
  // A stat adds its value times the multiplier to the power. The type None counts in the total
  // only, not in the value for Defence.
  power.Add(ParameterEnum::Armour, {.Type = config::PowerTypeEnum::Defence, .Multiplier = 2});
  power.Add(ParameterEnum::Life, {.Type = config::PowerTypeEnum::None, .Multiplier = 0.5f});

  combat::HeroStats hero({buffs, power});
  constexpr int level = 1;
  hero.AddAttributeBaseValue(config::AttributeEnum::Endurance, level, 10);
  hero.AddModLink(ParameterEnum::Life, config::AttributeEnum::Endurance, 5);
  const config::Tables tables = Sharpening(1.5f);
  model::Equipment worn(tables);
  auto helmet = std::make_shared<model::Gear>();
  helmet->implicit = {ParameterEnum::Armour, 8};
  helmet->attributes = {{config::AttributeEnum::Endurance, 2}};
  worn.At(config::GearTypeEnum::Helmet).PlaceItem(helmet);
  worn.At(config::GearTypeEnum::Helmet).sharpness.SetValue(1);
  hero.UpdateGear(worn);
  EXPECT_EQ(hero.MaximumLife(), (10 + 2) * 5) << "sharpening doesn't raise attributes";
  EXPECT_EQ(hero.Flat(ParameterEnum::Armour), 8 * 1.5f);

  hero.AddEffect(MakeEffect(2));
  hero.SetCompanion("drake");
  // The effect doubles the armour from gear to 24, and the companion's 20 is added afterwards.
  EXPECT_EQ(hero.Flat(ParameterEnum::Armour), 44) << "effects don't scale the companion's bonus";
  // Armour gives 44 * 2 = 88 and life 60 * 0.5 = 30.
  EXPECT_EQ(hero.GetPowerValue(), 118);
  EXPECT_EQ(hero.GetPowerValue(config::PowerTypeEnum::Defence), 88);
}

TEST(HeroStatsTest, ChangingTheMaximumLifeKeepsThePercentage) {
  engine::OrderedMap<std::string, std::vector<config::CompanionBuffsRow>> buffs;
  buffs.Add("drake", {{.Type = ParameterEnum::Life, .Value = 300}});
  combat::HeroStats hero({buffs, noPower});
  const config::Tables tables = Sharpening(1);
  model::Equipment worn(tables);
  auto helmet = std::make_shared<model::Gear>();
  helmet->implicit = {ParameterEnum::Life, 100};
  const auto change = [&](std::shared_ptr<model::Gear> piece) {
    worn.At(config::GearTypeEnum::Helmet).PlaceItem(std::move(piece));
    hero.UpdateGear(worn);
  };
  auto cap = std::make_shared<model::Gear>();
  cap->implicit = {ParameterEnum::Life, 20};

  change(helmet);
  // The hero stores the damage taken, not the life left, so it has to be scaled whenever the
  // maximum changes. Here 60 of 100 is taken, and with the cap's maximum of 20 it becomes 12,
  // which leaves 8.
  hero.damageTaken = 60;
  change(cap);
  EXPECT_FLOAT_EQ(hero.CurrentLife(), 8) << "the same fraction of the maximum";
  change(helmet);
  EXPECT_FLOAT_EQ(hero.CurrentLife(), 40) << "it doesn't heal the hero either";
  hero.SetCompanion("drake");
  // The maximum is now 100 + 300, and 40% of it is 160.
  EXPECT_FLOAT_EQ(hero.CurrentLife(), 160);
  hero.SetCompanion("");
  const auto vigour = MakeEffect(3, 0, ParameterEnum::Life);
  hero.AddEffect(vigour);
  // The companion's bonus is gone and the effect triples the 100 of the helmet, so 40% is 120.
  EXPECT_FLOAT_EQ(hero.CurrentLife(), 120);
  hero.RemoveEffect(*vigour);
  EXPECT_FLOAT_EQ(hero.CurrentLife(), 40);
  hero.damageTaken = 100;
  change(cap);
  EXPECT_EQ(hero.CurrentLife(), 0) << "the dead stay dead";
}
