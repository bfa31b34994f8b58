#include "game/tutorial/Conditions.h"

#include <algorithm>
#include <string>

#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/config/GearType.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/screens/skills/SkillInfoWindow.h"
#include "game/ui/screens/skills/SkillsScreen.h"
#include "game/ui/windows/GuiManager.h"

namespace tutorial {

using app::App;

namespace {

const std::string& FirstSkill() {
  return app::Session<ui::GuiManager>().GetWindow<ui::SkillsScreen>().FirstSkill().GroupID();
}

const std::string& ShownSkill() {
  return app::Session<ui::GuiManager>().GetWindow<ui::SkillInfoWindow>().Skill();
}

bool IsEverySkillEquipped(const model::Hero& hero) {
  return std::ranges::all_of(hero.skills, [](const auto& skill) { return skill->IsEquipped(); });
}

const model::Socket& FirstSocket(model::Hero& hero) {
  return hero.equipment.At(config::GearTypeEnum::Weapon).sockets.front();
}

}  // namespace

bool IsTrue(Condition condition) {
  if (condition == Condition::Always) return true;  // even if there is no hero yet

  model::Hero& hero = App::SavedGame().Hero();
  switch (condition) {
    case Condition::Always:
      break;
    case Condition::CannotLearnFirstSkill:
      return !hero.CanUnlockSkill(FirstSkill());
    case Condition::CannotUpgradeFirstSkill:
      return !hero.IsSkillUpgradeAllowed(FirstSkill());
    case Condition::CanLearnShownSkill:
      return hero.CanUnlockSkill(ShownSkill());
    case Condition::HasUnequippedSkill:
      return !IsEverySkillEquipped(hero);
    case Condition::HasEquippedAllSkills:
      return IsEverySkillEquipped(hero);
    case Condition::HasUpgradedSkill:
      return hero.HasAnyUpgradedSkill();
    case Condition::IsSocketUnlocked:
      return FirstSocket(hero).wasUnlocked;
    case Condition::HasGemInSocket:
      return FirstSocket(hero).socketedStone.Value() != nullptr;
  }
  return true;
}

}  // namespace tutorial
