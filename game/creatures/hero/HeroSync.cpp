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
  body.Stats().UpdateGear(hero.equipment);
  DressHero(*body.Owner().GetInSubtree<engine::ModelView>(), hero.playerClass, Wardrobe::WornOf(hero.equipment));
}

void RefreshSkills(HeroBody& body, const model::Hero& hero, const combat::StatsFactory& factory) {
  // All skills are new objects, even those that the body already had. But `FindSkillState` compares IDs. So it finds
  // the state of a skill by its new object as well as by its old one.
  body.Stats().skills = factory.GetHeroSkills(hero);
  std::vector<ActiveSkillState> states;
  for (auto& skill : body.Stats().skills) {
    if (const ActiveSkillState* existing = body.Attacker().FindSkillState(*skill)) {
      states.push_back(*existing);  // keeps its cooldown
      states.back().skill = skill;
    } else {
      states.emplace_back(body, skill);
    }
  }
  body.Attacker().skillStates = std::move(states);

  // If a skill is prepared, its new object takes its place. If the body doesn't have it any more, it is forgotten.
  const auto& prepared = body.Attacker().PreparedAttack();
  if (!prepared || !prepared->IsSkill()) return;
  const ActiveSkillState* state = body.Attacker().FindSkillState(*prepared);
  body.Attacker().SetPreparedAttack(state ? state->skill : nullptr);
}

void ShowLevelUp(HeroBody& body) {
  if (!body.IsAlive()) return;
  constexpr float duration = 5;
  body.Effects().Show("effect/others/vfx_others_levelup", duration);
}

}  // namespace

void SyncWithHero(HeroBody& body, model::Hero& hero, std::shared_ptr<combat::HeroStats> stats,
                  const combat::StatsFactory& factory) {
  body.SetStats(stats);
  body.Attacker().basicAttacks = stats->attacks;
  RefreshSkills(body, hero, factory);
  Dress(body, hero);

  body.Listen(hero.equipment.onChanged, [&] {
    Dress(body, hero);
    if (body.Owner().Active()) UpdateHeroSounds(body, &hero);  // otherwise done on spawn
  });
  body.Listen(hero.onLevelChanged, [&, stats] {
    stats->SetLevel(hero.Level());
    ShowLevelUp(body);
  });
  body.Listen(hero.onSkillsChanged, [&] { RefreshSkills(body, hero, factory); });
  body.Listen(hero.onCompanionIDChanged, [&, stats] { stats->SetCompanion(hero.CompanionID()); });
}

void UpdateHeroSounds(const HeroBody& body, const model::Hero* hero) {
  CreatureSounds& sound = body.Sound();
  if (hero) sound.UpdateSfx(hero->equipment, app::App::Service<config::Tables>());
  sound.SetDefaultEvents({"Hero"});  // fills in what the gear doesn't define
}

}  // namespace creatures
