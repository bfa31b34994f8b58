#pragma once
#include "game/config/SkillRecords.h"

namespace config {

struct StuffTables;

// Read the attack and skill tables into StuffTables, one row at a time. Rows may refer to rows that come later.

void ReadEffectGroups(StuffTables& stuff, const PlayerSkillEffectGroupsMap& row);
void ReadMonsterEffect(StuffTables& stuff, const PlayerSkillEffectsMap& row);
void ReadPlayerEffect(StuffTables& stuff, const PlayerSkillEffectsMap& row);

void ReadMonsterAttack(StuffTables& stuff, const MonsterAttacksMap& row);
void ReadMonsterSkillGroup(StuffTables& stuff, const MonsterSkillGroupsMap& row);
void ReadMonsterSkill(StuffTables& stuff, const MonsterSkillsMap& row);

void ReadAnimation(StuffTables& stuff, const PlayerAttackAnimationsMap& row);
void ReadResource(StuffTables& stuff, const PlayerAttackResourcesMap& row);
void ReadPlayerAttack(StuffTables& stuff, PlayerAttacksMap row);
void ReadPlayerSkillGroup(StuffTables& stuff, const PlayerSkillGroupsMap& row);
void ReadSkillInfo(StuffTables& stuff, const PlayerSkillInfoMap& row);
void ReadSkillLeveling(StuffTables& stuff, const PlayerSkillLevelingMap& row);
void ReadPlayerSkill(StuffTables& stuff, const PlayerSkillsMap& row);

}  // namespace config
