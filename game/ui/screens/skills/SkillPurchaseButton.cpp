/*
 * Turns one button into the way to learn a skill and later to upgrade it. Show decides what the
 * button displays from the hero's state. Press asks the hero again instead of relying on what was
 * drawn, then goes to Learn or Upgrade. Learning takes effect at once, while an upgrade is handed
 * to PayFor together with its price. Both work on the skill last passed to Show, so Show has to
 * come first.
 */
#include "game/ui/screens/skills/SkillPurchaseButton.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/PlayerActions.h"
#include "game/app/Session.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/PaidAction.h"
#include "game/ui/common/Tables.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using app::App;
using engine::Translate;

void SkillPurchaseButton::Describe(engine::Description<SkillPurchaseButton>& d) {
  FIELDS(namesAction, price, text);
  FUNCTIONS(Press);
}

void SkillPurchaseButton::Show(const config::PlayerSkillGroup& group) {
  skill = group.GroupID();
  const model::Hero& hero = Hero();
  const config::PlayerAttackTables& attacks = Tables().playerAttacks;

  const auto learned = hero.FindSkill(skill);
  if (!learned) {
    // The level is tested before the points, so below the unlock level the player sees the level
    // to reach and no price.
    if (!hero.IsSkillUnlockAllowed(skill))
      return ShowObstacle(
          Translate("uilabel_skillview_skillpurchasebutton_reachleveltounlockformat", group.UnlockLevel));
    ShowPrice("uilabel_skillinfoview_button_unlock", "star",
              Translate("uilabel_skillview_skillpurchasebutton_unlockforpointsformat", group.UnlockPrice));
    // Has to follow ShowPrice, which clears the disabled reason. In this order a skill that costs
    // too many points still shows its price.
    const bool hasPoints = hero.CanUnlockSkill(skill);
    return Owner().Need<engine::Button>().SetDisabledReason(hasPoints ? "" : "uilabel_global_notenough_points");
  }

  // The tables are asked with the current level: for a skill at level 3 they get 3, not 4. Unlike
  // missing points, missing gold doesn't disable the button here.
  const int level = learned->Level();
  if (hero.IsSkillUpgradeAllowed(skill))
    ShowPrice("uilabel_skillinfoview_button_upgrade", "gold",
              presentation::NumberFormatter::Format(attacks.GetSkillUpgradePrice(skill, level)));
  else if (hero.IsMaxUpgrade(skill))
    ShowObstacle(Translate("uilabel_skillview_skillpurchasebutton_skillmaxlevel"));
  else
    ShowObstacle(Translate("uilabel_skillview_skillpurchasebutton_reachleveltoupgradeformat",
                           attacks.GetSkillUpgradeLevel(skill, level)));
}

void SkillPurchaseButton::ShowPrice(const std::string& action, std::string_view icon, const std::string& amount) {
  Owner().Need<engine::Button>().SetDisabledReason("");
  price->Owner().SetActive(true);
  price->Show(icon, amount);
  text->Owner().SetActive(namesAction);
  text->SetText(Translate(action));
}

void SkillPurchaseButton::ShowObstacle(const std::string& reason) {
  Owner().Need<engine::Button>().SetDisabledReason(reason);
  price->Owner().SetActive(false);
  text->Owner().SetActive(true);
  text->SetText(reason);
}

// If the hero can neither learn nor upgrade the skill, the press does nothing.
void SkillPurchaseButton::Press() {
  const model::Hero& hero = Hero();
  if (hero.CanUnlockSkill(skill))
    Learn();
  else if (hero.IsSkillUpgradeAllowed(skill))
    Upgrade();
}

void SkillPurchaseButton::Learn() {
  GuiManager& gui = *Owner().GetInAncestors<GuiManager>();
  Hero().UnlockSkill(skill);
  engine::Interface::MarkAsNew(Owner());  // now it upgrades the skill
  App::Service<presentation::SoundHandler>().RaiseEvent("Skill_OnUnlock");
  EquipLearned();
  gui.ReportAction(app::actions::SkillLearned);
}

// The skill must be learned by now, since the result of FindSkill is used unchecked. It is looked
// up after the equipping, so that it shows the new slot. The toast counts slots from 1: index 0
// reads as 1.
void SkillPurchaseButton::EquipLearned() {
  Hero().EquipSkillsOnFreeButtons();
  const auto learned = Hero().FindSkill(skill);
  Owner().GetInAncestors<GuiManager>()->Notify(
      learned->IsEquipped() ? Translate("uilabel_textnotification_skillunlocked", learned->equippedIndex + 1)
                            : Translate("uilabel_textnotification_skillneedsslot"));
}

void SkillPurchaseButton::Upgrade() {
  const auto& attacks = Tables().playerAttacks;
  const int level = Hero().FindSkill(skill)->Level();
  // The action holds its own copy of the id, so it still upgrades the right skill if this button
  // shows another one by the time it runs.
  PayFor({.reason = "skill_upgrade",
          .price = attacks.GetSkillUpgradePrice(skill, level),
          .action =
              [id = skill] {
                auto& gui = app::Session<GuiManager>();
                Hero().UpgradeSkill(id);
                gui.Notify("uilabel_textnotification_skillupgraded");
                gui.ReportAction(app::actions::SkillUpgraded);
              },
          .sound = "Skill_OnUpgrade"});
}

}  // namespace ui
