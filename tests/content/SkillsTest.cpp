#include <gtest/gtest.h>

#include <algorithm>

#include "engine/data/Folders.h"
#include "engine/data/Terms.h"
#include "game/combat/Duel.h"
#include "game/combat/HeroStats.h"
#include "game/combat/SkillEffect.h"
#include "game/combat/factories/AttackFactory.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/SkillDefinitions.h"
#include "game/creatures/hero/HeavyBlows.h"
#include "game/model/account/Hero.h"
#include "game/model/account/TypicalHero.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

namespace {

using Texts = std::vector<std::string>;  // one for each language

Texts DescriptionsOf(const config::PlayerSkillGroup& skill) {
  static const engine::Terms languages[] = {engine::ReadTerms(engine::ContentFolder() / "terms/English"),
                                            engine::ReadTerms(engine::ContentFolder() / "terms/Russian")};
  Texts texts;
  for (const engine::Terms& terms : languages) texts.push_back(terms.at(skill.LocaleID + "_description"));
  return texts;
}

// The first number in each description must be this one. If it depends on the hero's level, the text says "about".
void ExpectDescribed(double number, const Texts& descriptions) {
  for (std::string text : descriptions) {
    const bool isRough = text.find("about") != text.npos || text.find("около") != text.npos;
    const double tolerance = isRough ? 0.15 : 0.001;
    std::ranges::replace(text, ',', '.');  // the decimal point in Russian
    const size_t start = std::min(text.size(), text.find_first_of("0123456789"));
    EXPECT_NEAR(std::strtod(text.c_str() + start, nullptr), number, tolerance * number) << text;
  }
}

// Descriptions give fractions, such as the chance of a critical hit, in percent. For everything else, they say how many
// times as high it is as before.
double StrengthOf(config::ParameterEnum type, const combat::HeroStats& hero, float before) {
  using enum config::ParameterEnum;
  if (type == LifeRegeneration) return 100 * hero.GetLifeRegenerationFraction();
  const bool isFraction = type == Armour || type == Evasion || type == CriticalStrikeChance || type == LifeLeach;
  return isFraction ? 100 * hero.Result(type) : hero.Result(type) / before;
}

void ExpectNoticeable(combat::HeroStats& hero, const std::shared_ptr<const combat::SkillEffect>& effect,
                      const Texts& descriptions) {
  constexpr float noticeable = 1.25f;
  const auto* buff = dynamic_cast<const combat::ParameterEffect*>(effect.get());
  if (!buff) return;
  if (!buff->isSelf) return ExpectDescribed(100 * (1 - buff->amount), descriptions);  // weakens enemies
  const float before = hero.Result(buff->type);
  hero.AddEffect(effect);
  EXPECT_GT(hero.Result(buff->type), noticeable * before) << engine::NameOf(buff->type);
  ExpectDescribed(StrengthOf(buff->type, hero, before), descriptions);
  hero.RemoveEffect(*effect);
}

}  // namespace

// Gems raise some stats to their limit and make attacks stronger, so a skill that is good at first can become useless.
TEST(SkillsTest, SkillsAreWorthUsingAtEveryLevel) {
  const config::PlayerAttackTables& skills = GameTables().playerAttacks;
  for (const char* id : {"dwarf_male", "drow_female"}) {
    for (const int level : {10, 20, 25, 30, 35, 40, 45, 50}) {
      TestContext context(GameTables());
      model::Hero character(context, id, "", {});
      MakeTypicalHero(character, level, GameTables());
      const auto hero = combat::StatsFactory(GameTables()).GetHero(character);
      hero->UpdateGear(character.equipment);

      for (const auto& [skillId, group] : skills.skillGroups) {
        if (group.PlayerClass != character.playerClass || group.UnlockLevel > level) continue;
        SCOPED_TRACE(fmt::format("{} at level {}", skillId, level));
        const int skillLevel = std::min(skills.GetSkillMaxLevel(skillId), 1 + level / 2);
        const auto skill = combat::AttackFactory(GameTables()).GetGameSkill(skillId, skillLevel);
        const double damage = SkillDamage(*hero, *skill);
        constexpr double worthwhile = 0.9;  // of the attacks in the same time, because skills also reach more enemies
        if (damage > 0) {
          EXPECT_GT(damage, worthwhile * hero->GetDamagePerSecond() * skill->TotalDuration());
        }
        const Texts descriptions = DescriptionsOf(group);
        const bool isWhirl = group.SkillClass == config::SkillClassEnum::MeleeFreeMovement;
        for (const combat::AttackPart& part : skill->parts) {
          for (const combat::Payload& payload : part.payloads) {
            if (isWhirl) ExpectDescribed(part.duration, descriptions);
            for (const auto& effect : payload.sideEffects) ExpectNoticeable(*hero, effect, descriptions);
          }
        }
      }
    }
  }
}

// After a defeat, the game recommends these skills, and players look for them in the list.
TEST(SkillsTest, DescriptionsSayWhichSkillsHelpAgainstHeavyBlows) {
  const combat::AttackFactory factory(GameTables());
  for (const auto& [id, group] : GameTables().playerAttacks.skillGroups) {
    const bool helps = creatures::CanAnswerHeavyBlows(*factory.GetGameSkill(id, 1));
    for (const std::string& text : DescriptionsOf(group)) {
      const bool isMentioned = text.find("heavy") != text.npos || text.find("тяжёл") != text.npos;
      EXPECT_EQ(isMentioned, helps) << text;
    }
  }
}

// Otherwise, players waste them between two fights. But a dash through enemies also takes the hero away from a blow.
TEST(SkillsTest, SkillsThatOnlyHarmEnemiesNeedOneInReach) {
  for (const auto& [id, group] : GameTables().playerAttacks.skillGroups) {
    const auto skill = combat::AttackFactory(GameTables()).GetGameSkill(id, 1);
    bool harms = false;
    for (const combat::AttackPart& part : skill->parts)
      for (const combat::Payload& payload : part.payloads) harms |= !payload.isNoDamage;
    EXPECT_EQ(skill->NeedsTarget(), harms && group.SkillClass != config::SkillClassEnum::DashDuring) << id;
  }
}
