/*
 * Checks the hand-written lists before tables are made from them, driven by the rule tables at the
 * top. ListTables turns each list into rows of text with named columns, so that one function per
 * kind of rule can serve all lists. CheckLists runs these functions in a fixed order: keys,
 * required names, references, ranges and needed columns come first, and the checks that calculate
 * with the values follow if nothing was found. A new rule is usually a new line in one of the rule
 * tables; a new list must also be added to ListTables.
 */
#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <map>
#include <set>

#include "engine/core/Text.h"
#include "tools/tables/Check.h"

namespace tables {

namespace {

// Several columns or names in these rules are separated by spaces.

// No two rows may have the same values in these columns.
constexpr struct {
  // Several columns form a single key together. Monsters.txt has two separate keys: Id must be
  // unique, and so must each pair of Class and Type.
  std::string_view list, columns;
} listKeys[] = {
    {"Bosses.txt", "Id"},    {"Curves.txt", "Curve From To"}, {"Effects.txt", "Name"},
    {"Heroes.txt", "Class"}, {"MonsterRoles.txt", "Type"},    {"MonsterSkills.txt", "Name"},
    {"Monsters.txt", "Id"},  {"Monsters.txt", "Class Type"},  {"ParameterMax.txt", "Level"},
    {"Places.txt", "Id"},    {"Places.txt", "Boss"},          {"Skills.txt", "Hero Element Place"},
    {"Slots.txt", "Slot"},
};

// A column must contain each of these names.
constexpr struct {
  // Other names may occur in the column as well; this is the least it must hold.
  std::string_view list, column, names;
} required[] = {
    {"Bosses.txt", "Id", "boss_marrow_crowned"},  // lives in the last dungeon
    {"Heroes.txt", "Class", "Dwarf Drow"},
    {"MonsterRoles.txt", "Type", "Melee Range Heavy Zerg Boss Champion"},
    {"MonsterSkills.txt", "Name", "mark"},
    {"Slots.txt", "Slot", "Helmet BodyArmor Armguard Pants Weapon Offhand Amulet Ring"},
};

// Names must occur in a column of another list.
constexpr struct {
  // `columns` may name several columns, and each of them is looked up in the same target column.
  // Empty cells and "None" refer to nothing and are accepted.
  std::string_view list, columns, target, targetColumn;
} listReferences[] = {
    {"Bosses.txt", "Skill", "MonsterSkills.txt", "Name"},
    {"FirstDungeons.txt", "Place Monsters", "Places.txt", "Id"},
    {"MonsterSkills.txt", "Effect", "Effects.txt", "Name"},
    {"Monsters.txt", "Skill", "MonsterSkills.txt", "Name"},
    {"Places.txt", "Monsters0 Monsters1 Monsters2", "Monsters.txt", "Class"},
    {"Places.txt", "Boss", "Bosses.txt", "Id"},
    {"Skills.txt", "Effect", "Effects.txt", "Name"},
    {"TowerTeams.txt", "MonstersMelee MonstersRange MonstersHeavy MonstersZerg", "Monsters.txt", "Class"},
};

constexpr float unlimited = std::numeric_limits<float>::infinity();
constexpr float aboveNothing = std::numeric_limits<float>::min();  // the lowest number above 0
// IsInside accepts both ends of a range, so "below 1" is written as a highest value just under 1,
// and "above 0" as a lowest value just over 0. Allowed recognizes both constants to word its
// message.
constexpr float belowOne = .999f;

// All numbers that aren't mentioned here must not be negative.
constexpr struct Range {
  // The first entry that names the column wins, so a column should occur once per list. What an
  // entry leaves out keeps its default: {"Curves.txt", "Change", -unlimited} accepts numbers of
  // either sign and any size.
  std::string_view list, columns;
  float low = 0, high = unlimited;
  int step = 0;  // the number must be a multiple of this
} ranges[] = {
    {"Bosses.txt", "Life Damage Scale", aboveNothing},
    {"Curves.txt", "From To", 1, monsterLevels},
    {"Curves.txt", "Change", -unlimited},
    {"FirstLevels.txt", "Difficulty Minutes", aboveNothing},
    {"Heroes.txt", "Strength Dexterity Intelligence Endurance", aboveNothing},
    {"MonsterRoles.txt", "Life Damage Experience Radius MoveSpeed VisionRange Time DamageDelay", aboveNothing},
    {"MonsterSkills.txt", "Clip", -1, 3},
    {"MonsterSkills.txt", "Time DamageDelay Cooldown Damage", aboveNothing},
    {"Monsters.txt", "Life Damage Speed MinScale MaxScale", aboveNothing},
    {"Numbers.txt", "GemLevel", 1, monsterLevels},
    {"Numbers.txt", "Resistance HeavyResistance", 0, belowOne},
    {"Numbers.txt", "MonsterLifeGrowth MonsterDamageGrowth KillExperienceGrowth GearGrowth MinutesGrowth", 1},
    {"ParameterMax.txt", "Level", 1, 1},
    {"ParameterMax.txt",
     "Evasion CriticalStrikeChance MagicResistance PhysicalResistance Accuracy Resilience CooldownReduction "
     "AbilityPower Haste Armour",
     aboveNothing},
    {"Skills.txt", "Place", 1, 5},
    {"Skills.txt", "Level", 1, heroLevels},
    {"Skills.txt", "Points Cooldown", aboveNothing},
    {"Skills.txt", "P1", 0, 360},
    {"Slots.txt", "Price Parameter Attribute", aboveNothing},
    {"Slots.txt", "Clothes Leather Wood Metal", 0, unlimited, 3},  // three salvaged pieces make a new one
    {"TowerPacks.txt", "HpMultiplier DpsMultiplier", aboveNothing},
};

// The first column must be below the second one, or not above it.
constexpr struct {
  // Both columns must hold numbers in all rows, because CheckOrders reads them without a fallback.
  std::string_view list, low, high;
  bool mayBeEqual = false;
} orders[] = {
    {"Curves.txt", "From", "To", true},
    {"MonsterRoles.txt", "DamageDelay", "Time"},
    {"MonsterSkills.txt", "DamageDelay", "Time"},
    {"Monsters.txt", "MinScale", "MaxScale", true},
    {"Numbers.txt", "DestructibleLeast", "DestructibleMost"},
};

// Skills of these classes affect the area around the hero or monster, so they need no range.
constexpr std::string_view withoutRange = "MeleeFreeMovement MeleeInstant MeleeAura NoDamage";

// IsGiven ignores `names`, which is why its entries leave them empty.
enum class If { Is, IsNot, IsGiven };

// If a column contains one of these names, none of them, or anything at all, another column is needed.
constexpr struct Need {
  // `needed` is a single column, so a value that needs two columns takes two entries. JumpRange
  // needs Jumps and JumpLength, and JumpLength needs JumpRange in turn, so neither of the two can
  // stand alone.
  std::string_view list, column;
  If condition;
  std::string_view names, needed;
} needs[] = {
    {"Effects.txt", "Type", If::IsNot, "Stun StunImmunity DamageOverTime", "Amount"},
    {"MonsterRoles.txt", "Type", If::Is, "Range", "Range"},
    {"MonsterRoles.txt", "Area", If::IsNot, "Dot", "P0"},
    {"MonsterRoles.txt", "Area", If::Is, "Sector", "P1"},
    {"MonsterSkills.txt", "Area", If::IsNot, "Dot", "P0"},
    {"MonsterSkills.txt", "Area", If::Is, "Sector", "P1"},
    {"MonsterSkills.txt", "SkillClass", If::Is, "MeleeAura RangeAura", "Lasts"},
    {"MonsterSkills.txt", "SkillClass", If::IsNot, withoutRange, "Range"},
    {"MonsterSkills.txt", "Effect", If::IsGiven, "", "For"},
    {"Skills.txt", "SkillClass", If::Is, "MeleeFreeMovement MeleeAura RangeAura NoDamage", "Lasts"},
    {"Skills.txt", "SkillClass", If::IsNot, withoutRange, "Range"},
    {"Skills.txt", "SkillClass", If::IsNot, "NoDamage", "Damage"},
    {"Skills.txt", "SkillClass", If::Is, "NoDamage", "Effect"},
    {"Skills.txt", "Area", If::IsNot, "Dot", "P0"},
    {"Skills.txt", "Area", If::Is, "Sector Trapezium", "P1"},
    {"Skills.txt", "Area", If::Is, "Trapezium", "P2"},
    {"Skills.txt", "Effect", If::IsGiven, "", "For"},
    {"Skills.txt", "For", If::IsGiven, "", "Effect"},
    {"Skills.txt", "JumpRange", If::IsGiven, "", "Jumps"},
    {"Skills.txt", "JumpRange", If::IsGiven, "", "JumpLength"},
    {"Skills.txt", "JumpLength", If::IsGiven, "", "JumpRange"},
};

// A list as text, with the line of each row.
struct ListTable : PlainTable {
  // Parallel to `rows`, except for Numbers.txt, which has a single record and leaves this empty.
  std::vector<int> lines;

  // Gives the start of a message, such as "Monsters.txt:12", so that the faulty line can be found.
  // Numbers.txt is named without a line.
  std::string NameOf(size_t row) const { return lines.empty() ? name : fmt::format("{}:{}", name, lines[row]); }
};

// Holds all lists in the same form and finds them by file name. It copies the values as text when
// it is built, so the checks work on a snapshot.
class ListTables {
 public:
  explicit ListTables(const Lists& lists) {
    Add("Bosses.txt", lists.bosses);
    Add("Curves.txt", lists.curveChanges);
    Add("Effects.txt", lists.effects);
    Add("FirstDungeons.txt", lists.firstDungeons);
    Add("FirstLevels.txt", lists.firstLevels);
    Add("Heroes.txt", lists.heroes);
    Add("MonsterRoles.txt", lists.roles);
    Add("MonsterSkills.txt", lists.monsterSkills);
    Add("Monsters.txt", lists.monsters);
    Add("ParameterMax.txt", lists.parameterMax);
    Add("Places.txt", lists.places);
    Add("Skills.txt", lists.skills);
    Add("Slots.txt", lists.slots);
    Add("TowerPacks.txt", lists.towerPacks);
    Add("TowerTeams.txt", lists.towerTeams);

    // All values of this list are in a single record, like columns.
    ListTable& table = tables.emplace_back();
    table.name = "Numbers.txt";
    AddColumns(lists.numbers, table);
    AddValues(lists.numbers, table.rows.emplace_back());
  }

  // The name must be one that the constructor adds, because the search result is dereferenced
  // without a test. A misspelled name in a rule table would end up here.
  const ListTable& operator[](std::string_view name) const {
    return *std::ranges::find(tables, name, &ListTable::name);
  }
  auto begin() const { return tables.begin(); }
  auto end() const { return tables.end(); }

 private:
  template <class Row>
  void Add(std::string_view name, const List<Row>& list) {
    ListTable& table = tables.emplace_back();
    table.name = name;
    // The columns come from a default row, so they are known even if the list is empty and rules
    // can still look them up.
    AddColumns(Row{}, table);
    for (const Listed<Row>& row : list) {
      // Each row adds one line and one record, which keeps both vectors at the same length for
      // NameOf.
      table.lines.push_back(row.line);
      AddValues<Row>(row, table.rows.emplace_back());
    }
  }

  std::vector<ListTable> tables;
};

// Compares whole words: "Range" isn't found in "MoveSpeed VisionRange Time".
bool Contains(std::string_view names, std::string_view name) {
  return std::ranges::count(engine::Words(names), name) > 0;
}

// A "0" counts as missing, just like an empty cell, so a needed number must differ from 0.
bool IsGiven(std::string_view value) {
  return !value.empty() && value != "0";
}

// Needs the line numbers of the rows, so Numbers.txt can't have a key.
void CheckListKeys(const ListTables& lists, Faults& faults) {
  // A row that repeats two keys, such as both keys of Monsters.txt, is reported once.
  std::set<std::string> reported;  // rows
  for (const auto& [list, columns] : listKeys) {
    const ListTable& table = lists[list];
    std::map<std::string, int> lines;
    for (size_t i = 0; i < table.rows.size(); ++i) {
      // The values are joined with spaces: a row of Curves.txt might give "Life 1 10". Empty cells
      // take part, so two rows with an empty Boss in Places.txt are duplicates as well.
      std::string key;
      for (std::string_view column : engine::Words(columns))
        key += (key.empty() ? "" : " ") + table.rows[i][table.Column(column)];
      const auto [first, isNew] = lines.emplace(key, table.lines[i]);
      if (isNew || !reported.insert(table.NameOf(i)).second) continue;
      faults.Add("{}: {} is already in line {}", table.NameOf(i), key, first->second);
    }
  }
}

// All lists need at least one row, even those without required names.
void CheckRequiredNames(const ListTables& lists, Faults& faults) {
  for (const ListTable& list : lists) faults.Require(!list.rows.empty(), "{}: it has no rows", list.name);
  for (const auto& [list, column, names] : required) {
    const auto present = lists[list].Values(column);
    for (std::string_view name : engine::Words(names))
      faults.Require(present.contains(std::string(name)), "{}: {} is missing", list, name);
  }
}

// Applies listReferences. The names of the target are collected once per rule and then compared
// with each cell of the referring columns.
void CheckNames(const ListTables& lists, Faults& faults) {
  std::set<std::string> reported;  // only once, because a missing row causes many of these
  for (const auto& [list, columns, target, targetColumn] : listReferences) {
    const ListTable& table = lists[list];
    const auto names = lists[target].Values(targetColumn);
    for (std::string_view column : engine::Words(columns)) {
      for (size_t i = 0; i < table.rows.size(); ++i) {
        const std::string& name = table.rows[i][table.Column(column)];
        // The insertion must stay last: it is reached by unknown names alone, and its result tells
        // whether this name was already reported, in whatever list that was.
        if (name.empty() || name == "None" || names.contains(name) || !reported.insert(name).second) continue;
        faults.Add("{}: {} \"{}\" is not in {}", table.NameOf(i), column, name, target);
      }
    }
  }
}

// Columns without an entry get a default Range, which accepts 0 and everything above it.
Range RangeOf(std::string_view list, std::string_view column) {
  for (const Range& range : ranges) {
    if (range.list == list && Contains(range.columns, column)) return range;
  }
  return {};
}

// Describes the range for the message, with the special cases first. Sizes in steps of 3 give "0
// or a multiple of 3", and without the test for aboveNothing a tiny fraction would be printed
// instead of "above 0". A range from 1 to 1 becomes just "1".
std::string Allowed(const Range& range) {
  if (range.step > 0) return fmt::format("0 or a multiple of {}", range.step);
  if (range.low == aboveNothing) return "above 0";
  if (range.high == belowOne) return "at least 0, and below 1";
  if (range.high == unlimited) return fmt::format("at least {}", range.low);
  return range.low == range.high ? fmt::format("{}", range.low) : fmt::format("from {} to {}", range.low, range.high);
}

bool IsInside(const Range& range, float number) {
  // With a step of 3, the remainder of 6 is 0 and that of 7 is 1, so 7 is refused. A step of 0
  // must be tested first, because fmod by 0 gives NaN, which would refuse every number.
  const bool fits = range.step == 0 || std::fmod(number, static_cast<float>(range.step)) == 0;
  return number >= range.low && number <= range.high && fits;
}

// The whole text must be a number. An empty cell, "3x" or a number too large for a float gives
// nothing, which is how the checks tell text columns from numeric ones.
std::optional<float> NumberIn(const std::string& text) {
  const char* last = text.data() + text.size();
  float number = 0;
  const auto [end, error] = std::from_chars(text.data(), last, number);
  return error == std::errc{} && end == last ? std::optional(number) : std::nullopt;
}

void CheckRanges(const ListTables& lists, Faults& faults) {
  for (const ListTable& table : lists) {
    for (size_t column = 0; column < table.columns.size(); ++column) {
      // The range depends on the column alone, so it is looked up once for all rows.
      const Range range = RangeOf(table.name, table.columns[column]);
      for (size_t i = 0; i < table.rows.size(); ++i) {
        // Cells that hold no number are skipped here, so names pass through this check untouched.
        const std::optional<float> number = NumberIn(table.rows[i][column]);
        faults.Require(!number || IsInside(range, *number), "{}: {} must be {}", table.NameOf(i), table.columns[column],
                       Allowed(range));
      }
    }
  }
}

void CheckOrders(const ListTables& lists, Faults& faults) {
  for (const auto& [list, low, high, mayBeEqual] : orders) {
    const ListTable& table = lists[list];
    for (size_t i = 0; i < table.rows.size(); ++i) {
      // value() throws if a cell isn't a number. CheckLists therefore calls this last, and
      // `orders` may only name numeric columns.
      const float first = NumberIn(table.rows[i][table.Column(low)]).value();
      const float second = NumberIn(table.rows[i][table.Column(high)]).value();
      // A DestructibleLeast of 3 with a DestructibleMost of 3 is refused, while a MinScale of 1
      // with a MaxScale of 1 is accepted.
      faults.Require(first < second || (mayBeEqual && first == second), "{}: {} must {} {}", table.NameOf(i), low,
                     mayBeEqual ? "not be above" : "be below", high);
    }
  }
}

bool Applies(const Need& need, std::string_view value) {
  if (need.condition == If::IsGiven) return IsGiven(value);
  // For IsNot the comparison turns around. In Effects.txt, the Type "Stun" is among the names, so
  // Contains is true, the right side is false, and Amount isn't needed. A Type outside the names
  // makes both sides false, and Amount is needed.
  return Contains(need.names, value) == (need.condition == If::Is);
}

// Several rules may ask for the same cell. A skill with the class NoDamage and a For but no Effect
// breaks two of them, but is reported once, with the reason that comes first in `needs`.
void CheckNeeds(const ListTables& lists, Faults& faults) {
  std::set<std::string> reported;  // cells
  for (const Need& need : needs) {
    const ListTable& table = lists[need.list];
    for (size_t i = 0; i < table.rows.size(); ++i) {
      const std::string& value = table.rows[i][table.Column(need.column)];
      if (IsGiven(table.rows[i][table.Column(need.needed)]) || !Applies(need, value)) continue;
      const std::string cell = fmt::format("{}: {}", table.NameOf(i), need.needed);
      if (reported.insert(cell).second) faults.Add("{} is needed, because {} is {}", cell, need.column, value);
    }
  }
}

}  // namespace

// Later steps rely on earlier ones, so their order matters. Texts() covers everything in `faults`,
// including what was there before the call.
void CheckLists(const Lists& lists, Faults& faults) {
  const ListTables tables(lists);
  CheckListKeys(tables, faults);
  if (faults.Texts().empty()) CheckRequiredNames(tables, faults);  // a name that occurs twice may replace another one
  CheckNames(tables, faults);
  CheckRanges(tables, faults);
  CheckNeeds(tables, faults);
  // CheckOrders would throw on a cell without a number, and the last two checks work on the lists
  // themselves instead of their text.
  if (!faults.Texts().empty()) return;  // the rest needs valid rows

  CheckOrders(tables, faults);
  CheckMonsterLists(lists, faults);
  CheckGrowth(lists, faults);
}

}  // namespace tables
