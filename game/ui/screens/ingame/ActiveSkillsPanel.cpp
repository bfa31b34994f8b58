/*
 * Links the skill buttons to the hero. Skill finds the combat state for a slot, CanPress judges
 * it, and Press uses the skill only if CanPress agrees.
 */
#include "game/ui/screens/ingame/ActiveSkillsPanel.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/model/account/Data.h"

namespace ui {

const combat::ActiveSkillState* ActiveSkillsPanel::Skill(int slot) const {
  creatures::Player* hero = app::App::Game().Player();
  const auto& equipped = app::App::Data().Player().GetSelectedCharacter().EquipSkills[static_cast<size_t>(slot)];
  if (!hero || !equipped.Value()) return nullptr;
  const auto& states = hero->Attacker().SkillStates;
  // Matched by Id, not by position, so the order of SkillStates need not follow the slots. The
  // result points into the hero's own list.
  const auto found = std::ranges::find(states, equipped.Value()->Id, [](auto& state) { return state.Skill->Id; });
  return found == states.end() ? nullptr : &*found;
}

bool ActiveSkillsPanel::CanPress(int slot) const {
  const combat::ActiveSkillState* skill = Skill(slot);
  if (!isInteractable || !skill) return false;
  // Skill returned a state, so there is a hero to dereference.
  const creatures::Player& hero = *app::App::Game().Player();
  return skill->IsAvailable() && hero.IsAlive() && hero.TakesOrders();
}

void ActiveSkillsPanel::Press(int slot) {
  if (CanPress(slot)) app::App::Game().Player()->UseActiveSkill(Skill(slot)->Skill->Id);
}

}  // namespace ui
