#include <gtest/gtest.h>

#include "game/combat/PlayerModel.h"
#include "game/combat/SkillEffect.h"
#include "game/combat/factories/AttackFactory.h"
#include "game/combat/factories/CreatureFactory.h"
#include "game/model/account/Character.h"
#include "game/model/account/TypicalHero.h"
#include "tests/support/GameTables.h"
#include "tests/support/Strength.h"
#include "tests/support/TestContext.h"

namespace {

void ExpectNoticeable(combat::PlayerModel& hero, const std::shared_ptr<const combat::SkillEffect>& effect) {
  constexpr float noticeable = 1.25f;
  const auto* buff = dynamic_cast<const combat::ParameterEffect*>(effect.get());
  if (!buff || !buff->IsSelf) return;
  const float before = hero.Result(buff->Type);
  hero.AddEffect(effect);
  EXPECT_GT(hero.Result(buff->Type), noticeable * before) << engine::NameOf(buff->Type);
  if (buff->Type == config::ParameterEnum::LifeRegeneration) {
    EXPECT_NEAR(hero.GetLifeRegenerationFraction(), 0.05f, 0.01f) << "according to the descriptions of the skills";
  }
  hero.RemoveEffect(*effect);
}

}  // namespace

// Gems raise some stats to their limit and make attacks stronger, so a skill that is good at first can become useless.
TEST(SkillsTest, SkillsAreWorthUsingAtEveryLevel) {
  const config::PlayerAttacksStuff& skills = GameTables().PlayerAttacks;
  for (const char* id : {"dwarf_male", "drow_female"}) {
    for (const int level : {10, 20, 25, 30, 35, 40, 45, 50}) {
      TestContext context(GameTables());
      model::Character character(context, id, "", {});
      MakeTypicalHero(character, level, GameTables());
      const auto hero = combat::CreatureFactory(GameTables()).GetPlayer(character);
      hero->UpdateGear(character.Equipment);

      for (const auto& [skillId, group] : skills.SkillGroups) {
        if (group.PlayerClass != character.Class || group.UnlockLevel > level) continue;
        SCOPED_TRACE(fmt::format("{} at level {}", skillId, level));
        const int skillLevel = std::min(skills.GetSkillMaxLevel(skillId), 1 + level / 2);
        const auto skill = combat::AttackFactory(GameTables()).GetGameSkill(skillId, skillLevel);
        const double damage = SkillDamage(*hero, *skill);
        constexpr double worthwhile = 0.9;  // of the attacks in the same time, because skills also reach more enemies
        if (damage > 0) {
          EXPECT_GT(damage, worthwhile * hero->GetDamagePerSecond() * skill->TotalDuration());
        }
        for (const combat::AttackPart& part : skill->Parts) {
          for (const combat::Payload& payload : part.Payloads) {
            for (const auto& effect : payload.SideEffects) ExpectNoticeable(*hero, effect);
          }
        }
      }
    }
  }
}
