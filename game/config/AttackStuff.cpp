/*
 * Answers questions about attacks, skills and effects for heroes and monsters, from tables that it
 * only reads. A caller turns an id into a skill group and asks for the stats at a level;
 * GetModelSkill and GetEffect then both rely on FindForLevel, which falls back to a lower level if
 * the exact one has no stats. GetSkillInfos combines the two into values for display, while
 * upgrade queries need the exact next level. Returned pointers and references lead into the tables
 * and must not outlive them.
 */
#include "game/config/AttackStuff.h"

#include <algorithm>
#include <stdexcept>

#include "game/foundation/Weights.h"

namespace config {

namespace {

// The entry for the highest level up to `level` that has a row. Null if there is none.
template <class Value>
const Value* FindForLevel(const std::map<int, Value>& levels, int level) {
  // upper_bound gives the first entry above the level, so the decrement has to come before the
  // first read. With stats at 1 and 3 and an unassigned entry at 2, level 2 starts at 3, passes
  // over 2 and returns 1. An empty map, or a level below the first key, ends the loop at once.
  for (auto step = levels.upper_bound(level); step != levels.begin();) {
    if ((--step)->second.IsAssigned) return &step->second;
  }
  return nullptr;
}

template <class Value>
const Value& FindOrThrow(const engine::OrderedMap<std::string, Value>& table, const std::string& id, const char* kind) {
  if (const Value* found = table.Find(id)) return *found;
  throw std::invalid_argument(fmt::format("There is no {} with the id \"{}\"", kind, id));
}

// Entries without stats count too, so this can be higher than the last level with stats. A group
// without entries gives 0, which makes CheckLevel reject whatever it is asked.
int HighestLevel(const PlayerSkillGroup& group) {
  return group.Skills.empty() ? 0 : group.Skills.rbegin()->first;
}

// Gaps are accepted: with entries at 1 and 4, levels 2 and 3 pass, 0 and 5 don't. Without the
// upper limit, FindForLevel would answer for level 5 with the stats of level 4.
void CheckLevel(const PlayerSkillGroup& group, int skillLevel) {
  if (skillLevel >= 1 && skillLevel <= HighestLevel(group)) return;
  throw std::invalid_argument(fmt::format("{} has no level {}", group.GroupID(), skillLevel));
}

std::vector<const PlayerSkillGroup*> SkillsOf(const PlayerAttacksStuff& stuff, PlayerClass playerClass) {
  std::vector<const PlayerSkillGroup*> all;
  for (const DamageType type : PlayerAttacksStuff::skillTypes) {
    std::ranges::copy(stuff.GetSkill(playerClass, type), std::back_inserter(all));
  }
  return all;
}

}  // namespace

template <class Attack, class SkillGroup>
const Attack& CreatureAttackStuff<Attack, SkillGroup>::GetModelAttack(const std::string& attackID) const {
  return FindOrThrow(AutoAttacks, attackID, "Attack");
}

template <class Attack, class SkillGroup>
const SkillGroup& CreatureAttackStuff<Attack, SkillGroup>::GetSkillGroup(const std::string& skillID) const {
  return FindOrThrow(SkillGroups, skillID, "Skill");
}

template <class Attack, class SkillGroup>
std::vector<std::string> CreatureAttackStuff<Attack, SkillGroup>::GetSkillEffectIDs(const std::string& skillID) const {
  GetSkillGroup(skillID);  // throws if there is no such skill
  std::vector<std::string> ids;
  // The link is stored on the effect's side, so finding a skill's effects takes a scan of the
  // groups. A skill without effects gives an empty list.
  for (const auto& [id, group] : SkillEffectGroups) {
    if (group.Effects.Contains(skillID)) ids.push_back(id);
  }
  return ids;
}

// The header declares these instantiations extern, so other translation units link against the
// ones made here. They must stay below the member definitions, because an explicit instantiation
// covers just those defined before it.
template struct CreatureAttackStuff<PlayerAttack, PlayerSkillGroup>;
template struct CreatureAttackStuff<MonsterAttack, MonsterSkillGroup>;

// Heroes

const PlayerSkill& PlayerAttacksStuff::GetModelSkill(const PlayerSkillGroup& group, int skillLevel) const {
  CheckLevel(group, skillLevel);
  // Level 1 needs an entry even if a higher level is asked for. That entry may lack stats: if they
  // start at 3, level 2 passes this check and fails at the last throw.
  if (!group.Skills.contains(1)) throw std::runtime_error(group.GroupID() + " has no row for level 1");
  if (const PlayerSkill* skill = FindForLevel(group.Skills, skillLevel)) return *skill;
  throw std::runtime_error(fmt::format("{} has no row for level {} or below", group.GroupID(), skillLevel));
}

const PlayerSkillEffectLevel* PlayerAttacksStuff::GetEffect(const std::string& skillID, const std::string& effectID,
                                                            int skillLevel) const {
  if (effectID.empty()) return nullptr;
  const PlayerSkillEffectGroup& group = SkillEffectGroups.At(effectID);
  // A group without entries gives null, but once it lists some skill, a missing entry for this one
  // is an error. Find alone couldn't tell the two cases apart.
  if (group.Effects.Empty()) return nullptr;
  const PlayerSkillEffect* effect = group.Effects.Find(skillID);
  if (!effect) throw std::runtime_error(fmt::format("Skill {} has no rows for effect {}", skillID, effectID));
  if (!effect->Levels.contains(1)) {
    throw std::runtime_error(fmt::format("Skill {} has no row for effect {} at level 1", skillID, effectID));
  }
  if (const PlayerSkillEffectLevel* level = FindForLevel(effect->Levels, skillLevel)) return level;
  throw std::runtime_error(
      fmt::format("Skill {} has no row for effect {} at level {} or below", skillID, effectID, skillLevel));
}

std::vector<const PlayerSkillGroup*> PlayerAttacksStuff::GetSkill(PlayerClass playerClass,
                                                                  DamageType damageType) const {
  std::vector<const PlayerSkillGroup*> skills;
  for (const auto& [id, group] : SkillGroups) {
    if (group.PlayerClass == playerClass && group.DamageType == damageType) skills.push_back(&group);
  }
  // The price only decides between equal levels: (1, 50) comes before (1, 200), and both before
  // (3, 10). Full ties keep the order of the table because the sort is stable.
  std::ranges::stable_sort(
      skills, {}, [](const PlayerSkillGroup* group) { return std::pair(group->UnlockLevel, group->UnlockPrice); });
  return skills;
}

std::string PlayerAttacksStuff::GetStartingSkillID(PlayerClass playerClass) const {
  for (const PlayerSkillGroup* skill : GetSkill(playerClass, DamageType::Fire)) {
    if (skill->UnlockLevel == 1) return skill->GroupID();
  }
  return "";
}

std::vector<std::string> PlayerAttacksStuff::GetArenaOpponentSkillIDs(PlayerClass playerClass, int level,
                                                                      engine::Random& random) const {
  constexpr size_t skillsOfAnOpponent = 3;
  std::vector<std::string> ids;
  foundation::Shuffle skills(SkillsOf(*this, playerClass), random);
  // The level is tested after the draw, so a locked skill uses up a draw but none of the three
  // places. With too few unlocked skills, the result is shorter or empty.
  while (ids.size() < skillsOfAnOpponent && skills.Any()) {
    const PlayerSkillGroup* skill = skills.Next();
    if (skill->UnlockLevel <= level) ids.push_back(skill->GroupID());
  }
  return ids;
}

int PlayerAttacksStuff::GetSkillMaxLevel(const std::string& skillID) const {
  return HighestLevel(GetSkillGroup(skillID));
}

int PlayerAttacksStuff::GetSkillUpgradeLevel(const std::string& skillID, int skillLevel) const {
  return GetUpgradableSkill(skillID, skillLevel).UnlockLevel;
}
int PlayerAttacksStuff::GetSkillUpgradePrice(const std::string& skillID, int skillLevel) const {
  return GetUpgradableSkill(skillID, skillLevel).UnlockPrice;
}

// Doesn't fall back to lower levels, because the unlock level and price belong to one exact step;
// the entry may lack stats. If the highest level is 5, then 4 gives the entry of 5, while 5 and 6
// throw. Level 0 gives the entry of level 1.
const PlayerSkill& PlayerAttacksStuff::GetUpgradableSkill(const std::string& skillID, int skillLevel) const {
  const PlayerSkillGroup& group = GetSkillGroup(skillID);
  if (skillLevel == HighestLevel(group)) throw std::invalid_argument("The skill already has the highest level");
  const int next = skillLevel + 1;
  CheckLevel(group, next);
  const auto skill = group.Skills.find(next);
  if (skill != group.Skills.end()) return skill->second;
  throw std::invalid_argument(fmt::format("{} has no row for level {}", skillID, next));
}

std::vector<SkillStat> PlayerAttacksStuff::GetSkillInfos(const std::string& skillID, int skillLevel) const {
  std::vector<SkillStat> infos;
  for (const PlayerSkillInfo& info : SkillInfos) {
    if (info.SkillGroupID == skillID) infos.push_back(GetSkillInfo(info, skillLevel));
  }
  return infos;
}

SkillStat PlayerAttacksStuff::GetSkillInfo(const PlayerSkillInfo& info, int skillLevel) const {
  const PlayerSkillEffectLevel* effect = GetEffect(info.SkillGroupID, info.EffectGroupID, skillLevel);
  const PlayerSkill& skill = GetModelSkill(GetSkillGroup(info.SkillGroupID), skillLevel);
  // The lookups stay outside the try, so their own errors pass through unchanged. Only an
  // out_of_range from reading the parameter gets the message that names it.
  try {
    const float value = effect ? EffectValue(*effect, info.Parameter) : SkillValue(skill, info.Parameter);
    return {.LocaleID = info.LocaleID,
            .Value = value,
            .IsTime = info.Parameter.ends_with("Duration"),
            .IsDamage = info.Parameter == "DamageAmount"};
  } catch (const std::out_of_range&) {
    throw std::runtime_error(
        fmt::format("Cannot parse {} parameter {} in {}", effect ? "effect" : "skill", info.Parameter, info.LocaleID));
  }
}

// Monsters

bool MonsterAttacksStuff::IsSkillAvailable(const MonsterSkillGroup& group, int monsterLevel) {
  // If the first stats are at level 5, the skill is unavailable at 4 and available at 5 and 30,
  // since there is no upper limit for monsters.
  return FindForLevel(group.Skills, monsterLevel) != nullptr;
}

const MonsterSkill& MonsterAttacksStuff::GetModelSkill(const MonsterSkillGroup& group, int monsterLevel) {
  if (const MonsterSkill* skill = FindForLevel(group.Skills, monsterLevel)) return *skill;
  throw std::runtime_error(fmt::format("{} has no row for level {} or below", group.GroupID(), monsterLevel));
}

const PlayerSkillEffectLevel* MonsterAttacksStuff::GetEffect(const std::string& skillID, const std::string& effectID,
                                                             int monsterLevel) const {
  if (const auto* level = FindForLevel(SkillEffectGroups.At(effectID).Effects.At(skillID).Levels, monsterLevel))
    return level;
  throw std::runtime_error(
      fmt::format("Skill {} has no row for effect {} at level {} or below", skillID, effectID, monsterLevel));
}

}  // namespace config
