#include "game/combat/factories/CreatureFactory.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "game/combat/Monster.h"
#include "game/combat/PlayerModel.h"
#include "game/combat/factories/AttackFactory.h"
#include "game/config/StuffManager.h"
#include "game/model/account/Character.h"

namespace combat {

CreatureFactory::CreatureFactory(const config::StuffTables& stuff) : stuff(stuff) {
  std::map<config::ParameterEnum, std::map<int, float>> values;
  for (const auto& [level, row] : stuff.ParameterMaxValues) {
    for (const auto& [type, value] : row) values[type][level] = value;
  }
  for (auto& [type, levels] : values) {
    maxima[type] = std::make_shared<const std::map<int, float>>(std::move(levels));
  }
}

CreatureFactory::~CreatureFactory() = default;

void CreatureFactory::SetParameters(Creature& creature) const {
  for (const auto& [type, kind] : stuff.ParameterTypes) creature.AddParameterType(type, kind);
  for (const auto& [type, percent] : stuff.ParametersMaxPercentValues) {
    creature.AddParameterMaxPercentValue(type, percent);
  }
  for (const auto& [type, levels] : maxima) creature.AddParameterMaxValues(type, levels);
}

// Heroes

// The same stats as an arena opponent, plus companion and skills.
std::shared_ptr<PlayerModel> CreatureFactory::GetPlayer(const model::Character& hero) const {
  auto model = CreateArenaOpponent(hero.Id, hero.Level());
  model->CompanionID = hero.CompanionID();
  model->Skills = GetPlayerSkills(hero);
  return model;
}

std::shared_ptr<PlayerModel> CreatureFactory::CreateArenaOpponent(const std::string& opponentId, int level) const {
  const auto row = std::ranges::find(stuff.PlayerParameters, opponentId, &config::PlayerParametersMap::Id);
  if (row == stuff.PlayerParameters.end()) throw std::invalid_argument("There is no hero " + opponentId);

  auto model = std::make_shared<PlayerModel>(HeroTables{stuff.CompanionBuffs, stuff.PlayerPower});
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
  for (const config::LinkedModsMap& link : stuff.LinkedMods)
    model->AddModLink(link.Parameter, link.Attribute, link.Multiplier);
  for (const auto& [baseLevel, attributes] : stuff.AttributesBaseValues.At(model->Class)) {
    for (const auto& [attribute, value] : attributes) model->AddAttributeBaseValue(attribute, baseLevel, value);
  }
  model->Attacks = AttackFactory(stuff).GetPlayerAutoAttacks(model->Class);
  return model;
}

std::vector<std::shared_ptr<const PlayerSkill>> CreatureFactory::GetPlayerSkills(const model::Character& hero) const {
  std::vector<std::shared_ptr<const PlayerSkill>> skills;
  for (const auto& skill : hero.Skills) skills.push_back(AttackFactory(stuff).GetGameSkill(skill->Id, skill->Level()));
  return skills;
}

// Monsters

void CreatureFactory::InitMonsterParametersMasterCopies(const config::BaseLocation& location) {
  masterMonsters.clear();
  for (const config::MonsterSignature& signature : location.MonsterSignatures) {
    const auto ids = config::StuffManager(stuff).GetMonstersIdsNotResourcePath(signature.Type, signature.Class);
    if (!ids.empty()) masterMonsters.push_back(CreateMonster(ids.front(), signature.Level, false));
  }
}

std::shared_ptr<Monster> CreatureFactory::CreateMonster(const std::string& monsterId, int monsterLevel,
                                                        bool isBoss) const {
  const config::MonsterParametersMap& row = GetMonsterParameter(monsterId, monsterLevel);
  const auto [level, base] = GetMonsterBase(monsterLevel, isBoss ? config::MonsterType::Boss : row.Type);

  auto monster = std::make_shared<Monster>();
  monster->Id = row.Id;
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

  monster->AddParameterValue(config::ParameterEnum::Life, base.Life * row.LifeMultiplier);
  monster->AddParameterValue(config::ParameterEnum::LifeRegeneration, row.LifeRegenerationPerSecond);
  monster->AddParameterValue(config::ParameterEnum::PhysicalResistance, row.PhysicalDamageResistance);
  monster->AddParameterValue(config::ParameterEnum::DamagePerSecond, base.DamagePerSecond * row.DamageMultiplier);
  monster->AddParameterValue(config::ParameterEnum::CriticalStrikeChance, row.CriticalStrikeChance);
  monster->AddParameterValue(config::ParameterEnum::CriticalStrikeMultiplier, row.CriticalStrikeMultiplier);
  monster->AddParameterValue(config::ParameterEnum::AttackSpeed, row.AttackSpeed);
  SetParameters(*monster);
  monster->UpdateValues();
  return monster;
}

std::shared_ptr<Monster> CreatureFactory::GetMonster(const std::string& monsterId, int monsterLevel) {
  const int level = config::StuffManager(stuff).ClampMonsterLevel(monsterLevel);
  const int masterLevel = GetMonsterBase(level, GetMonsterParameter(monsterId, level).Type).Level;
  const auto master = std::ranges::find_if(masterMonsters, [&](const auto& candidate) {
    return candidate->Id == monsterId && candidate->Level == masterLevel;
  });
  if (master == masterMonsters.end()) {
    throw std::runtime_error(fmt::format("The location has no monster {} of level {}", monsterId, level));
  }

  std::shared_ptr<Monster> monster;
  if (monsterCorpsesPool.empty()) {
    monster = std::make_shared<Monster>();
  } else {
    monster = std::move(monsterCorpsesPool.front());
    monsterCorpsesPool.erase(monsterCorpsesPool.begin());
  }
  monster->InitValues(**master);
  return monster;
}

std::shared_ptr<Monster> CreatureFactory::GetTowerMonster(const std::string& id, int level,
                                                          const config::TowerLocation& floor) {
  auto monster = GetMonster(id, level);
  monster->MultiplyParameter(config::ParameterEnum::DamagePerSecond, floor.DpsMultiplier);
  monster->MultiplyParameter(config::ParameterEnum::Life, floor.HpMultiplier);
  monster->UpdateValues();
  return monster;
}

std::shared_ptr<Monster> CreatureFactory::GetEliteMonster(const std::string& id, int level) {
  auto monster = GetMonster(id, level);
  const config::EliteMonstersMultipliersMap& elite = *stuff.EliteMultipliers.At(monster->Level);
  monster->MultiplyParameter(config::ParameterEnum::DamagePerSecond, elite.DamageMultiplier);
  monster->MultiplyParameter(config::ParameterEnum::Life, elite.LifeMultiplier);
  monster->MultiplyParameter(config::ParameterEnum::LifeRegeneration, elite.LifeRegenerationPerSecond);
  monster->MultiplyParameter(config::ParameterEnum::PhysicalResistance, elite.PhysicalDamageResistance);
  monster->MultiplyParameter(config::ParameterEnum::CriticalStrikeChance, elite.CriticalStrikeChance);
  monster->MultiplyParameter(config::ParameterEnum::CriticalStrikeMultiplier, elite.CriticalStrikeMultiplier);
  monster->MultiplyParameter(config::ParameterEnum::AttackSpeed, elite.AttackSpeedMultiplier);

  monster->FireDamageResistance = monster->FireDamageResistance * elite.FireDamageResistance;
  monster->WaterDamageResistance = monster->WaterDamageResistance * elite.WaterDamageResistance;
  monster->EarthDamageResistance = monster->EarthDamageResistance * elite.EarthDamageResistance;
  monster->AirDamageResistance = monster->AirDamageResistance * elite.AirDamageResistance;
  monster->BaseMovementSpeed = monster->BaseMovementSpeed * elite.MoveSpeedMultiplier;
  monster->Experience *= elite.ExperienceMultiplier;
  monster->MinScale *= elite.ScaleMultiplier;
  monster->MaxScale *= elite.ScaleMultiplier;
  monster->UpdateValues();
  return monster;
}

void CreatureFactory::PutMonsterParamsToPool(std::shared_ptr<Monster> monster) {
  monsterCorpsesPool.push_back(std::move(monster));
}

// Tables

const config::MonsterParametersMap& CreatureFactory::GetMonsterParameter(const std::string& monsterID,
                                                                         int monsterLevel) const {
  if (monsterID.empty()) {
    throw std::invalid_argument("Cannot get monster parameters. MonsterID is null or empty");
  }
  if (monsterLevel < 1) {
    throw std::invalid_argument(fmt::format("Cannot get monster parameters. Invalid level ({})", monsterLevel));
  }
  const config::MonsterStuff* monster = stuff.Monsters.Find(monsterID);
  if (!monster || monster->Steps.empty()) {
    throw std::invalid_argument(fmt::format("Cannot get monster parameters. There is no monster {}", monsterID));
  }
  const auto isAbove = [&](const config::MonsterParametersMap* step) { return step->Level > monsterLevel; };
  const auto end = std::ranges::find_if(monster->Steps, isAbove);
  if (end != monster->Steps.begin()) return **std::prev(end);
  throw std::invalid_argument(
      fmt::format("Cannot get monster parameters. There is no monster {} of level {}", monsterID, monsterLevel));
}

CreatureFactory::BaseStep CreatureFactory::GetMonsterBase(int monsterLevel, config::MonsterType type) const {
  if (monsterLevel < 1) {
    throw std::invalid_argument(fmt::format("Cannot get monster base. Invalid level ({})", monsterLevel));
  }
  const std::pair<const int, config::By<config::MonsterType, config::MonsterBase>>* step = nullptr;
  for (const auto& entry : stuff.MonstersBases) {
    if (entry.first > monsterLevel) break;
    step = &entry;
  }
  if (step) return {step->first, step->second.At(type)};
  throw std::runtime_error(
      fmt::format("Cannot get monster base. There is none for {} of level {}", engine::NameOf(type), monsterLevel));
}

config::DamageSfxEnum CreatureFactory::GetMonsterSfxSend(const std::string& monsterID) const {
  return stuff.Monsters.At(monsterID).Steps.at(0)->SendSfx;
}
config::DamageSfxEnum CreatureFactory::GetMonsterSfxReceive(const std::string& monsterID) const {
  return stuff.Monsters.At(monsterID).Steps.at(0)->ReceiveSfx;
}
const std::string& CreatureFactory::GetMonsterSoundHandlerID(const std::string& monsterID) const {
  return GetMonsterParameter(monsterID, std::numeric_limits<int>::max()).SfxID;
}

}  // namespace combat
