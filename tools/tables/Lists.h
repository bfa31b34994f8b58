/*
 * Describes a line of each list as a struct, and gathers the lists, the numbers and the curves in
 * Lists, from which the tables are made. MEMBERS names the fields for code that goes through them
 * generically. Lines refer to each other by ID, name or type, and the finders of Lists resolve
 * this: a monster leads to its role and its skill, and the skill to its effect.
 */
#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/core/Record.h"
#include "game/config/DamageType.h"
#include "game/config/GearType.h"
#include "game/config/HeroRecords.h"
#include "game/config/MonsterType.h"
#include "game/config/Parameters.h"
#include "game/config/PlayerClass.h"
#include "game/config/SkillClass.h"
#include "game/config/Theme.h"
#include "tools/tables/Curves.h"
#include "tools/tables/Numbers.h"
#include "tools/tables/TableFile.h"

// The lists in content/tables/lists have one line per monster, boss or skill, from which rows of several tables are
// made. The columns are explained at the top of each file, and CheckLists.cpp says what they may contain.
namespace tables {

// The order of the lines matters: after the first dungeons, heroes go through the places in this
// order, and only monsters from the last place can bring the chest with the king's gems. A dungeon
// may take its Id and Theme from one place, and its monsters and boss from another.
struct Place {
  std::string Id;
  config::Theme Theme{};
  std::string Monsters0, Monsters1, Monsters2, Boss;
  MEMBERS(Id, Theme, Monsters0, Monsters1, Monsters2, Boss)
};

// Both are IDs of places.
struct FirstDungeon {
  std::string Place, Monsters;
  MEMBERS(Place, Monsters)
};

// What all monsters of a type have in common. Bosses need a line as well, with the type Boss.
// Life, Damage and Experience are factors of the curves, so a Life of 2 gives 300 where the curve
// is at 150.
struct MonsterRole {
  config::MonsterType Type{};
  float Life = 0, Damage = 0, Experience = 0, Radius = 0, MoveSpeed = 0, VisionRange = 0, Time = 0, DamageDelay = 0;
  float Range = 0;
  config::AreaTypeEnum Area{};
  float P0 = 0, P1 = 0;
  MEMBERS(Type, Life, Damage, Experience, Radius, MoveSpeed, VisionRange, Time, DamageDelay, Range, Area, P0, P1)
};

struct Monster {
  std::string Id;
  config::MonsterClass Class{};
  config::MonsterType Type{};
  // Factors on top of those of the role, so 1 leaves its values as they are.
  float Life = 1, Damage = 1, Speed = 1;
  config::DamageType Element{};
  // An empty value equals no element, so it neither adds nor takes away resistance.
  std::optional<config::DamageType> Resists, Fears;
  float MinScale = 1, MaxScale = 1;
  config::DamageSfxEnum ReceiveSfx{};
  std::optional<std::string> Skill;
  MEMBERS(Id, Class, Type, Life, Damage, Speed, Element, Resists, Fears, MinScale, MaxScale, ReceiveSfx, Skill)
};

// There is no type, because all bosses share one role. Model selects the resources and sounds, so
// it can differ from the Id.
struct Boss {
  std::string Id, Model;
  float Life = 1, Damage = 1;
  config::DamageType Element{};
  std::optional<config::DamageType> Resists, Fears;
  std::string Skill;
  float Scale = 1;
  MEMBERS(Id, Model, Life, Damage, Element, Resists, Fears, Skill, Scale)
};

// Several creatures can share one line, since the IDs in the tables also contain the owner.
struct MonsterSkill {
  std::string Name;
  config::SkillClassEnum SkillClass{};
  int Clip = 0;
  float Time = 0, DamageDelay = 0, FirstAfter = 0, Cooldown = 0, Lasts = 0, Range = 0;
  config::AreaTypeEnum Area{};
  float P0 = 0, P1 = 0, Damage = 0;
  // With a curve, the skill gets a row for every monster level. Without one, it has a single row,
  // unless its effect is damage over time.
  std::optional<Curve> Growth;  // factor of the damage at each level
  std::optional<std::string> Effect;
  // These belong to the effect. For damage over time, Amount is ignored and calculated from the
  // damage of bosses.
  float For = 0, Amount = 0;
  std::optional<std::string> Mark;
  bool AnyHit = false;
  MEMBERS(Name, SkillClass, Clip, Time, DamageDelay, FirstAfter, Cooldown, Lasts, Range, Area, P0, P1, Damage, Growth,
          Effect, For, Amount, Mark, AnyHit)
};

struct Effect {
  std::string Name;
  config::SkillEffectType Type{};
  bool IsSelf = false;
  float Amount = 0, Flat = 0;
  MEMBERS(Name, Type, IsSelf, Amount, Flat)
};

struct Skill {
  config::PlayerClass Hero{};
  config::DamageType Element{};
  int Place = 0, Level = 0, Points = 0;
  config::SkillClassEnum SkillClass{};
  float Range = 0;
  config::AreaTypeEnum Area{};
  float P0 = 0, P1 = 0, P2 = 0, Damage = 0, Cooldown = 0, Lasts = 0;
  std::optional<std::string> Effect;
  float For = 0, JumpRange = 0;
  int Jumps = 0, JumpLength = 0;
  std::string Animation;
  MEMBERS(Hero, Element, Place, Level, Points, SkillClass, Range, Area, P0, P1, P2, Damage, Cooldown, Lasts, Effect,
          For, JumpRange, Jumps, JumpLength, Animation)
};

struct GearSlot {
  config::GearTypeEnum Slot{};
  float Price = 0;
  config::FrameEnum Frame{};
  int Clothes = 0, Leather = 0, Wood = 0, Metal = 0;
  config::ParameterEnum Type{};
  float Parameter = 0, Attribute = 0;
  MEMBERS(Slot, Price, Frame, Clothes, Leather, Wood, Metal, Type, Parameter, Attribute)
};

// The attributes before they are multiplied by the gear power of a level.
struct Hero {
  config::PlayerClass Class{};
  float Strength = 0, Dexterity = 0, Intelligence = 0, Endurance = 0;
  MEMBERS(Class, Strength, Dexterity, Intelligence, Endurance)
};

// Ten floors in a row share a team, then the next line follows, and after the last line the first
// one again.
struct TowerTeam {
  config::Theme Theme{};
  std::string MonstersMelee, MonstersRange, MonstersHeavy, MonstersZerg;
  MEMBERS(Theme, MonstersMelee, MonstersRange, MonstersHeavy, MonstersZerg)
};

// Changes with every floor and starts over after the last line. On the very first floor, both
// multipliers are replaced by values from Numbers.
struct TowerPack {
  int MeleeAmount = 0, RangeAmount = 0, HeavyAmount = 0, ZergAmount = 0;
  float HpMultiplier = 0, DpsMultiplier = 0;
  MEMBERS(MeleeAmount, RangeAmount, HeavyAmount, ZergAmount, HpMultiplier, DpsMultiplier)
};

struct Lists {
  // Throws if a value can't be read. CheckLists finds all other mistakes.
  explicit Lists(const std::filesystem::path& folder);

  // CheckLists makes sure that these exist.
  const Listed<Place>& PlaceNamed(const std::string& id) const;
  const Listed<MonsterRole>& Role(config::MonsterType type) const;
  const Listed<MonsterSkill>& SkillNamed(const std::string& name) const;
  const Effect& EffectNamed(const std::string& name) const;

  // The finders return references into these lists, so the results must not outlive them.
  Numbers numbers;
  List<Place> places;
  List<FirstDungeon> firstDungeons;
  List<MonsterRole> roles;
  List<Monster> monsters;
  List<Boss> bosses;
  List<MonsterSkill> monsterSkills;
  List<Effect> effects;
  List<Skill> skills;
  List<GearSlot> slots;
  List<Hero> heroes;
  List<config::ParameterMaxRow> parameterMax;  // only level 1
  List<TowerTeam> towerTeams;
  List<TowerPack> towerPacks;
  List<FirstLevel> firstLevels;
  List<CurveChange> curveChanges;
  Curves curves;
};

}  // namespace tables
