/*
 * Registers the game's enumerations with StringFromEnum, each under a string of its own. The type
 * and the string are given separately, so renaming a type leaves its string as it was.
 */
#include "game/Components.h"
#include "game/config/Currency.h"
#include "game/config/DamageType.h"
#include "game/config/GearType.h"
#include "game/config/MonsterType.h"
#include "game/config/Parameters.h"
#include "game/config/PlayerClass.h"
#include "game/config/Rarity.h"
#include "game/config/SkillClass.h"
#include "game/config/TaskIDs.h"
#include "game/config/Theme.h"
#include "game/presentation/texts/StringFromEnum.h"

void config::RegisterEnumerations() {
  using presentation::StringFromEnum;
  // The string is data and must stay exactly as spelled, even where it looks odd.
  StringFromEnum::Register<VideoReward>("AdvertismentCurrency");
  StringFromEnum::Register<AttributeEnum>("AttributeEnum");
  StringFromEnum::Register<CurrencyEnum>("CurrencyEnum");
  StringFromEnum::Register<DamageType>("DamageType");
  StringFromEnum::Register<FrameEnum>("FrameEnum");
  StringFromEnum::Register<GearTypeEnum>("GearTypeEnum");
  // Here the string differs from the type's name, as it also does for VideoReward, MonsterType and
  // PackCurrency. Don't derive one from the other.
  StringFromEnum::Register<Theme>("LevelClass");
  StringFromEnum::Register<MonsterClass>("MonsterClass");
  StringFromEnum::Register<MonsterType>("MonsterType_1");
  StringFromEnum::Register<ParameterEnum>("ParameterEnum");
  StringFromEnum::Register<PlayerAvailability>("PlayerAvailability");
  StringFromEnum::Register<PlayerClass>("PlayerClass");
  StringFromEnum::Register<PlayerSex>("PlayerSex");
  StringFromEnum::Register<PowerTypeEnum>("PowerTypeEnum");
  StringFromEnum::Register<RarityEnum>("RarityEnum");
  StringFromEnum::Register<PackCurrency>("ShopItemMapType");
  StringFromEnum::Register<SkillClassEnum>("SkillClassEnum");
  StringFromEnum::Register<SubTierEnum>("SubTierEnum");
  StringFromEnum::Register<TaskIDs>("TaskIDs");
  StringFromEnum::Register<TokenTypesEnum>("TokenTypesEnum");
}
