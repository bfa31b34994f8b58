#include <algorithm>
#include <map>
#include <set>

#include "tools/tables/Check.h"
#include "tools/tables/Curves.h"

namespace tables {

using namespace config;

namespace {

constexpr MonsterType ordinaryTypes[] = {MonsterType::Melee, MonsterType::Range, MonsterType::Heavy, MonsterType::Zerg};

// The rows of an id are read from the first on, as long as it stays the same.
void CheckRows(const std::vector<MonsterParametersMap>& monsters, Faults& faults) {
  std::set<std::string> ids;
  const MonsterParametersMap* last = nullptr;
  for (const MonsterParametersMap& monster : monsters) {
    const bool goesOn = last && last->Id == monster.Id;
    if (goesOn) {
      faults.Unless(monster.Level > last->Level, "MonsterParameters {}: levels ascend", monster.Id);
    } else {
      faults.Unless(ids.insert(monster.Id).second, "MonsterParameters {}: its rows stand apart", monster.Id);
      faults.Unless(monster.Level == 1, "MonsterParameters {}: begins at level {}, not 1", monster.Id, monster.Level);
    }
    last = &monster;

    faults.Unless(monster.AttackSpeed == 1, "MonsterParameters {}: AttackSpeed is 1 for monsters", monster.Id);
    faults.Unless(monster.PhysicalDamageResistance < 1 && monster.CriticalStrikeChance < 1,
                  "MonsterParameters {}: resistance and chance are shares below 1", monster.Id);
  }
}

// The first class that has a type supplies it. Who gets to fight there is added to those met.
void CheckTeam(const std::string& place, const std::vector<std::string>& classes,
               const std::vector<MonsterParametersMap>& monsters, std::set<std::string>& met, Faults& faults) {
  std::set<MonsterType> types;
  bool ended = false;
  for (const std::string& name : classes) {
    faults.Unless(!name.empty(), "{}: a place for a monster class is empty; \"None\" ends the list", place);
    ended = ended || name == "None";
    if (ended || name.empty()) continue;
    const auto monsterClass = engine::TryParse<MonsterClass>(name);
    faults.Unless(monsterClass.has_value(), "{}: there are no monsters named {}", place, name);
    for (const MonsterParametersMap& monster : monsters) {
      if (monster.Class == monsterClass && types.insert(monster.Type).second) met.insert(monster.Id);
    }
  }
  for (MonsterType type : ordinaryTypes)
    faults.Unless(types.contains(type), "{}: none of its monsters is {}", place, engine::NameOf(type));
}

void CheckBoss(const std::string& id, const StuffStorageData& tables, Faults& faults) {
  const auto boss = std::ranges::find(*tables.MonsterParameters, id, &MonsterParametersMap::Id);
  if (boss == tables.MonsterParameters->end()) return;  // reported as a reference
  // A class of ordinary monsters would keep it from being loaded.
  faults.Unless(boss->Class == MonsterClass::Special, "Boss {}: its class is Special", id);
  faults.Unless(std::ranges::count(ordinaryTypes, boss->Type) == 1, "Boss {}: its type is an ordinary one", id);
  faults.Unless(!boss->ResourcesPath.empty(), "Boss {}: it has no model", id);
}

template <class Row>
void CheckTimes(std::string_view table, const Row& row, Faults& faults) {
  faults.Unless(row.DamageDelay > 0 && row.DamageDelay < row.Time, "{} {}: it strikes between its begin and its end",
                table, row.Id);
}

void CheckAttacks(const StuffStorageData& tables, Faults& faults) {
  std::map<std::string, MonsterType> types;
  for (const MonsterParametersMap& monster : *tables.MonsterParameters) types.emplace(monster.Id, monster.Type);

  for (const MonsterAttacksMap& attack : *tables.MonsterAttacks) {
    CheckTimes("MonsterAttacks", attack, faults);
    faults.Unless(attack.AreaType <= AreaTypeEnum::Trapezium, "MonsterAttacks {}: no such area can be built",
                  attack.Id);
    // A hero strikes every .9 s and would hold all others for ever.
    faults.Unless(!attack.Interuptable || types[attack.MonsterId] == MonsterType::Range,
                  "MonsterAttacks {}: only ranged monsters can be interrupted", attack.Id);
    // A blow falls where the monster looked when it began, so a quick one needs a circle.
    faults.Unless(attack.AreaType != AreaTypeEnum::Sector || attack.DamageDelay >= 1,
                  "MonsterAttacks {}: a sector that comes so quickly misses whoever moves", attack.Id);
    types.erase(attack.MonsterId);
  }
  for (const auto& [id, type] : types) faults.Add("{} has no attack", id);
}

void CheckMonsterSkills(const StuffStorageData& tables, Faults& faults) {
  std::set<std::string> first;
  for (const MonsterSkillsMap& skill : *tables.MonsterSkills) {
    if (skill.Level == 1) first.insert(skill.SkillGroupID);
    faults.Unless(skill.CastSpeed > 0, "MonsterSkills {}: CastSpeed divides, so it is above 0", skill.SkillGroupID);
    faults.Unless(skill.AreaType <= AreaTypeEnum::Trapezium, "MonsterSkills {}: no such area can be built",
                  skill.SkillGroupID);
  }
  for (const MonsterSkillGroupsMap& group : *tables.MonsterSkillGroups) {
    CheckTimes("MonsterSkillGroups", group, faults);
    const bool isLeap = group.SkillClass <= SkillClassEnum::LeapEnd;
    faults.Unless(isLeap ? group.Threshold < 0 : group.Threshold == 2 || group.Threshold == 3,
                  "MonsterSkillGroups {}: models have clips 2 and 3, and a leap is -1", group.Id);
    faults.Unless(first.contains(group.Id), "MonsterSkillGroups {}: it has no level 1", group.Id);
  }
}

// A run begins at any of the packs. The first hero manages what five plain monsters can take.
void CheckMonsterPacks(const StuffStorageData& tables, Faults& faults) {
  constexpr int places = 5;
  std::map<MonsterType, float> life;
  for (const MonsterBaseParametersMap& base : *tables.MonsterBaseParameters) {
    if (base.Level == 1) life[base.Type] = base.Life;
  }
  for (const MobPackGenerationMap& pack : *tables.MobPackGenegation) {
    const std::string name = fmt::format("Pack {} {} {} {}", pack.Meele, pack.Range, pack.Tank, pack.Zerg);
    const int others = pack.Meele + pack.Range + pack.Tank;
    faults.Unless(others + pack.Zerg > 0, "{}: it is empty", name);
    faults.Unless(others <= places && pack.Zerg <= places, "{}: a room has {} places for the swarm and {} for others",
                  name, places, places);
    const float all = static_cast<float>(pack.Meele) * life[MonsterType::Melee] +
                      static_cast<float>(pack.Range) * life[MonsterType::Range] +
                      static_cast<float>(pack.Tank) * life[MonsterType::Heavy] +
                      static_cast<float>(pack.Zerg) * life[MonsterType::Zerg];
    faults.Unless(all <= 5 * life[MonsterType::Melee], "{}: too much for a first fight", name);
  }
}

// A series of kills ends on the way to the next pack, and nowhere are there more at once than in the tower.
void CheckSprees(const StuffStorageData& tables, Faults& faults) {
  int most = 0;
  for (const TowerDungeonsMap& floor : *tables.TowerDungeons)
    most = std::max(most, floor.MeleeAmount + floor.RangeAmount + floor.HeavyAmount + floor.ZergAmount);
  for (const KillingSpreeMap& spree : *tables.KillingSpree)
    faults.Unless(spree.Kills <= most, "KillingSpree {}: nowhere are so many together", spree.Kills);
}

}  // namespace

void CheckMonsters(const StuffStorageData& tables, Faults& faults) {
  const auto& monsters = *tables.MonsterParameters;
  CheckRows(monsters, faults);
  CheckAttacks(tables, faults);
  CheckMonsterSkills(tables, faults);
  CheckMonsterPacks(tables, faults);
  CheckSprees(tables, faults);

  std::set<std::string> bosses, met;
  for (const DungeonsMap& dungeon : *tables.Dungeons) {
    CheckTeam(dungeon.Id, {dungeon.Monsters0, dungeon.Monsters1, dungeon.Monsters2}, monsters, met, faults);
    bosses.insert(dungeon.BossID);
  }
  for (const TowerDungeonsMap& floor : *tables.TowerDungeons)
    CheckTeam(floor.Id, {floor.MonstersMelee, floor.MonstersRange, floor.MonstersHeavy, floor.MonstersZerg}, monsters,
              met, faults);
  for (const MonsterParametersMap& monster : monsters) {
    const bool isMet = monster.Class == MonsterClass::Special || monster.Level > 1 || met.contains(monster.Id);
    faults.Unless(isMet, "{}: never appears, for everywhere another {} comes first", monster.Id,
                  engine::NameOf(monster.Type));
  }
  for (const MazeBossInfoMap& boss : *tables.MazeBosses) bosses.insert(boss.ID);
  for (const InvasionPortalsBossesMap& boss : *tables.InvasionPortalsBosses) bosses.insert(boss.Id);
  for (const std::string& boss : bosses) CheckBoss(boss, tables, faults);
}

}  // namespace tables
