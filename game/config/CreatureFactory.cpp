/*
 * Builds heroes and monsters from the configuration tables. A hero is assembled anew for each
 * request, and so is a monster from CreateMonster. Other monsters start from masters:
 * InitMonsterParametersMasterCopies has to run for the location first, then GetMonster finds the
 * fitting master and copies its values into a new or pooled object, which the tower and elite
 * variants scale further. Objects come back through PutMonsterParamsToPool. Levels that fall
 * between two table rows use the lower row throughout the monster lookups that search by step.
 */
#include "game/config/CreatureFactory.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "game/combat/Monster.h"
#include "game/combat/PlayerModel.h"
#include "game/config/AttackFactory.h"
#include "game/config/StuffManager.h"
#include "game/model/Character.h"

namespace config {

// The table is grouped by level and then by parameter, while creatures take one map of levels for
// each parameter. So the constructor turns the grouping around once, and SetParameters only hands
// out the shared maps.
CreatureFactory::CreatureFactory(const StuffTables& stuff) : stuff(stuff) {
  std::map<ParameterEnum, std::map<int, float>> values;
  for (const auto& [level, row] : stuff.ParameterMaxValues) {
    for (const auto& [type, value] : row) values[type][level] = value;
  }
  for (auto& [type, levels] : values) {
    maxima[type] = std::make_shared<const std::map<int, float>>(std::move(levels));
  }
}

CreatureFactory::~CreatureFactory() = default;

// Gives a creature the rules for its parameters, which are their kinds, percentage caps and maxima
// by level, but no values of its own. Heroes and monsters both pass through here.
void CreatureFactory::SetParameters(combat::Creature& creature) const {
  for (const auto& [type, kind] : stuff.ParameterTypes) creature.AddParameterType(type, kind);
  for (const auto& [type, percent] : stuff.ParametersMaxPercentValues) {
    creature.AddParameterMaxPercentValue(type, percent);
  }
  for (const auto& [type, levels] : maxima) creature.AddParameterMaxValues(type, levels);
}

// Heroes

std::shared_ptr<combat::PlayerModel> CreatureFactory::GetPlayer(const model::Character& hero) const {
  // Builds the same model as for an arena opponent, then adds what only the hero's own data can
  // tell: the companion and the skills.
  auto model = CreateArenaOpponent(hero.Id, hero.Level());
  model->CompanionID = hero.CompanionID();
  model->Skills = GetPlayerSkills(hero);
  return model;
}

std::shared_ptr<combat::PlayerModel> CreatureFactory::CreateArenaOpponent(const std::string& opponentId,
                                                                          int level) const {
  const auto row = std::ranges::find(stuff.PlayerParameters, opponentId, &PlayerParametersMap::Id);
  // This must come before the row is used, since the end iterator can't be dereferenced.
  if (row == stuff.PlayerParameters.end()) throw std::invalid_argument("There is no hero " + opponentId);

  auto model = std::make_shared<combat::PlayerModel>(combat::HeroTables{stuff.CompanionBuffs, stuff.PlayerPower});
  model->Id = opponentId;
  model->Class = row->Class;
  model->Sex = row->Sex;
  model->VisionRange = row->VisionRange;
  model->Radius = row->Radius;
  model->BaseMovementSpeed = row->MoveSpeed;
  model->ResourceId = row->ResourcesPath;
  model->Level = level;
  SetParameters(*model);
  model->AddCriticalMultiplierParameter(row->CriticalStrikeMultiplier);
  for (const LinkedModsMap& link : stuff.LinkedMods) model->AddModLink(link.Parameter, link.Attribute, link.Multiplier);
  // The class has to be set by now, because it selects both these base values and the attacks
  // below. The table is nested by level and then attribute, while the model takes the attribute
  // first.
  for (const auto& [baseLevel, attributes] : stuff.AttributesBaseValues.At(model->Class)) {
    for (const auto& [attribute, value] : attributes) model->AddAttributeBaseValue(attribute, baseLevel, value);
  }
  model->Attacks = AttackFactory(stuff).GetPlayerAutoAttacks(model->Class);
  return model;
}

std::vector<std::shared_ptr<const combat::PlayerSkill>> CreatureFactory::GetPlayerSkills(
    const model::Character& hero) const {
  std::vector<std::shared_ptr<const combat::PlayerSkill>> skills;
  // The result keeps the order of hero.Skills, with one entry for each, so an index means the same
  // skill in both lists.
  for (const auto& skill : hero.Skills) skills.push_back(stuff.PlayerAttacks.GetGameSkill(skill->Id, skill->Level()));
  return skills;
}

// Monsters

std::shared_ptr<combat::Monster> CreatureFactory::CreateMonster(const std::string& monsterId, int monsterLevel,
                                                                bool isBoss) const {
  // Two tables are searched separately. The first gives the monster's own row, the second the
  // common base for its level and type, where isBoss overrides the type in the row.
  const MonsterParametersMap& row = GetMonsterParameter(monsterId, monsterLevel);
  const auto [level, base] = GetMonsterBase(monsterLevel, isBoss ? MonsterType::Boss : row.Type);

  auto monster = std::make_shared<combat::Monster>();
  monster->Id = row.Id;
  // This is the level of the base row, not the requested one: with bases for 1, 5 and 10, a
  // request for 7 makes a monster of level 5. GetMonster relies on this when it compares levels.
  monster->Level = level;
  monster->VisionRange = row.VisionRange;
  monster->Radius = row.Radius;
  monster->BaseMovementSpeed = row.MoveSpeed;
  monster->ResourceId = row.ResourcesPath;
  monster->FireDamageResistance = row.FireDamageResistance;
  monster->WaterDamageResistance = row.WaterDamageResistance;
  monster->EarthDamageResistance = row.EarthDamageResistance;
  monster->AirDamageResistance = row.AirDamageResistance;
  monster->MinScale = row.MinScale;
  monster->MaxScale = row.MaxScale;
  monster->CanBePushed = row.CanBePushed;
  monster->Experience = base.Experience * row.ExperienceMultiplier;
  monster->Attacks = AttackFactory(stuff).GetMonsterAutoAttacks(monsterId);
  monster->Skills = AttackFactory(stuff).GetMonsterActiveSkills(monsterId, level);

  // Base values grow with the level, and the monster's row scales them: a base life of 200 with a
  // multiplier of 1.5 gives 300. Values without a multiplier are taken from the row directly.
  monster->AddParameterValue(ParameterEnum::Life, base.Life * row.LifeMultiplier);
  monster->AddParameterValue(ParameterEnum::LifeRegeneration, row.LifeRegenerationPerSecond);
  monster->AddParameterValue(ParameterEnum::PhysicalResistance, row.PhysicalDamageResistance);
  monster->AddParameterValue(ParameterEnum::DamagePerSecond, base.DamagePerSecond * row.DamageMultiplier);
  monster->AddParameterValue(ParameterEnum::CriticalStrikeChance, row.CriticalStrikeChance);
  monster->AddParameterValue(ParameterEnum::CriticalStrikeMultiplier, row.CriticalStrikeMultiplier);
  monster->AddParameterValue(ParameterEnum::AttackSpeed, row.AttackSpeed);
  SetParameters(*monster);
  // Comes last, after the values and their limits are in place. The tower and elite variants call
  // it again after their multiplications.
  monster->UpdateValues();
  return monster;
}

void CreatureFactory::InitMonsterParametersMasterCopies(const BaseLocation& location) {
  // Clearing comes before the check for a boss, so masters of the previous location don't survive
  // in either case. The pool is left alone, as its objects get new values when they are reused.
  masterMonsters.clear();
  if (dynamic_cast<const BossLocation*>(&location)) return;  // those make their only foe themselves
  for (const MonsterSignature& signature : location.MonsterSignatures) {
    // The first matching id becomes the master. A signature without a match is skipped, and
    // GetMonster will then throw for such a monster unless another signature provides it.
    const auto ids = StuffManager(stuff).GetMonstersIdsNotResourcePath(signature.Type, signature.Class);
    if (!ids.empty()) masterMonsters.push_back(CreateMonster(ids.front(), signature.Level, false));
  }
}

std::shared_ptr<combat::Monster> CreatureFactory::GetMonster(const std::string& monsterId, int monsterLevel) {
  const int level = StuffManager(stuff).ClampMonsterLevel(monsterLevel);
  // Masters carry the level of their base row, so the requested level is reduced to its base row
  // too. With bases for 1, 5 and 10, a request for 7 finds a master that was made for level 6,
  // since both count as 5. The step is worked out once in the capture, not for each master.
  const auto isMeant = [&, step = GetMonsterBase(level, GetMonsterParameter(monsterId, level).Type).Level](auto& one) {
    return one->Id == monsterId && one->Level == step;
  };
  const auto master = std::ranges::find_if(masterMonsters, isMeant);
  if (master == masterMonsters.end()) {
    throw std::runtime_error(fmt::format(
        "No monster blueprint was found for specified monster id({}) and monster level({})", monsterId, level));
  }

  std::shared_ptr<combat::Monster> monster;
  if (monsterCorpsesPool.empty()) {
    monster = std::make_shared<combat::Monster>();
  } else {
    // The oldest object is taken first. Moving leaves a null pointer at the front, so the entry
    // has to be erased before the next request.
    monster = std::move(monsterCorpsesPool.front());
    monsterCorpsesPool.erase(monsterCorpsesPool.begin());
  }
  monster->InitValues(**master);
  return monster;
}

std::shared_ptr<combat::Monster> CreatureFactory::GetTowerMonster(const std::string& id, int level,
                                                                  const TowerLocation& floor) {
  // The multipliers apply to the object handed out here, not to the master, so the next monster
  // starts from the plain values again.
  auto monster = GetMonster(id, level);
  monster->MultiplyParameter(ParameterEnum::DamagePerSecond, floor.DpsMultiplier);
  monster->MultiplyParameter(ParameterEnum::Life, floor.HpMultiplier);
  monster->UpdateValues();
  return monster;
}

std::shared_ptr<combat::Monster> CreatureFactory::GetEliteMonster(const std::string& id, int level) {
  auto monster = GetMonster(id, level);
  // The row is chosen by the level of the base row that the monster carries, not by the argument,
  // so the table needs an entry for exactly that number.
  const EliteMonstersMultipliersMap& elite = *stuff.EliteMultipliers.At(monster->Level);
  monster->MultiplyParameter(ParameterEnum::DamagePerSecond, elite.DamageMultiplier);
  monster->MultiplyParameter(ParameterEnum::Life, elite.LifeMultiplier);
  // All fields of the elite row are factors here, even those named like plain values: a physical
  // resistance of 0.2 and a field of 1.5 give 0.3.
  monster->MultiplyParameter(ParameterEnum::LifeRegeneration, elite.LifeRegenerationPerSecond);
  monster->MultiplyParameter(ParameterEnum::PhysicalResistance, elite.PhysicalDamageResistance);
  monster->MultiplyParameter(ParameterEnum::CriticalStrikeChance, elite.CriticalStrikeChance);
  monster->MultiplyParameter(ParameterEnum::CriticalStrikeMultiplier, elite.CriticalStrikeMultiplier);
  monster->MultiplyParameter(ParameterEnum::AttackSpeed, elite.AttackSpeedMultiplier);

  monster->FireDamageResistance = monster->FireDamageResistance * elite.FireDamageResistance;
  monster->WaterDamageResistance = monster->WaterDamageResistance * elite.WaterDamageResistance;
  monster->EarthDamageResistance = monster->EarthDamageResistance * elite.EarthDamageResistance;
  monster->AirDamageResistance = monster->AirDamageResistance * elite.AirDamageResistance;
  monster->BaseMovementSpeed = monster->BaseMovementSpeed * elite.MoveSpeedMultiplier;
  monster->Experience *= elite.ExperienceMultiplier;
  // Both ends of the range get the same factor, which keeps their ratio.
  monster->MinScale *= elite.ScaleMultiplier;
  monster->MaxScale *= elite.ScaleMultiplier;
  monster->UpdateValues();
  return monster;
}

// The caller must stop using the monster and hand it in only once, because GetMonster will
// overwrite it and give it to someone else.
void CreatureFactory::PutMonsterParamsToPool(std::shared_ptr<combat::Monster> monster) {
  monsterCorpsesPool.push_back(std::move(monster));
}

// Tables

const MonsterParametersMap& CreatureFactory::GetMonsterParameter(const std::string& monsterID, int monsterLevel) const {
  if (monsterID.empty()) {
    throw std::invalid_argument("Cannot get monster parameters. MonsterID is null or empty");
  }
  if (monsterLevel < 1) {
    throw std::invalid_argument(fmt::format("Cannot get monster parameters. Invalid level ({})", monsterLevel));
  }
  const MonsterStuff* monster = stuff.Monsters.Find(monsterID);
  if (!monster || monster->Steps.empty()) {
    throw std::invalid_argument(
        fmt::format("Cannot get monster parameters. Parameter with id {} not represented in storage", monsterID));
  }
  // Steps must be sorted by rising level. The search stops at the first step above the level and
  // goes back one: with steps 1, 10 and 20, level 15 uses step 10. A level below the first step
  // throws.
  const auto isAbove = [&](const MonsterParametersMap* step) { return step->Level > monsterLevel; };
  const auto end = std::ranges::find_if(monster->Steps, isAbove);
  if (end != monster->Steps.begin()) return **std::prev(end);
  throw std::invalid_argument(
      fmt::format("Cannot get monster parameters. Parameter with id {} and level {} not represented in storage",
                  monsterID, monsterLevel));
}

CreatureFactory::BaseStep CreatureFactory::GetMonsterBase(int monsterLevel, MonsterType type) const {
  if (monsterLevel < 1) {
    throw std::invalid_argument(fmt::format("Cannot get monster base. Invalid level ({})", monsterLevel));
  }
  const std::pair<const int, By<MonsterType, MonsterBase>>* step = nullptr;
  for (const auto& entry : stuff.MonstersBases) {
    // Stopping here relies on the entries being ordered by level. The last one passed is the
    // answer, and its level is returned with it because callers need it as the monster's level.
    if (entry.first > monsterLevel) break;
    step = &entry;
  }
  if (step) return {step->first, step->second.At(type)};
  throw std::runtime_error(
      fmt::format("Cannot get monster base. {} {} not represented in storage", engine::NameOf(type), monsterLevel));
}

int CreatureFactory::GetMonsterExperience(MonsterType type, int monsterLevel) const {
  // Needs an entry for exactly this level and doesn't fall back to a lower one. It is the base
  // value without the monster's own multiplier, and the fraction is dropped.
  return static_cast<int>(stuff.MonstersBases.At(monsterLevel).At(type).Experience);
}

DamageSfxEnum CreatureFactory::GetMonsterSfxSend(const std::string& monsterID) const {
  // Hit sounds don't depend on the level, so the first step speaks for all.
  return stuff.Monsters.At(monsterID).Steps.at(0)->SendSfx;
}
DamageSfxEnum CreatureFactory::GetMonsterSfxReceive(const std::string& monsterID) const {
  return stuff.Monsters.At(monsterID).Steps.at(0)->ReceiveSfx;
}
const std::string& CreatureFactory::GetMonsterSoundHandlerID(const std::string& monsterID) const {
  // No step can lie above the largest int, so this reads the last step.
  return GetMonsterParameter(monsterID, std::numeric_limits<int>::max()).SfxID;
}

}  // namespace config
