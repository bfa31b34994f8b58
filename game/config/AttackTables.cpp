/*
 * Looks up attacks, skills and effects by id and picks the stats that apply at a level, without
 * changing the tables. Hero and monster queries meet in GetStats, which throws where FindStats
 * finds nothing; they differ in the checks made before that. Heroes have a highest skill level and
 * may ask for an effect that yields null, whereas monsters have neither. Upgrade costs bypass this
 * fallback and come from the exact next entry. Results point into the tables, so these must
 * outlive them.
 */
#include "game/config/AttackTables.h"

#include <algorithm>
#include <stdexcept>

#include "game/config/SkillDefinitions.h"
#include "game/foundation/Weights.h"

namespace config {

namespace {

// Not every level has a row with stats. If there are rows for levels 1 and 3, the one for level 1 also applies at
// level 2. Returns null if there is none up to this level.
template <class Stats>
const Stats* FindStats(const std::map<int, Stats>& levels, int level) {
  // Keys ascend in a std::map, so the last entry with stats before the break is the nearest one.
  // With stats at 1 and 4 and only a cost at 2, level 3 takes 1, skips 2, stops at 4 and returns
  // the stats of 1.
  const Stats* found = nullptr;
  for (const auto& [firstLevel, stats] : levels) {
    if (firstLevel > level) break;
    const bool hasRow = stats.isAssigned;  // otherwise, the entry only says what it takes to reach this level
    if (hasRow) found = &stats;
  }
  return found;
}

// The kind only goes into the error text. Effect lookups pass the effect's id there, so the
// message tells which effect lacks a row.
template <class Stats>
const Stats& GetStats(const std::map<int, Stats>& levels, int level, std::string_view skill, std::string_view kind) {
  if (const Stats* found = FindStats(levels, level)) return *found;
  throw std::runtime_error(fmt::format("Skill {} has no {} row for level {} or below", skill, kind, level));
}

template <class Value>
const Value& FindOrThrow(const engine::OrderedMap<std::string, Value>& table, const std::string& id, const char* kind) {
  if (const Value* found = table.Find(id)) return *found;
  throw std::invalid_argument(fmt::format("There is no {} with the id \"{}\"", kind, id));
}

// Includes entries that only hold the cost of a level, so a skill can be raised to a level that
// brings no new stats. Gives 0 if there are no entries.
int HighestLevel(const PlayerSkillGroup& skill) {
  return skill.levels.empty() ? 0 : skill.levels.rbegin()->first;
}

// The elements follow each other in the order of skillTypes. The list is sorted by unlock within
// an element, but not as a whole.
std::vector<const PlayerSkillGroup*> SkillsOf(const PlayerAttackTables& attacks, PlayerClass playerClass) {
  std::vector<const PlayerSkillGroup*> all;
  for (const DamageType type : PlayerAttackTables::skillTypes) {
    std::ranges::copy(attacks.GetSkills(playerClass, type), std::back_inserter(all));
  }
  return all;
}

}  // namespace

template <class Attack, class SkillGroup>
const Attack& AttackTables<Attack, SkillGroup>::GetAttack(const std::string& attackID) const {
  return FindOrThrow(autoAttacks, attackID, "Attack");
}

template <class Attack, class SkillGroup>
const SkillGroup& AttackTables<Attack, SkillGroup>::GetSkillGroup(const std::string& skillID) const {
  return FindOrThrow(skillGroups, skillID, "Skill");
}

template <class Attack, class SkillGroup>
std::vector<std::string> AttackTables<Attack, SkillGroup>::GetSkillEffectIDs(const std::string& skillID) const {
  GetSkillGroup(skillID);  // throws if there is no such skill
  std::vector<std::string> ids;
  for (const auto& [id, group] : skillEffectGroups) {
    if (group.effects.Contains(skillID)) ids.push_back(id);
  }
  return ids;
}

// The templates' members are defined in this source file, so other translation units depend on
// these two instantiations. Another pair of types would need its own line here.
template struct AttackTables<PlayerAttack, PlayerSkillGroup>;
template struct AttackTables<MonsterAttack, MonsterSkillGroup>;

// Heroes

const PlayerSkill& PlayerAttackTables::GetSkillStats(const PlayerSkillGroup& skill, int skillLevel) const {
  // FindStats has no upper limit: if the highest level is 5, it would answer for level 9 with the
  // stats of 5 or below. This check turns such a level into an error.
  const bool hasLevel = skillLevel >= 1 && skillLevel <= HighestLevel(skill);
  if (!hasLevel) throw std::invalid_argument(fmt::format("{} has no level {}", skill.GroupID(), skillLevel));
  return GetStats(skill.levels, skillLevel, skill.GroupID(), "skill");
}

const PlayerSkillEffectLevel* PlayerAttackTables::GetEffectStats(const std::string& skillID,
                                                                 const std::string& effectID, int skillLevel) const {
  if (effectID.empty()) return nullptr;
  const PlayerSkillEffectGroup& group = skillEffectGroups.At(effectID);
  // Must come before Find: an effect that no skill applies gives null, but one that other skills
  // apply and this one doesn't is an error.
  if (group.effects.Empty()) return nullptr;
  const PlayerSkillEffect* effect = group.effects.Find(skillID);
  if (!effect) throw std::runtime_error(fmt::format("Skill {} has no rows for effect {}", skillID, effectID));
  // The level isn't checked against the effect's rows. With rows at 1 and 4, level 10 gets the
  // stats of 4.
  return &GetStats(effect->levels, skillLevel, skillID, effectID);
}

std::vector<const PlayerSkillGroup*> PlayerAttackTables::GetSkills(PlayerClass playerClass,
                                                                   DamageType damageType) const {
  std::vector<const PlayerSkillGroup*> skills;
  for (const auto& [id, group] : skillGroups) {
    if (group.PlayerClass == playerClass && group.DamageType == damageType) skills.push_back(&group);
  }
  std::ranges::stable_sort(
      skills, {}, [](const PlayerSkillGroup* group) { return std::pair(group->UnlockLevel, group->UnlockPrice); });
  return skills;
}

std::string PlayerAttackTables::GetStartingSkillID(PlayerClass playerClass) const {
  // GetSkills sorts by unlock level and then by price, so the first match is also the cheapest
  // one.
  for (const PlayerSkillGroup* skill : GetSkills(playerClass, DamageType::Fire)) {
    if (skill->UnlockLevel == 1) return skill->GroupID();
  }
  return "";
}

std::vector<std::string> PlayerAttackTables::GetArenaOpponentSkillIDs(PlayerClass playerClass, int level,
                                                                      engine::Random& random) const {
  constexpr size_t skillsOfAnOpponent = 3;
  std::vector<std::string> ids;
  foundation::Shuffle skills(SkillsOf(*this, playerClass), random);
  // Skills above the level are drawn and dropped without taking up a place. If the shuffle runs
  // out first, the opponent gets fewer than three skills, possibly none.
  while (ids.size() < skillsOfAnOpponent && skills.Any()) {
    const PlayerSkillGroup* skill = skills.Next();
    if (skill->UnlockLevel <= level) ids.push_back(skill->GroupID());
  }
  return ids;
}

// Both conditions must hold for the same effect: regeneration for others plus a different effect
// on oneself doesn't count. An unknown skill throws in GetSkillEffectIDs, while one without
// effects gives false.
bool PlayerAttackTables::Heals(const std::string& skillID) const {
  return std::ranges::any_of(GetSkillEffectIDs(skillID), [this](const std::string& effectID) {
    const PlayerSkillEffectGroup& effect = skillEffectGroups.At(effectID);
    return effect.IsSelf && effect.Type == SkillEffectType::LifeRegeneration;
  });
}

int PlayerAttackTables::GetSkillMaxLevel(const std::string& skillID) const {
  return HighestLevel(GetSkillGroup(skillID));
}

int PlayerAttackTables::GetSkillUpgradeLevel(const std::string& skillID, int skillLevel) const {
  return GetNextLevel(skillID, skillLevel).unlockLevel;
}
int PlayerAttackTables::GetSkillUpgradePrice(const std::string& skillID, int skillLevel) const {
  return GetNextLevel(skillID, skillLevel).unlockPrice;
}

// Needs an entry for exactly the next level, as a cost must not be taken from a lower one. It may
// lack stats. With entries 1 to 5, level 4 gives the entry of 5 and level 5 throws; level 0 gives
// that of 1.
const PlayerSkill& PlayerAttackTables::GetNextLevel(const std::string& skillID, int skillLevel) const {
  const int next = skillLevel + 1;
  const auto& levels = GetSkillGroup(skillID).levels;
  const auto found = levels.find(next);
  if (found == levels.end()) throw std::invalid_argument(fmt::format("{} has no level {}", skillID, next));
  return found->second;
}

std::vector<SkillStat> PlayerAttackTables::GetSkillInfos(const std::string& skillID, int skillLevel) const {
  std::vector<SkillStat> infos;
  // Keeps the order of skillInfos. An id without info rows gives an empty list even if there is no
  // such skill, because the skill is looked up only for matching rows.
  for (const PlayerSkillInfoRow& info : skillInfos) {
    if (info.SkillGroupID == skillID) infos.push_back(GetSkillInfo(info, skillLevel));
  }
  return infos;
}

SkillStat PlayerAttackTables::GetSkillInfo(const PlayerSkillInfoRow& info, int skillLevel) const {
  const PlayerSkillEffectLevel* effect = GetEffectStats(info.SkillGroupID, info.EffectGroupID, skillLevel);
  // Fetched even when an effect supplies the value, so a level outside the skill's range throws
  // either way.
  const PlayerSkill& skill = GetSkillStats(GetSkillGroup(info.SkillGroupID), skillLevel);
  // Covers just the reading of the parameter, whose out_of_range says nothing about the row at
  // fault. The new message adds the parameter and the text's id.
  try {
    const float value = effect ? EffectValue(*effect, info.Parameter) : SkillValue(skill, info.Parameter);
    return {.localeID = info.LocaleID,
            .value = value,
            .isTime = info.Parameter.ends_with("Duration"),
            .isDamage = info.Parameter == "DamageAmount"};
  } catch (const std::out_of_range&) {
    throw std::runtime_error(
        fmt::format("Cannot parse {} parameter {} in {}", effect ? "effect" : "skill", info.Parameter, info.LocaleID));
  }
}

// Monsters

bool MonsterAttackTables::IsSkillAvailable(const MonsterSkillGroup& group, int monsterLevel) {
  return FindStats(group.levels, monsterLevel) != nullptr;
}

const MonsterSkill& MonsterAttackTables::GetSkillStats(const MonsterSkillGroup& skill, int monsterLevel) {
  return GetStats(skill.levels, monsterLevel, skill.GroupID(), "skill");
}

const PlayerSkillEffectLevel* MonsterAttackTables::GetEffectStats(const std::string& skillID,
                                                                  const std::string& effectID, int monsterLevel) const {
  // There is no null result for an empty id or an unused effect here, unlike for heroes, so ask
  // only for effects that the skill applies.
  const PlayerSkillEffect& effect = skillEffectGroups.At(effectID).effects.At(skillID);
  return &GetStats(effect.levels, monsterLevel, skillID, effectID);
}

}  // namespace config
