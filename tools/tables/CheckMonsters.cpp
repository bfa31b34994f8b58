/*
 * Checks the tables of monsters: their rows, attacks, skills and packs, and whether the places
 * where they fight can be filled from them. The checks that need one or two tables run first and
 * are independent of each other. Then the dungeons and the tower floors are walked; this collects
 * the monsters that can appear and the bosses of the dungeons. Only after that can the public
 * function tell which monsters never appear, and check every boss once, however many tables name
 * it.
 */
#include <algorithm>
#include <map>
#include <set>

#include "tools/tables/Check.h"
#include "tools/tables/Curves.h"

namespace tables {

using namespace config;

namespace {

// Each dungeon and each tower floor must offer a monster of all these types, and a boss must have
// one of them.
constexpr MonsterType ordinaryTypes[] = {MonsterType::Melee, MonsterType::Range, MonsterType::Heavy, MonsterType::Zerg};

// The game reads a monster's rows from the first one until the id changes.
void CheckRows(const std::vector<MonsterParametersRow>& monsters, Faults& faults) {
  // Holds the id of each run of rows begun so far. With the rows A1, A2, B1, A3, the last one
  // begins a new run of A, and the failed insertion shows that the rows of A aren't adjacent.
  std::set<std::string> ids;
  const MonsterParametersRow* last = nullptr;
  for (const MonsterParametersRow& monster : monsters) {
    // There is no previous row at first, so the first row always begins a monster.
    const bool isSameMonster = last && last->Id == monster.Id;
    if (isSameMonster) {
      // Gaps are allowed, so 1, 5, 9 passes, but a repeated level is a fault.
      faults.Require(monster.Level > last->Level, "MonsterParameters {}: levels must ascend", monster.Id);
    } else {
      faults.Require(ids.insert(monster.Id).second, "MonsterParameters {}: its rows must be adjacent", monster.Id);
      faults.Require(monster.Level == 1, "MonsterParameters {}: begins at level {}, not 1", monster.Id, monster.Level);
    }
    last = &monster;

    faults.Require(monster.AttackSpeed == 1, "MonsterParameters {}: AttackSpeed must be 1 for monsters", monster.Id);
    faults.Require(monster.PhysicalDamageResistance < 1 && monster.CriticalStrikeChance < 1,
                   "MonsterParameters {}: resistance and chance must be below 1", monster.Id);
  }
}

// Monsters of each type are taken from the first class that has that type. Adds the monsters that can appear there to
// `appearing`.
void CheckTeam(const std::string& place, const std::vector<std::string>& classes,
               const std::vector<MonsterParametersRow>& monsters, std::set<std::string>& appearing, Faults& faults) {
  // The types that already have a monster. It is shared by all classes of the place, so the order
  // of the classes decides which monster is taken.
  std::set<MonsterType> types;
  bool ended = false;
  for (const std::string& name : classes) {
    faults.Require(!name.empty(), "{}: a monster class is empty; end the list with \"None\"", place);
    // Names after "None" are ignored, but the loop goes on, so that an empty one among them is
    // still reported.
    ended = ended || name == "None";
    if (ended || name.empty()) continue;
    const auto monsterClass = engine::TryParse<MonsterClass>(name);
    faults.Require(monsterClass.has_value(), "{}: there is no monster class {}", place, name);
    for (const MonsterParametersRow& monster : monsters) {
      // If the first class has Melee and Range and the second Melee and Heavy, the second adds
      // only its Heavy monster. The further rows of a monster change nothing, as its type is taken
      // by then. An unknown class leaves monsterClass without a value, which equals no monster's
      // class.
      if (monster.Class == monsterClass && types.insert(monster.Type).second) appearing.insert(monster.Id);
    }
  }
  for (MonsterType type : ordinaryTypes)
    faults.Require(types.contains(type), "{}: none of its monsters is {}", place, engine::NameOf(type));
}

void CheckBoss(const std::string& id, const TablesDocument& tables, Faults& faults) {
  // Finds the first row of the boss. Its other rows are not looked at here.
  const auto boss = std::ranges::find(*tables.MonsterParameters, id, &MonsterParametersRow::Id);
  if (boss == tables.MonsterParameters->end()) return;  // already reported as a missing reference
  // With the class of ordinary monsters, the boss wouldn't be loaded.
  faults.Require(boss->Class == MonsterClass::Special, "Boss {}: its class must be Special", id);
  faults.Require(std::ranges::count(ordinaryTypes, boss->Type) == 1,
                 "Boss {}: its type must be that of an ordinary monster", id);
  faults.Require(!boss->ResourcesPath.empty(), "Boss {}: it has no model", id);
}

// Works for any row with a DamageDelay, a Time and an Id, which both the attacks and the skill
// groups of monsters have. A hit exactly at the start or at the end is a fault.
template <class Row>
void CheckTimes(std::string_view table, const Row& row, Faults& faults) {
  faults.Require(row.DamageDelay > 0 && row.DamageDelay < row.Time, "{} {}: it must hit between its start and its end",
                 table, row.Id);
}

void CheckAttacks(const TablesDocument& tables, Faults& faults) {
  std::map<std::string, MonsterType> types;
  // A monster has a row for each of its levels; emplace keeps the type from the first of them.
  for (const MonsterParametersRow& monster : *tables.MonsterParameters) types.emplace(monster.Id, monster.Type);

  for (const MonsterAttacksRow& attack : *tables.MonsterAttacks) {
    CheckTimes("MonsterAttacks", attack, faults);
    faults.Require(attack.AreaType <= AreaTypeEnum::Trapezium, "MonsterAttacks {}: this type of area is not supported",
                   attack.Id);
    // Heroes hit every 0.9 s, and would keep interrupting all others forever.
    faults.Require(!attack.Interuptable || types[attack.MonsterId] == MonsterType::Range,
                   "MonsterAttacks {}: only ranged monsters can be interrupted", attack.Id);
    // An attack hits where the monster was facing when it began, so a quick one needs a circle.
    faults.Require(attack.AreaType != AreaTypeEnum::Sector || attack.DamageDelay >= 1,
                   "MonsterAttacks {}: a sector this quick misses everyone who moves", attack.Id);
    // What remains in the map after the loop are the monsters without an attack. This must come
    // after the check for interruption, which still looks up the type.
    types.erase(attack.MonsterId);
  }
  for (const auto& [id, type] : types) faults.Add("{} has no attack", id);
}

void CheckMonsterSkills(const TablesDocument& tables, Faults& faults) {
  std::set<std::string> first;
  for (const MonsterSkillsRow& skill : *tables.MonsterSkills) {
    // Collects the groups that have a row for level 1, for the check of the groups below.
    if (skill.Level == 1) first.insert(skill.SkillGroupID);
    faults.Require(skill.CastSpeed > 0, "MonsterSkills {}: CastSpeed is a divisor, so it must be above 0",
                   skill.SkillGroupID);
    faults.Require(skill.AreaType <= AreaTypeEnum::Trapezium, "MonsterSkills {}: this type of area is not supported",
                   skill.SkillGroupID);
  }
  for (const MonsterSkillGroupsRow& group : *tables.MonsterSkillGroups) {
    CheckTimes("MonsterSkillGroups", group, faults);
    // The comparison relies on the order of SkillClassEnum: everything up to LeapEnd counts as a
    // leap. A new class that isn't a leap must therefore come after it.
    const bool isLeap = group.SkillClass <= SkillClassEnum::LeapEnd;
    faults.Require(isLeap ? group.Threshold < 0 : group.Threshold == 2 || group.Threshold == 3,
                   "MonsterSkillGroups {}: Clip must be 2 or 3, or -1 for a leap", group.Id);
    faults.Require(first.contains(group.Id), "MonsterSkillGroups {}: it has no level 1", group.Id);
  }
}

// Any of the packs can be the first of a run. A new hero can handle a pack with as much life as five melee monsters.
void CheckMonsterPacks(const TablesDocument& tables, Faults& faults) {
  constexpr int positions = 5;  // rooms_tool finds as many for each pack
  std::map<MonsterType, float> life;
  for (const MonsterBaseParametersRow& base : *tables.MonsterBaseParameters) {
    // The packs are judged as a first fight, so only the life at level 1 counts.
    if (base.Level == 1) life[base.Type] = base.Life;
  }
  for (const MobPackGenerationRow& pack : *tables.MobPackGenegation) {
    const std::string name = fmt::format("Pack {} {} {} {}", pack.Meele, pack.Range, pack.Tank, pack.Zerg);
    // The swarm is counted apart because it has its own places: 5 ordinary monsters and 5 of Zerg
    // fit in one room, but 6 ordinary ones don't, even without a swarm.
    const int ordinary = pack.Meele + pack.Range + pack.Tank;
    faults.Require(ordinary + pack.Zerg > 0, "{}: it is empty", name);
    faults.Require(ordinary <= positions && pack.Zerg <= positions,
                   "{}: a room has {} places for the swarm and {} for others", name, positions, positions);
    const float packLife = static_cast<float>(pack.Meele) * life[MonsterType::Melee] +
                           static_cast<float>(pack.Range) * life[MonsterType::Range] +
                           static_cast<float>(pack.Tank) * life[MonsterType::Heavy] +
                           static_cast<float>(pack.Zerg) * life[MonsterType::Zerg];
    // With a life of 100 for Melee and 300 for Heavy, two Melee and one Heavy have 500, which is
    // just allowed. One more monster of any kind would be too much.
    faults.Require(packLife <= 5 * life[MonsterType::Melee], "{}: too strong for a first fight", name);
  }
}

// A killing spree ends on the way to the next pack, and the largest packs are in the tower.
void CheckSprees(const TablesDocument& tables, Faults& faults) {
  // Stays 0 if the tower has no floors, and then any spree above 0 kills is reported.
  int largestPack = 0;
  for (const TowerDungeonsRow& floor : *tables.TowerDungeons)
    largestPack = std::max(largestPack, floor.MeleeAmount + floor.RangeAmount + floor.HeavyAmount + floor.ZergAmount);
  for (const KillingSpreeRow& spree : *tables.KillingSpree)
    faults.Require(spree.Kills <= largestPack, "KillingSpree {}: there are never so many monsters together",
                   spree.Kills);
}

}  // namespace

void CheckMonsters(const TablesDocument& tables, Faults& faults) {
  const auto& monsters = *tables.MonsterParameters;
  CheckRows(monsters, faults);
  CheckAttacks(tables, faults);
  CheckMonsterSkills(tables, faults);
  CheckMonsterPacks(tables, faults);
  CheckSprees(tables, faults);

  std::set<std::string> bosses, appearing;
  for (const DungeonsRow& dungeon : *tables.Dungeons) {
    CheckTeam(dungeon.Id, {dungeon.Monsters0, dungeon.Monsters1, dungeon.Monsters2}, monsters, appearing, faults);
    bosses.insert(dungeon.BossID);
  }
  for (const TowerDungeonsRow& floor : *tables.TowerDungeons)
    CheckTeam(floor.Id, {floor.MonstersMelee, floor.MonstersRange, floor.MonstersHeavy, floor.MonstersZerg}, monsters,
              appearing, faults);
  for (const MonsterParametersRow& monster : monsters) {
    // A monster is judged by its row of level 1 alone, or it would be reported again for each
    // higher level. Those of class Special are exempt, as they come as bosses and not through the
    // classes of a team.
    const bool appears = monster.Class == MonsterClass::Special || monster.Level > 1 || appearing.contains(monster.Id);
    faults.Require(appears,
                   "{}: never appears. In a row of Places.txt, put {} before all other classes with a {} monster",
                   monster.Id, engine::NameOf(monster.Class), engine::NameOf(monster.Type));
  }
  for (const MazeBossInfoRow& boss : *tables.MazeBosses) bosses.insert(boss.ID);
  for (const InvasionPortalsBossesRow& boss : *tables.InvasionPortalsBosses) bosses.insert(boss.Id);
  for (const std::string& boss : bosses) CheckBoss(boss, tables, faults);
}

}  // namespace tables
