#include "game/creatures/hero/CharacterSync.h"

#include "engine/render/components/ModelView.h"
#include "engine/scene/Object.h"
#include "game/app/App.h"
#include "game/combat/PlayerModel.h"
#include "game/combat/factories/CreatureFactory.h"
#include "game/config/StuffTables.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/hero/Wardrobe.h"
#include "game/model/account/Character.h"
#include "game/model/items/CraftStuff.h"

namespace creatures {

namespace {

void Dress(Player& hero, const model::Character& character) {
  hero.Parameters().UpdateGear(character.Equipment);
  DressHero(*hero.Owner().GetInSubtree<engine::ModelView>(), character.Class, Wardrobe::WornOf(character.Equipment));
}

void RefreshSkills(Player& hero, const model::Character& character, const combat::CreatureFactory& factory) {
  // All skills are new objects, even those that the hero already had. But `FindSkillState` compares IDs. So it finds
  // the state of a skill by its new object as well as by its old one.
  hero.Parameters().Skills = factory.GetPlayerSkills(character);
  std::vector<ActiveSkillState> states;
  for (auto& skill : hero.Parameters().Skills) {
    if (const ActiveSkillState* existing = hero.Attacker().FindSkillState(*skill)) {
      states.push_back(*existing);  // keeps its cooldown
      states.back().Skill = skill;
    } else {
      states.emplace_back(hero, skill);
    }
  }
  hero.Attacker().SkillStates = std::move(states);

  // If a skill is prepared, its new object takes its place. If the hero doesn't have it any more, it is forgotten.
  const auto& prepared = hero.Attacker().PreparedAttack();
  if (!prepared || !prepared->IsSkill()) return;
  const ActiveSkillState* state = hero.Attacker().FindSkillState(*prepared);
  hero.Attacker().SetPreparedAttack(state ? state->Skill : nullptr);
}

void LevelUp(Player& hero, int level) {
  hero.PlayerParameters()->SetLevel(level);
  if (!hero.IsAlive()) return;
  constexpr float duration = 5;
  hero.Effects().Show("effect/others/vfx_others_levelup", duration);
}

}  // namespace

void SyncWithCharacter(Player& hero, model::Character& character, const combat::CreatureFactory& factory) {
  const auto parameters = factory.GetPlayer(character);
  hero.SetParameters(parameters);
  hero.Attacker().BasicAttacks = parameters->Attacks;
  RefreshSkills(hero, character, factory);
  Dress(hero, character);

  hero.Listen(character.Equipment.OnChanged, [&] {
    Dress(hero, character);
    if (hero.Owner().Active()) UpdateHeroSounds(hero, &character);  // otherwise done on spawn
  });
  hero.Listen(character.OnLevelChanged, [&] { LevelUp(hero, character.Level()); });
  hero.Listen(character.OnSkillsChanged, [&] { RefreshSkills(hero, character, factory); });
  hero.Listen(character.OnCompanionIDChanged, [&] { hero.PlayerParameters()->SetCompanion(character.CompanionID()); });
}

void UpdateHeroSounds(const Player& hero, const model::Character* character) {
  CreatureSounds& sound = hero.Sound();
  if (character) {
    const model::CraftStuff gearTables(app::App::Service<config::StuffTables>());
    sound.UpdateSfx(character->Equipment, gearTables);
  }
  sound.SetDefaultEvents({"Hero"});  // fills in what the gear doesn't define
}

}  // namespace creatures
