/*
 * Connects three buttons to the skills that the hero has equipped. Each late update looks up the
 * state of the skill in each slot and passes its cooldown and availability to the button. A press
 * goes to the hero's body, which decides whether the skill is used next. Skill is the common
 * source for both paths and gives null if there is nothing to show.
 */
#include "game/ui/screens/hud/ActiveSkillsPanel.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/config/SkillDefinitions.h"
#include "game/creatures/hero/HeavyBlows.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

static constexpr const char* noSkill = "refusal_noskill";

void ActiveSkillsPanel::Describe(engine::Description<ActiveSkillsPanel>& d) {
  FIELDS(buttons);
}

void ActiveSkillsPanel::OnCreate() {
  for (int slot = 0; slot < slots; ++slot) {
    // Throws if the scene lists fewer buttons than slots. Show relies on this and doesn't check
    // the index again.
    auto& button = buttons.at(static_cast<size_t>(slot))->Owner().Need<engine::Button>();
    // An empty slot matches the empty id that Show starts with, so Show wouldn't set this reason
    // by itself.
    button.SetDisabledReason(noSkill);
    Listen(button.onPressed, [this, slot] { Press(slot); });
  }
}

const creatures::ActiveSkillState* ActiveSkillsPanel::Skill(int slot) const {
  auto* hero = app::FindInSession<creatures::HeroBody>();
  const auto& equipped = Hero().EquippedSkills()[static_cast<size_t>(slot)];
  // There may be no hero's body in the session, even though skills are equipped.
  if (!hero || !equipped) return nullptr;
  const auto& states = hero->Attacker().skillStates;
  const std::string& id = equipped->id;
  const auto found = std::ranges::find_if(states, [&id](const auto& state) { return state.skill->id == id; });
  return found == states.end() ? nullptr : &*found;
}

bool ActiveSkillsPanel::CanPress(const creatures::ActiveSkillState* skill) const {
  if (!skill) return false;
  // A skill that isn't null came from the hero's body, so the session has one.
  const auto& hero = app::Session<creatures::HeroBody>();
  return skill->IsAvailable() && !hero.HasChosen(*skill->skill) && hero.AcceptsInput();
}

void ActiveSkillsPanel::Press(int slot) {
  const creatures::ActiveSkillState* skill = Skill(slot);
  if (!skill) return;
  auto& hero = app::Session<creatures::HeroBody>();
  if (!hero.AcceptsInput()) return app::Session<GuiManager>().Notify(engine::Translate("refusal_moment"), "info");

  // The choice is passed on even during the cooldown. The message about missing enemies appears
  // only if the skill has reloaded, lacks a target and wasn't chosen.
  hero.ChooseSkill(*skill);
  const bool isReadyWithoutEnemy = skill->TimeLeftToReload() <= 0 && skill->LacksTarget();
  if (isReadyWithoutEnemy && !hero.HasChosen(*skill->skill))
    app::Session<GuiManager>().Notify("uilabel_textnotification_nobodynear", "info");
}

void ActiveSkillsPanel::OnLateUpdate() {
  for (int slot = 0; slot < slots; ++slot) Show(slot);
}

void ActiveSkillsPanel::Show(int slot) {
  CooldownButton& button = *buttons[static_cast<size_t>(slot)];
  const creatures::ActiveSkillState* skill = Skill(slot);
  const std::string_view id = skill ? std::string_view(skill->skill->id) : std::string_view();
  std::string& shownId = shown[static_cast<size_t>(slot)];
  // Looks up the icon and the healing flag only when the skill in the slot changes, not in each
  // frame.
  if (id != shownId) {
    shownId = id;
    button.Owner().Need<engine::Button>().SetDisabledReason(skill ? "" : noSkill);
    button.SetIcon(skill ? Tables().playerAttacks.GetSkillGroup(shownId).UIID : "");
    button.SetHeals(skill && Tables().playerAttacks.Heals(shownId));
  }
  button.SetSavesFromBlow(skill && creatures::SavesFromHeavyBlow(app::Session<creatures::HeroBody>(), *skill->skill));
  button.ShowPrepared(skill && app::Session<creatures::HeroBody>().HasChosen(*skill->skill));
  // An empty slot passes 0 as the time left, so the button doesn't divide by its cooldown of 0.
  const float timeLeft = skill ? skill->TimeLeftToReload() : 0;
  const float cooldown = skill ? skill->ResultCooldown() : 0;
  button.Show(timeLeft, cooldown, CanPress(skill));
}

}  // namespace ui
