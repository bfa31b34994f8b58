#include "game/ui/screens/skills/SkillPurchaseButton.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/PlayerActions.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/PaidAction.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/TextNotification.h"

namespace ui {

using app::App;
using engine::Translate;

namespace {

// The next purchase for a skill. If there is no price, it isn't possible yet, and the text says why.
struct Step {
  std::string text, icon, price;
};

Step NextStep(const model::Character& hero, const config::PlayerSkillGroup& skill) {
  const auto& stuff = Stuff().PlayerAttacks;
  const std::string& id = skill.GroupID();
  const auto learned = hero.FindSkill(id);
  if (!learned && !hero.IsSkillUnlockAllowed(id))
    return {Translate("uilabel_skillview_skillpurchasebutton_reachleveltounlockformat", skill.UnlockLevel)};
  if (!learned)
    return {Translate("uilabel_skillinfoview_button_unlock"), "star",
            Translate("uilabel_skillview_skillpurchasebutton_unlockforpointsformat", skill.UnlockPrice)};
  if (hero.IsMaxUpgrade(id)) return {Translate("uilabel_skillview_skillpurchasebutton_skillmaxlevel")};
  if (!hero.IsSkillUpgradeAllowed(id))
    return {Translate("uilabel_skillview_skillpurchasebutton_reachleveltoupgradeformat",
                      stuff.GetSkillUpgradeLevel(id, learned->Level()))};
  return {Translate("uilabel_skillinfoview_button_upgrade"), "gold",
          presentation::NumberFormatter::Format(stuff.GetSkillUpgradePrice(id, learned->Level()))};
}

}  // namespace

void SkillPurchaseButton::Describe(engine::Description<SkillPurchaseButton>& d) {
  FIELDS(namesStep, price, text);
  OPERATIONS(Press);
}

void SkillPurchaseButton::Show(const config::PlayerSkillGroup& group) {
  skill = group.GroupID();
  const Step step = NextStep(Hero(), group);
  const bool isPossible = !step.price.empty();
  Owner().Need<engine::Button>().SetDisabledReason(isPossible ? "" : step.text);
  price->Owner().SetActive(isPossible);
  price->Show(step.icon, step.price);
  text->Owner().SetActive(namesStep || !isPossible);
  text->SetText(step.text);
}

void SkillPurchaseButton::Press() {
  if (taps.IsSecond()) return;
  const model::Character& hero = Hero();
  if (hero.IsSkillUnlockAllowed(skill))
    Learn();
  else if (hero.IsSkillUpgradeAllowed(skill))
    Upgrade();
}

void SkillPurchaseButton::Learn() {
  GuiManager& gui = *Owner().GetInAncestors<GuiManager>();
  if (!Hero().CanUnlockSkill(skill)) return gui.ShowNotice("uilabel_global_notenough_points");
  Hero().UnlockSkill(skill);
  App::Service<presentation::SoundHandler>().RaiseEvent("Skill_OnUnlock");
  const bool isLesson = !App::Service<app::Gates>().IsOpen(app::Gate::IsSkillUpgraded);
  if (!isLesson) gui.Notify(TextNotificationType::SkillUnlocked);  // the tutorial gives its own instructions
  gui.ReportAction(app::actions::SkillLearned);
}

void SkillPurchaseButton::Upgrade() {
  const auto& stuff = Stuff().PlayerAttacks;
  const int level = Hero().FindSkill(skill)->Level();
  PayFor({.reason = "skill_upgrade",
          .price = stuff.GetSkillUpgradePrice(skill, level),
          .action =
              [id = skill] {
                GuiManager& gui = *App::Game().Gui();
                Hero().UpgradeSkill(id);
                gui.Notify(TextNotificationType::SkillUpgraded);
                gui.ReportAction(app::actions::SkillUpgraded);
              },
          .sound = "Skill_OnUpgrade"});
}

}  // namespace ui
