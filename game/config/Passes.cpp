/*
 * Turns the document with the game's tables into StuffTables, the form that the game looks things
 * up in. Receive parses the text, then PostProcess runs a fixed list of passes over the result,
 * and each pass moves or copies one table to its place. Tables refer to each other by key:
 * whichever side comes first creates the entry, and the row that describes it fills it in, so a
 * pointer may be taken before its target has been read. Once all passes are done, DrawIndexes adds
 * pointers from monsters, levels and gear slots to their rows. An error in a pass stops the whole
 * load and carries the table and, where rows are read singly, the row it came from.
 */
#include "game/config/Passes.h"

#include "engine/core/Text.h"
#include "engine/data/Json.h"

namespace config {

namespace {

using Data = StuffStorageData;
using Stuff = StuffTables;
using Pass = std::function<void(Data&, Stuff&)>;

// Finds the name by address: the member of data that lies where table points is the one. The
// pointer therefore has to point into this same data object; for any other the name stays empty.
std::string_view NameOf(const Data& data, const void* table) {
  std::string_view found;
  Data::Members(data, [&](std::string_view name, const auto& member) {
    if (&member == table) found = name;
  });
  return found;
}

// Runs a piece of work; an error says where it came up.
template <class Work>
void At(std::string_view place, Work work) {
  // Calls nest, so an error picks up its places from the inside out: first the row, such as [3],
  // then the table.
  try {
    work();
  } catch (engine::JsonError& error) {
    // The error is caught by non-const reference and rethrown as the same object, so the place
    // added here is still there for the next At further out.
    error.Within(place);
    throw;
  } catch (const std::exception& error) {
    // Other exceptions can't hold a place, so their text moves into a JsonError. From here on the
    // outer At takes the branch above.
    engine::JsonError placed(error.what());
    placed.Within(place);
    throw placed;
  }
}

// The kinds of readers

template <class Row, class Read>
Pass Whole(Table<Row> Data::*table, Read read) {
  // The check for a missing table is inside At, so that this error names the table too. Even a
  // reader that does nothing, like that of Tower, makes the table compulsory. Readers get the rows
  // as non-const and may move them out.
  return [=](Data& data, Stuff& stuff) {
    At(NameOf(data, &(data.*table)), [&] {
      if (!(data.*table)) throw std::runtime_error("the table is missing");
      read(stuff, *(data.*table));
    });
  };
}

// Runs read on the rows in table order. This matters to readers that number their entries by
// position, such as ReadDungeon.
template <class Row, class Read>
Pass Each(Table<Row> Data::*table, Read read) {
  return Whole(table, [=](Stuff& stuff, std::vector<Row>& rows) {
    for (size_t i = 0; i < rows.size(); ++i) {
      At(fmt::format("[{}]", i), [&] { read(stuff, rows[i]); });
    }
  });
}

// For tables that are used as plain lists: order and repeated rows stay as they are. The rows are
// moved, which leaves nothing useful in data for another pass over the same table.
template <class Row>
Pass Keep(Table<Row> Data::*table, std::vector<Row> Stuff::*list) {
  return Whole(table, [=](Stuff& stuff, std::vector<Row>& rows) { stuff.*list = std::move(rows); });
}

// Files whole rows under one of their own columns, given by key.
template <class Row, class Key>
Pass IndexBy(Table<Row> Data::*table, By<Key, Row> Stuff::*map, Key Row::*key) {
  return Each(table, [=](Stuff& stuff, Row& row) {
    // The key is copied first because C++ doesn't fix the order in which arguments are evaluated:
    // the row could already be moved from when its key is read.
    const Key value = row.*key;
    (stuff.*map).Add(value, std::move(row));
  });
}

// Like IndexBy, but keeps just one column of the row as the value, for tables that are no more
// than a list of pairs.
template <class Row, class Key, class Value>
Pass Pick(Table<Row> Data::*table, By<Key, Value> Stuff::*map, Key Row::*key, Value Row::*value) {
  return Each(table, [=](Stuff& stuff, Row& row) { (stuff.*map).Add(row.*key, row.*value); });
}

// For tables that hold a single record. Rows after the first are ignored, but having none is an
// error.
template <class Row>
Pass First(Table<Row> Data::*table, Row Stuff::*record) {
  return Whole(table, [=](Stuff& stuff, std::vector<Row>& rows) {
    if (rows.empty()) throw std::runtime_error("the table is empty");
    stuff.*record = std::move(rows.front());
  });
}

// Without a record the defaults hold.
template <class Row>
Pass FirstIfAny(Table<std::optional<Row>> Data::*table, Row Stuff::*record) {
  // This doesn't go through Whole, since there a missing table is an error.
  return [=](Data& data, Stuff& stuff) {
    auto& rows = data.*table;
    // Three things may be absent: the table, its first row, or the record in that row. In each
    // case stuff keeps the values it was created with.
    if (rows && !rows->empty() && rows->front()) stuff.*record = std::move(*rows->front());
  };
}

// Indexes gems by level and notes the highest level on the way, so levels 1, 3 and 2 give a
// maximum of 3 whatever their order.
template <class Row>
Pass Gems(Table<Row> Data::*table, By<int, Row> Stuff::*map, int Stuff::*maxLevel) {
  return Whole(table, [=](Stuff& stuff, std::vector<Row>& rows) {
    if (rows.empty()) throw std::runtime_error("the table is empty");
    for (size_t i = 0; i < rows.size(); ++i) {
      // The row is copied, not moved, as its level is needed again below.
      At(fmt::format("[{}]", i), [&] { (stuff.*map).Add(rows[i].Level, rows[i]); });
      stuff.*maxLevel = std::max(stuff.*maxLevel, rows[i].Level);
    }
  });
}

// Attacks and skills

template <class Section>
void ReadEffectGroup(Stuff& stuff, Section& section, const PlayerSkillEffectGroupsMap& row) {
  // The group may exist already if something referred to it. It is filled member by member because
  // assigning a whole new record would also replace the Effects collected in it.
  PlayerSkillEffectGroup& group = section.SkillEffectGroups.GetOrCreate(row.EffectGroupID);
  group.EffectGroupID = row.EffectGroupID;
  group.Type = row.Type;
  group.IsSelf = row.IsSelf;
  group.LocaleID = row.LocaleID;
  group.UIID = row.UIID;
  group.SfxID = row.SfxID;
  // Takes the address of an entry that ReadResource fills in later. This works only as long as
  // entries stay where they are while the table grows, which holds for every pointer taken from
  // GetOrCreate here.
  group.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
  group.IsAssigned = true;
}

// One table describes the groups for both sides. Heroes and monsters each get their own copy,
// because ReadEffect then puts different effects into them; the resource behind both copies is the
// same.
void ReadEffectGroups(Stuff& stuff, const PlayerSkillEffectGroupsMap& row) {
  ReadEffectGroup(stuff, stuff.PlayerAttacks, row);
  ReadEffectGroup(stuff, stuff.MonsterAttacks, row);
}

// Files a row under three keys: effect group, then skill group, then skill level. Section is
// either the heroes' or the monsters' attacks. A second row with the same three keys replaces the
// first.
template <class Section>
void ReadEffect(Section& section, const PlayerSkillEffectsMap& row) {
  PlayerSkillEffect& effect =
      section.SkillEffectGroups.GetOrCreate(row.EffectGroupID).Effects.GetOrCreate(row.SkillGroupID);
  effect.SkillGroupID = row.SkillGroupID;
  effect.IsAssigned = true;
  effect.Levels[row.SkillLevel] = {
      .EffectGroupID = row.EffectGroupID,
      .SkillGroupID = row.SkillGroupID,
      .SkillLevel = row.SkillLevel,
      .Chance = row.Chance,
      .Duration = row.Duration,
      .Amount = row.Amount,
      .Flat = row.Flat,
      .IsAssigned = true,
  };
}

// Monsters' attacks carry their timing in their own row instead of naming a shared animation, so
// each definition gets one of its own. DamageDelay becomes the ControlTime.
template <class Definition, class Row>
void GiveAnimation(Definition& definition, const Row& row, int threshold) {
  definition.OwnAnimation = std::make_unique<PlayerAttackAnimation>();
  definition.OwnAnimation->ControlTime = row.DamageDelay;
  definition.OwnAnimation->Time = row.Time;
  definition.OwnAnimation->Threshold = threshold;
  definition.OwnAnimation->IsAssigned = true;
  // Heroes' definitions have the same pointer, aimed at the shared table, so users needn't know
  // who owns the animation. The object is on the heap and stays put even if the definition is
  // moved.
  definition.Animation = definition.OwnAnimation.get();
}

void ReadMonsterAttack(Stuff& stuff, const MonsterAttacksMap& row) {
  MonsterAttack& attack = stuff.MonsterAttacks.AutoAttacks.GetOrCreate(row.Id);
  attack.AttackID = row.Id;
  // DrawIndexes uses this to list the attack under its monster.
  attack.MonsterId = row.MonsterId;
  attack.DamageType = row.DamageType;
  attack.Interuptable = row.Interuptable;
  attack.Targetable = row.Targetable;
  // Auto attacks have 0 for a threshold, while skill groups below take theirs from the row.
  GiveAnimation(attack, row, 0);
  attack.Range = row.Range;
  attack.Area = AreaShape(row.AreaType, {row.AreaParam0, row.AreaParam1, row.AreaParam2});
  attack.IsAssigned = true;
}

// Reads what all levels of a monster's skill share. The levels themselves come from
// ReadMonsterSkill, which finds the group by the same id.
void ReadMonsterSkillGroup(Stuff& stuff, const MonsterSkillGroupsMap& row) {
  MonsterSkillGroup& group = stuff.MonsterAttacks.SkillGroups.GetOrCreate(row.Id);
  group.GroupID = row.Id;
  group.MonsterId = row.MonsterId;
  group.DamageType = row.DamageType;
  group.SkillClass = row.SkillClass;
  group.Interuptable = row.Interuptable;
  group.Targetable = row.Targetable;
  group.IsBoss = row.IsBoss;
  group.InitialCooldown = row.InitialCooldown;
  // Not to be confused with the row's Threshold, which goes into the animation on the next line.
  group.LifeThreshold = row.LifeTreshhold;
  GiveAnimation(group, row, row.Threshold);
  // Monsters' skills use the heroes' table of resources; there is no second one.
  group.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
  group.SfxID = row.SfxID;
  group.IsAssigned = true;
}

// What the levels of heroes' and monsters' skills have in common.
template <class Row>
void ReadSkill(CreatureSkill& skill, const Row& row) {
  // Row is a template parameter because the two tables have separate row types that merely share
  // these column names. Setting IsAssigned here marks the level as read for both callers.
  skill.CastSpeed = row.CastSpeed;
  skill.Cooldown = row.Cooldown;
  skill.Duration = row.Duration;
  skill.Range = row.Range;
  skill.Area = AreaShape(row.AreaType, {row.AreaParam0, row.AreaParam1, row.AreaParam2});
  skill.IsAssigned = true;
}

// Adds one level to a skill group. The group is created if need be, but only ReadMonsterSkillGroup
// marks it as assigned.
void ReadMonsterSkill(Stuff& stuff, const MonsterSkillsMap& row) {
  MonsterSkill& skill = stuff.MonsterAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Skills[row.Level];
  skill.SkillLevel = row.Level;
  skill.DamageMultiplier = row.DamageMultiplier;
  ReadSkill(skill, row);
}

// Attacks and skill groups point to this entry, perhaps since before it was read. Assigning to it
// changes its contents and not its address, so those pointers see the new values.
void ReadAnimation(Stuff& stuff, const PlayerAttackAnimationsMap& row) {
  stuff.PlayerAttacks.Animations.GetOrCreate(row.AnimationID) = {
      .AnimationID = row.AnimationID,
      .PlayerClass = row.PlayerClass,
      .ControlTime = row.ControlTime,
      .Time = row.Time,
      .Threshold = row.Threshold,
      .Type = row.Type,
      .StartPose = row.StartPose,
      .EndPose = row.EndPose,
      .IsAlternative = row.IsAlternative,
      .Knockback = row.Knockback,
      .IsAssigned = true,
  };
}

// Compares with the exact names of the members. Unlike an unknown monster class in GetMonsters,
// unknown text is no error here and counts as NotAssigned.
ProjectileTargetingEnum GetTargeting(const std::string& text) {
  for (const auto& member : engine::Members<ProjectileTargetingEnum>()) {
    if (member.name == text) return member.value;
  }
  return ProjectileTargetingEnum::NotAssigned;
}

// The effects are stored by position: cast, hit, hold. The target has nothing for the cast, so its
// first place is filled in only to keep the other two in line with the caster's.
void ReadResource(Stuff& stuff, const PlayerAttackResourcesMap& row) {
  stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID) = {
      .ResourceID = row.ResourceID,
      .CasterEffects = {row.Cast, row.Hit, row.Hold},
      .TargetEffects = {"", row.Target_Hit, row.Target_Hold},
      .Projectile = row.Projectile,
      .ProjectileTargeting = GetTargeting(row.ProjectileType),
      .IsAssigned = true,
  };
}

void ReadPlayerAttack(Stuff& stuff, const PlayerAttacksMap& row) {
  // Heroes always reach 2 far: the blow's flight, or else the size of its area.
  const float range = row.Range > 0 ? std::max(row.Range, 2.0f) : row.Range;
  // With a range of 1.5 and a size of 1, the range becomes 2 and the size stays 1. With a range of
  // 0 and a size of 1.2, the range stays 0 and the size becomes 2.
  const float size = row.Range > 0 ? row.AreaParam0 : std::max(row.AreaParam0, 2.0f);

  PlayerAttack& attack = stuff.PlayerAttacks.AutoAttacks.GetOrCreate(row.AttackID);
  attack.AttackID = row.AttackID;
  attack.PlayerClass = row.PlayerClass;
  attack.DamageType = row.DamageType;
  attack.Interuptable = row.Interuptable;
  attack.Targetable = row.Targetable;
  attack.Range = range;
  attack.Area = AreaShape(row.AreaType, {size, row.AreaParam1, row.AreaParam2});
  attack.AttackSpeed = row.AttackSpeed;
  // Attacks and skill groups that name the same animation share one object, so a change to it
  // would show in all of them.
  attack.Animation = &stuff.PlayerAttacks.Animations.GetOrCreate(row.AnimationID);
  attack.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
  attack.IsAssigned = true;
}

// Reads what all levels of a hero's skill share. Its levels are filled by ReadSkillLeveling and
// ReadPlayerSkill, from a table each.
void ReadPlayerSkillGroup(Stuff& stuff, const PlayerSkillGroupsMap& row) {
  PlayerSkillGroup& group = stuff.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID);
  group.GroupID = row.SkillGroupID;
  group.PlayerClass = row.PlayerClass;
  group.DamageType = row.DamageType;
  group.SkillClass = row.SkillClass;
  group.Interuptable = row.Interuptable;
  group.Targetable = row.Targetable;
  group.UnlockLevel = row.UnlockLevel;
  group.UnlockPrice = row.UnlockPrice;
  group.LocaleID = row.LocaleID;
  group.UIID = row.UIID;
  group.SfxID = row.SfxID;
  group.Animation = &stuff.PlayerAttacks.Animations.GetOrCreate(row.AnimationID);
  group.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
  group.IsAssigned = true;
}

// The values are matched by position, so they have to follow the order of the members of the
// list's element type.
void ReadSkillInfo(Stuff& stuff, const PlayerSkillInfoMap& row) {
  stuff.PlayerAttacks.SkillInfos.push_back({row.SkillGroupID, row.EffectGroupID, row.LocaleID, row.Parameter});
}

// Sets only the price and the hero's level for unlocking. ReadPlayerSkill fills in the rest of the
// same object, and neither touches what the other has set, so their order doesn't matter. This one
// doesn't mark the skill level as assigned.
void ReadSkillLeveling(Stuff& stuff, const PlayerSkillLevelingMap& row) {
  PlayerSkill& skill = stuff.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Skills[row.Level];
  skill.UnlockLevel = row.UnlockLevel;
  skill.UnlockPrice = row.UnlockPrice;
}

// The counterpart of ReadSkillLeveling for what the skill does in a fight. It goes through
// ReadSkill, which marks the level as assigned.
void ReadPlayerSkill(Stuff& stuff, const PlayerSkillsMap& row) {
  PlayerSkill& skill = stuff.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Skills[row.SkillLevel];
  skill.SkillLevel = row.SkillLevel;
  skill.DamageAmount = row.DamageAmount;
  skill.Spreading = {row.SpreadingRange, row.SpreadingCount, row.SpreadingLength};
  ReadSkill(skill, row);
}

// Locations, rewards and monsters

std::string WithoutBlanks(const std::optional<std::string>& names) {
  // Missing names are an error, but empty text is let through, and the caller decides what it
  // means.
  if (!names) throw std::runtime_error("the names of the chests are missing");
  return engine::Replaced(*names, " ", "");
}

// Turns a list such as "a, b" into pointers to the chests a and b, in that order. A name given
// twice yields the same pointer twice. The chests may still be unread, as with dungeons, whose
// pass comes before that of RewardChest.
template <class Chest>
std::vector<const Chest*> ReadChests(By<std::string, Chest>& chests, const std::optional<std::string>& names) {
  std::vector<const Chest*> found;
  // Needs a variable of its own: the loop below works on views of the text, which must live until
  // the loop ends.
  const std::string joined = WithoutBlanks(names);
  for (const std::string_view name : engine::Split(joined, ',')) {
    found.push_back(&chests.GetOrCreate(std::string(name)));
  }
  return found;
}

// Expands names of monster classes into signatures, all with the given level. The order of the
// names is kept.
std::vector<MonsterSignature> GetMonsters(std::initializer_list<std::string> classes, int level) {
  std::vector<MonsterSignature> signatures;
  for (const std::string& text : classes) {
    // None ends the list instead of being skipped: Rat, None, Slime gives only Rat.
    if (text == "None") break;
    const auto monsterClass = engine::TryParse<MonsterClass>(text);
    if (!monsterClass) throw std::runtime_error(fmt::format("Cannot convert {} monster from Dungeons", text));
    // A class stands for all its types, so each name adds one signature per member of MonsterType:
    // two classes and six types make 12.
    for (const auto& type : engine::Members<MonsterType>()) {
      signatures.push_back({*monsterClass, type.value, level});
    }
  }
  return signatures;
}

void ReadDungeon(Stuff& stuff, const DungeonsMap& row) {
  using enum InteractiveType;
  // The count before the entry is created is the row's position, so dungeons are numbered from 0
  // in table order. Taken after GetOrCreate, it would be one too high.
  const int index = static_cast<int>(stuff.Dungeons.Count());
  DungeonLocation& dungeon = stuff.Dungeons.GetOrCreate(index);
  dungeon.Index = index;
  dungeon.Id = row.Id;
  dungeon.Level = row.Level;
  dungeon.LevelClass = row.LevelClass;
  dungeon.ScrollsAmount = row.ScrollsAmount;
  dungeon.MonsterSignatures = GetMonsters({row.Monsters0, row.Monsters1, row.Monsters2}, row.Level);
  dungeon.Boss = row.BossID;
  dungeon.BossSouls = row.BossSouls;
  dungeon.Interactives = {
      {Chest, row.ChestChance}, {Obelisk, row.StellaChance}, {BonusEntrance, row.PitChance}, {Bowl, row.AltarChance}};
  dungeon.LocaleID = row.LocaleID;
  dungeon.UIID = row.UIID;
  // Dungeons may do without chests, so blank text skips ReadChests and leaves the list as it was.
  // Missing names still throw, from WithoutBlanks.
  if (!WithoutBlanks(row.BossChestName).empty()) dungeon.BossChests = ReadChests(stuff.RewardChest, row.BossChestName);
  dungeon.IsAssigned = true;
}

void ReadTowerDungeon(Stuff& stuff, const TowerDungeonsMap& row) {
  using enum MonsterType;
  const int index = static_cast<int>(stuff.TowerDungeons.Count());
  TowerLocation& floor = stuff.TowerDungeons.GetOrCreate(index);
  floor.Index = index;
  // Floors are numbered from 1 and indexes from 0, so the first row has index 0 and is floor 1.
  floor.TowerFloor = index + 1;
  floor.Id = row.Id;
  floor.Level = row.Level;
  floor.LevelClass = row.LevelClass;
  // The column that a class comes from is lost here, because GetMonsters combines every class with
  // all types. How many monsters of each type there are is set by MonsterAmounts below.
  floor.MonsterSignatures =
      GetMonsters({row.MonstersMelee, row.MonstersRange, row.MonstersHeavy, row.MonstersZerg}, row.Level);
  floor.MonsterAmounts = {
      {Melee, row.MeleeAmount}, {Range, row.RangeAmount}, {Heavy, row.HeavyAmount}, {Zerg, row.ZergAmount}};
  floor.UIID = row.UIID;
  floor.DpsMultiplier = row.DpsMultiplier;
  floor.HpMultiplier = row.HpMultiplier;
  floor.IsAssigned = true;
}

// Filed under the row's own id, not under a position as the floors are.
void ReadTowerRewards(Stuff& stuff, const TowerRewardsMap& row) {
  stuff.TowerRewards.Add(row.Id, {.Gold = row.Gold,
                                  .FirstTimeScrolls = row.FirstTimeScrolls,
                                  .Scrolls = row.Scrolls,
                                  .EnchantmentResources = row.EnchantmentResources,
                                  .RewardChests = ReadChests(stuff.RewardChest, row.ChestName)});
}

// The bosses form a list in table order, without a key, so a boss that occurs twice is kept twice.
void ReadMazeBoss(Stuff& stuff, const MazeBossInfoMap& row) {
  stuff.MazeBosses.push_back({.ID = row.ID,
                              .Level = row.Level,
                              .LevelClass = row.LevelClass,
                              .RecommendedPower = row.RecommendedPower,
                              .Gold = row.Gold,
                              .BossSouls = row.BossSouls,
                              .LootItemsWorth = row.LootItemsWorth,
                              .PetItemsWorth = row.PetItemsWorth,
                              .RewardChests = ReadChests(stuff.RewardChest, row.ChestName)});
}

// These names are looked up among ImprovedRewardChests. A chest with the same name in RewardChest
// is a different one.
void ReadPortalRewards(Stuff& stuff, const InvasionPortalsRewardsMap& row) {
  stuff.InvasionPortalsRewards.Add(row.ID, {.ID = row.ID,
                                            .Chests = ReadChests(stuff.ImprovedRewardChests, row.ChestName),
                                            .Gold = row.Gold,
                                            .Crystals = row.Crystals});
}

// Several rows share a level, one for each type, so the level's entry is created once and then
// added to. The values go by position, with damage before life.
void ReadMonsterBase(Stuff& stuff, const MonsterBaseParametersMap& row) {
  stuff.MonstersBases.GetOrCreate(row.Level).Add(row.Type, {row.Type, row.DamagePerSecond, row.Life, row.Experience});
}

// Heroes and items

// Adds the members of a row that are named like parameters or attributes.
template <class Key, class Row>
void AddValues(By<Key, float>& values, const Row& row, std::initializer_list<std::string_view> leftOut = {}) {
  // Goes through the columns by name, so a new float column is picked up without a change here,
  // provided its name is that of a member of Key. A column Life with 120 becomes the value 120 for
  // Life.
  Row::Members(row, [&](std::string_view name, const auto& member) {
    // Other columns, such as a whole-number level, are dropped at compile time and their names
    // never parsed. The check is for exactly float: a column of type double would be passed over
    // in silence.
    if constexpr (std::is_same_v<decltype(member), const float&>) {
      if (std::ranges::find(leftOut, name) == leftOut.end()) values.Add(engine::Parse<Key>(name), member);
    }
  });
}

// Add returns the new, empty set of values for the level, which is then filled in place. One row
// holds everything about its level.
void ReadParameterMax(Stuff& stuff, const ParameterMaxMap& row) {
  AddValues(stuff.ParameterMaxValues.Add(row.Level, {}), row);
}

// Three tables, for additive, composite and numeric parameters, add to the same set for a level.
// That is why this uses GetOrCreate where ReadParameterMax can simply add.
void ReadEnchantmentValues(Stuff& stuff, const auto& row) {
  // Two columns of the first table are there for nobody.
  AddValues(stuff.EnchantmentsValues.GetOrCreate(row.Level), row, {"EffectResistance", "ArmorPenetration"});
}

// Looked up by hero class, then level, then attribute.
void ReadAttributesBase(Stuff& stuff, const AttributesBaseMap& row) {
  AddValues(stuff.AttributesBaseValues.GetOrCreate(row.Class).GetOrCreate(row.Level), row);
}

void ReadGearBase(Stuff& stuff, const EquipmentModsMap& row) {
  stuff.GearBases.GetOrCreate(row.Level).Add(row.Gear, {row.Gear, row.Type, row.Parameter, row.Attribute});
}

// An item type can have many enchantments, so each type has a list, in table order.
void ReadEnchantment(Stuff& stuff, const EnchantmentsMap& row) {
  stuff.Enchantments.GetOrCreate(row.ItemType).push_back({row.ItemType, row.DamageType, row.Attribute, row.Parameter});
}

// Takes the table as a whole because QualitiesStuff is built from the complete map. If a level
// occurs twice, the later row replaces the earlier one.
void ReadQualities(Stuff& stuff, const std::vector<SharpeningMap>& rows) {
  By<int, Quality> qualities;
  for (const SharpeningMap& row : rows) {
    qualities.GetOrCreate(row.Level) = {row.Level, row.Result, row.Gold, row.Souls, row.RequiredLevel};
  }
  stuff.Qualities = QualitiesStuff(std::move(qualities));
}

// Later passes rely on earlier ones only through what both create by key, but errors come up in this order.
const Pass passes[] = {
    IndexBy(&Data::DestructiblesLoot, &Stuff::DestructiblesLoot, &DestructiblesLootMap::Level),
    Each(&Data::CreatureSkillEffectGroups, ReadEffectGroups),
    Each(&Data::MonsterAttacks, ReadMonsterAttack),
    Each(&Data::MonsterSkillEffects, [](Stuff& stuff, auto& row) { ReadEffect(stuff.MonsterAttacks, row); }),
    Each(&Data::MonsterSkillGroups, ReadMonsterSkillGroup),
    Each(&Data::MonsterSkills, ReadMonsterSkill),
    Each(&Data::PlayerAttackAnimations, ReadAnimation),
    Each(&Data::PlayerAttackResources, ReadResource),
    Each(&Data::PlayerAttacks, ReadPlayerAttack),
    Each(&Data::PlayerSkillEffects, [](Stuff& stuff, auto& row) { ReadEffect(stuff.PlayerAttacks, row); }),
    Each(&Data::PlayerSkillGroups, ReadPlayerSkillGroup),
    Each(&Data::PlayerSkillInfo, ReadSkillInfo),
    Each(&Data::PlayerSkillLeveling, ReadSkillLeveling),
    Each(&Data::PlayerSkills, ReadPlayerSkill),
    Each(&Data::CompanionBuffs,
         [](Stuff& stuff, auto& row) { stuff.CompanionBuffs.GetOrCreate(row.CompanionID).push_back(row); }),
    IndexBy(&Data::Companions, &Stuff::Companions, &CompanionsMap::ID),
    Keep(&Data::Achievements, &Stuff::AchievementsMaps),
    Keep(&Data::AchievementsLevels, &Stuff::AchievementsLevelsMap),
    IndexBy(&Data::DailyQuests, &Stuff::DailyQuestMaps, &DailyQuestMap::TaskId),
    Keep(&Data::ShopItem, &Stuff::CurrencyForIngameProducts),
    Each(&Data::ImprovedRewardChest,
         [](Stuff& stuff, auto& row) { stuff.ImprovedRewardChests.GetOrCreate(row.ID) = row; }),
    Keep(&Data::InvasionPortalsBosses, &Stuff::InvasionPortalsBosses),
    Keep(&Data::InvasionPortalsBossLevels, &Stuff::InvasionPortalsBossLevels),
    Each(&Data::InvasionPortalsRewards, ReadPortalRewards),
    Pick(&Data::CountOfAttributes, &Stuff::CountOfAttributes, &CountOfAttributesMap::Rarity,
         &CountOfAttributesMap::Count),
    Keep(&Data::EquipmentPrices, &Stuff::EquipmentPrices),
    Pick(&Data::ImplicitParameterPenalty, &Stuff::ImplicitParameterPenalty, &ValuePerRarityMap::Rarity,
         &ValuePerRarityMap::Value),
    Each(&Data::ParameterMax, ReadParameterMax),
    Pick(&Data::ParameterPercentMax, &Stuff::ParametersMaxPercentValues, &ParameterPercentMaxMap::Parameter,
         &ParameterPercentMaxMap::Value),
    IndexBy(&Data::ResourceTierUpgrade, &Stuff::ResourceTierUpgrade, &ResourceTierUpgradeMap::Rarity),
    Keep(&Data::EnchantmentPrices, &Stuff::EnchantmentPrices),
    Each(&Data::Enchantments, ReadEnchantment),
    Each(&Data::EnchentmentAdditive, ReadEnchantmentValues<EnchentmentAdditivetMap>),
    Pick(&Data::EnchenrmentAttribute, &Stuff::EnchantmentsAttributes, &EnchenrmentAttributeMap::Level,
         &EnchenrmentAttributeMap::Attribute),
    Each(&Data::EnchentmentComposite, ReadEnchantmentValues<EnchentmentCompositeMap>),
    Each(&Data::EnchentmentNumeric, ReadEnchantmentValues<EnchentmentNumericMap>),
    Each(&Data::EquipmentMods, ReadGearBase),
    IndexBy(&Data::EquipmentTiers, &Stuff::Equipments, &EquipmentTiersMap::Id),
    Each(&Data::ItemRarity,
         [](Stuff& stuff, auto& row) {
           // One row feeds both tables, so a rarity has a weight in each of them.
           stuff.ItemRarityWeights.Add(row.Rarity, row.Chance);
           stuff.ItemBossRarityWeights.Add(row.Rarity, row.BossChance);
         }),
    Keep(&Data::LinkedMods, &Stuff::LinkedMods),
    Pick(&Data::ParameterTypes, &Stuff::ParameterTypes, &ParameterInfosMap::Parameter, &ParameterInfosMap::Type),
    Whole(&Data::Sharpening, ReadQualities),
    Keep(&Data::ShopCurrency, &Stuff::CurrencyForRealProducts),
    Keep(&Data::ShopDiscountChances, &Stuff::ShopDiscountChances),
    IndexBy(&Data::ShopProducts, &Stuff::ShopProducts, &ShopProductMap::ProductID),
    Keep(&Data::WheelAwards, &Stuff::WheelAwards),
    First(&Data::FortuneWheelParameters, &Stuff::FortuneWheelParameters),
    Pick(&Data::ShopRefreshPrices, &Stuff::ShopRefreshPrices, &ShopRefreshPriceMap::PlayerLevel,
         &ShopRefreshPriceMap::ShopRefreshPrice),
    Gems(&Data::DoubleGems, &Stuff::DoubleGems, &Stuff::DoubleGemsMaxLevel),
    Gems(&Data::Gems, &Stuff::Gems, &Stuff::GemsMaxLevel),
    Pick(&Data::SoccetChance, &Stuff::FirstSocketChance, &ValuePerRarityMap::Rarity, &ValuePerRarityMap::Value),
    Pick(&Data::SocketingPrice, &Stuff::SocketingPrice, &SocketingPriceMap::SocketNumber,
         &SocketingPriceMap::UnlockSoftPrice),
    Keep(&Data::KillingSpree, &Stuff::KillingSpree),
    Keep(&Data::DailyTokens, &Stuff::DailyTokens),
    Each(&Data::Dungeons, ReadDungeon),
    Keep(&Data::MobPackGenegation, &Stuff::MobPackGenegation),
    First(&Data::OfflineModeParameters, &Stuff::OfflineModeParameters),
    Whole(&Data::Tower, [](Stuff&, auto&) {}),
    Each(&Data::MazeBosses, ReadMazeBoss),
    Keep(&Data::EliteMonstersMultipliers, &Stuff::EliteMonstersMultipliers),
    Each(&Data::MonsterBaseParameters, ReadMonsterBase),
    Keep(&Data::MonsterParameters, &Stuff::MonstersParameters),
    Each(&Data::AttributesBase, ReadAttributesBase),
    Each(&Data::Leveling,
         [](Stuff& stuff, auto& row) {
           // The levels listed here also set the range of levels that DrawIndexes stores in
           // Levels.
           stuff.LevelingExperience.Add(row.Level, row.Total);
           stuff.LevelingMaxExpPerMin.Add(row.Level, row.MaxExpPerMin);
         }),
    Keep(&Data::PlayerParameters, &Stuff::PlayerParameters),
    IndexBy(&Data::PlayerPower, &Stuff::PlayerPower, &PlayerPowerMap::Parameter),
    IndexBy(&Data::PrivacyPolicy, &Stuff::PrivacyPolicyVersions, &PrivacyPolicyMap::Version),
    Each(&Data::RewardChest, [](Stuff& stuff, auto& row) { stuff.RewardChest.GetOrCreate(row.Key).Map = row; }),
    IndexBy(&Data::Advertisments, &Stuff::Advertisements, &AdvertisementMap::ID),
    IndexBy(&Data::SpecialOffers, &Stuff::SpecialOffers, &SpecialOffersMap::ID),
    Each(&Data::SocketUnlockLevel,
         [](Stuff& stuff, auto& row) {
           stuff.SocketUnlockLevel.Add(row.GearType, {row.Slot1, row.Slot2, row.Slot3, row.Slot4});
         }),
    IndexBy(&Data::SpecialEquipmentSets, &Stuff::SpecialEquipmentSets, &SpecialEquipmentSetsMap::ID),
    IndexBy(&Data::SpecialShopProducts, &Stuff::SpecialShopProducts, &SpecialProductsMap::ID),
    IndexBy(&Data::TokensParameters, &Stuff::TokensParameters, &TokensParametersMap::TokenType),
    Each(&Data::TowerDungeons, ReadTowerDungeon),
    Each(&Data::TowerRewards, ReadTowerRewards),
    IndexBy(&Data::ShopCurrenciesMultiplier, &Stuff::ShopCurrenciesMultiplier, &ShopCurrenciesMultiplierMap::Level),
    Pick(&Data::ItemRaritiesPriceMultiplier, &Stuff::ItemRaritiesPriceMultiplier,
         &ItemRaritiesPriceMultiplierMap::Rarity, &ItemRaritiesPriceMultiplierMap::Multiplier),
    FirstIfAny(&Data::UniqueConstants, &Stuff::UniqueConstants),
    FirstIfAny(&Data::ArenaConfig, &Stuff::ArenaConfig),
    FirstIfAny(&Data::PromotionsList, &Stuff::PromotionsList),
    Keep(&Data::DailyNotifications, &Stuff::DailyNotifications),
};

// What fights look up

LevelRange LevelsOf(const auto& table) {
  // An empty table has no first key to start from, so it gets the default range.
  if (table.Empty()) return {};
  // Starts from a real key, since a start at 0 would keep the lowest level at 0. Keys 3, 1 and 7
  // give 1 to 7, in whatever order they come.
  LevelRange levels{table[0].first, table[0].first};
  for (const auto& [level, row] : table) {
    levels = {std::min(levels.lowest, level), std::max(levels.highest, level)};
  }
  return levels;
}

// Has to run after all passes. It keeps pointers to rows inside vectors, and these would dangle if
// a later pass added to a vector or replaced it.
void DrawIndexes(Stuff& stuff) {
  stuff.Levels = LevelsOf(stuff.LevelingExperience);
  stuff.MonsterLevels = LevelsOf(stuff.MonstersBases);
  // The steps keep the order of the table, in which the rows of a monster go up by level.
  for (const auto& row : stuff.MonstersParameters) stuff.Monsters.GetOrCreate(row.Id).Steps.push_back(&row);
  for (const auto& [id, attack] : stuff.MonsterAttacks.AutoAttacks) {
    stuff.Monsters.GetOrCreate(attack.MonsterId).Attacks.push_back(&attack);
  }
  for (const auto& [id, group] : stuff.MonsterAttacks.SkillGroups) {
    stuff.Monsters.GetOrCreate(group.MonsterId).Skills.push_back(&group);
  }
  for (const auto& row : stuff.EliteMonstersMultipliers) {
    // The first row for a level wins and later ones are ignored.
    if (!stuff.EliteMultipliers.Contains(row.Level)) stuff.EliteMultipliers.Add(row.Level, &row);
  }
  // Here it is the other way round: a later row for the same slot and level replaces the earlier
  // one.
  for (const auto& row : stuff.EquipmentPrices) stuff.PricesOfSlot.GetOrCreate(row.ItemType)[row.ItemLevel] = &row;
}

}  // namespace

// Takes the data by value because the passes move rows out of it. The result contains pointers
// into its own tables, so entries must also keep their addresses when it is handed on.
StuffTables PostProcess(StuffStorageData data) {
  StuffTables stuff;
  for (const Pass& pass : passes) pass(data, stuff);
  DrawIndexes(stuff);
  return stuff;
}

static StuffStorageData Deserialize(std::string_view document) {
  try {
    return engine::FromJson<StuffStorageData>(document);
  } catch (const engine::JsonError& error) {
    // Only errors from parsing get this prefix. Those from the passes reach the caller of Receive
    // as a JsonError with its place.
    throw std::runtime_error(fmt::format("Cannot perform deserialization\r\n{}", error.what()));
  }
}

StuffTables Receive(std::string_view document) {
  return PostProcess(Deserialize(document));
}

}  // namespace config
