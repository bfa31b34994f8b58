#include "game/ui/screens/skills/SkillPurchaseButton.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Told.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/PaidWork.h"
#include "game/ui/things/Stuff.h"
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
  const auto learnt = hero.FindSkill(id);
  if (!learnt && !hero.IsSkillUnlockAllowed(id))
    return {Translate("uilabel_skillview_skillpurchasebutton_reachleveltounlockformat", skill.UnlockLevel)};
  if (!learnt)
    return {Translate("uilabel_skillinfoview_button_unlock"), "star",
            Translate("uilabel_skillview_skillpurchasebutton_unlockforpointsformat", skill.UnlockPrice)};
  if (hero.IsMaxUpgrade(id)) return {Translate("uilabel_skillview_skillpurchasebutton_skillmaxlevel")};
  if (!hero.IsSkillUpgradeAllowed(id))
    return {Translate("uilabel_skillview_skillpurchasebutton_reachleveltoupgradeformat",
                      stuff.GetSkillUpgradeLevel(id, learnt->Level()))};
  return {Translate("uilabel_skillinfoview_button_upgrade"), "gold",
          presentation::NumberFormatter::Format(stuff.GetSkillUpgradePrice(id, learnt->Level()))};
}

}  // namespace

void SkillPurchaseButton::Describe(engine::Description<SkillPurchaseButton>& d) {
  FIELDS(namesStep, price, text);
  OPERATIONS(Press);
}

void SkillPurchaseButton::Show(const config::PlayerSkillGroup& shown) {
  skill = shown.GroupID();
  const Step step = NextStep(Hero(), shown);
  const bool canGoOn = !step.price.empty();
  Owner().Need<engine::Button>().Refuse(canGoOn ? "" : step.text);
  price->Owner().SetActive(canGoOn);
  price->Show(step.icon, step.price);
  text->Owner().SetActive(namesStep || !canGoOn);
  text->SetText(step.text);
}

void SkillPurchaseButton::Press() {
  if (taps.IsSecond()) return;
  const model::Character& hero = Hero();
  if (hero.IsSkillUnlockAllowed(skill))
    Learn();
  else if (hero.IsSkillUpgradeAllowed(skill))
    Improve();
}

void SkillPurchaseButton::Learn() {
  GuiManager& gui = *Owner().GetAbove<GuiManager>();
  if (!Hero().CanUnlockSkill(skill)) return gui.ShowNotice("uilabel_global_notenough_points");
  Hero().UnlockSkill(skill);
  App::Service<presentation::SoundHandler>().RaiseEvent("Skill_OnUnlock");
  const bool isTaught = !App::Service<app::Gates>().IsOpen(app::Gate::IsSkillUpgraded);
  if (!isTaught) gui.Notify(TextNotificationType::SkillUnlocked);  // the tutorial gives its own instructions
  gui.Tell(app::told::SkillLearnt);
}

void SkillPurchaseButton::Improve() {
  const auto& stuff = Stuff().PlayerAttacks;
  const int level = Hero().FindSkill(skill)->Level();
  PayFor({.reason = "skill_upgrade",
          .price = stuff.GetSkillUpgradePrice(skill, level),
          .work =
              [id = skill] {
                GuiManager& gui = *App::Game().Gui();
                Hero().UpgradeSkill(id);
                gui.Notify(TextNotificationType::SkillUpgraded);
                gui.Tell(app::told::SkillImproved);
              },
          .sound = "Skill_OnUpgrade"});
}

}  // namespace ui
