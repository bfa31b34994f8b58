#pragma once
#include "game/config/SkillRecords.h"

namespace config {

struct Tables;

// Read the attack and skill tables into Tables, one row at a time. Rows may refer to rows that come later.

void ReadEffectGroups(Tables& tables, const PlayerSkillEffectGroupsRow& row);
void ReadMonsterEffect(Tables& tables, const PlayerSkillEffectsRow& row);
void ReadPlayerEffect(Tables& tables, const PlayerSkillEffectsRow& row);

void ReadMonsterAttack(Tables& tables, const MonsterAttacksRow& row);
void ReadMonsterSkillGroup(Tables& tables, const MonsterSkillGroupsRow& row);
void ReadMonsterSkill(Tables& tables, const MonsterSkillsRow& row);

void ReadAnimation(Tables& tables, const PlayerAttackAnimationsRow& row);
void ReadResource(Tables& tables, const PlayerAttackResourcesRow& row);
void ReadPlayerAttack(Tables& tables, PlayerAttacksRow row);
void ReadPlayerSkillGroup(Tables& tables, const PlayerSkillGroupsRow& row);
void ReadSkillInfo(Tables& tables, const PlayerSkillInfoRow& row);
void ReadSkillLeveling(Tables& tables, const PlayerSkillLevelingRow& row);
void ReadPlayerSkill(Tables& tables, const PlayerSkillsRow& row);

}  // namespace config
