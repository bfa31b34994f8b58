#include "game/creatures/hero/HeroSync.h"

#include "engine/render/components/ModelView.h"
#include "engine/scene/Object.h"
#include "game/app/App.h"
#include "game/combat/HeroStats.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/Tables.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/hero/Wardrobe.h"
#include "game/model/account/Hero.h"

namespace creatures {

namespace {

void Dress(HeroBody& body, const model::Hero& hero) {
  body.Stats().UpdateGear(hero.Equipment);
  DressHero(*body.Owner().GetInSubtree<engine::ModelView>(), hero.Class, Wardrobe::WornOf(hero.Equipment));
}

void RefreshSkills(HeroBody& body, const model::Hero& hero, const combat::StatsFactory& factory) {
  // All skills are new objects, even those that the body already had. But `FindSkillState` compares IDs. So it finds
  // the state of a skill by its new object as well as by its old one.
  body.Stats().Skills = factory.GetHeroSkills(hero);
  std::vector<ActiveSkillState> states;
  for (auto& skill : body.Stats().Skills) {
    if (const ActiveSkillState* existing = body.Attacker().FindSkillState(*skill)) {
      states.push_back(*existing);  // keeps its cooldown
      states.back().Skill = skill;
    } else {
      states.emplace_back(body, skill);
    }
  }
  body.Attacker().SkillStates = std::move(states);

  // If a skill is prepared, its new object takes its place. If the body doesn't have it any more, it is forgotten.
  const auto& prepared = body.Attacker().PreparedAttack();
  if (!prepared || !prepared->IsSkill()) return;
  const ActiveSkillState* state = body.Attacker().FindSkillState(*prepared);
  body.Attacker().SetPreparedAttack(state ? state->Skill : nullptr);
}

void LevelUp(HeroBody& body, int level) {
  body.HeroStats()->SetLevel(level);
  if (!body.IsAlive()) return;
  constexpr float duration = 5;
  body.Effects().Show("effect/others/vfx_others_levelup", duration);
}

}  // namespace

void SyncWithHero(HeroBody& body, model::Hero& hero, const combat::StatsFactory& factory) {
  const auto stats = factory.GetHero(hero);
  body.SetStats(stats);
  body.Attacker().BasicAttacks = stats->Attacks;
  RefreshSkills(body, hero, factory);
  Dress(body, hero);

  body.Listen(hero.Equipment.OnChanged, [&] {
    Dress(body, hero);
    if (body.Owner().Active()) UpdateHeroSounds(body, &hero);  // otherwise done on spawn
  });
  body.Listen(hero.OnLevelChanged, [&] { LevelUp(body, hero.Level()); });
  body.Listen(hero.OnSkillsChanged, [&] { RefreshSkills(body, hero, factory); });
  body.Listen(hero.OnCompanionIDChanged, [&] { body.HeroStats()->SetCompanion(hero.CompanionID()); });
}

void UpdateHeroSounds(const HeroBody& body, const model::Hero* hero) {
  CreatureSounds& sound = body.Sound();
  if (hero) sound.UpdateSfx(hero->Equipment, app::App::Service<config::Tables>());
  sound.SetDefaultEvents({"Hero"});  // fills in what the gear doesn't define
}

}  // namespace creatures
