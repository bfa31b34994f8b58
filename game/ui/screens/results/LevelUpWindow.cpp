/*
 * Fills a popup with what the hero's current level changes: gains in base attributes, skills to
 * learn or upgrade, and skill points. The points have to be stored through Show beforehand; the
 * rest is read from the hero, the session and the config tables at each Refresh. Refresh collects
 * the skills first, because their number decides both the height of the panel and whether the
 * title above them is visible.
 */
#include "game/ui/screens/results/LevelUpWindow.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/config/SkillDefinitions.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/ShowEach.h"

namespace ui {

using engine::Translate;

namespace {

int Gained(config::AttributeEnum attribute) {
  const auto& stats = app::Session<combat::HeroStats>();
  // At level 1 both levels are 1, so the gain is 0 and level 0 is never looked up. At level 5, the
  // values of 5 and 4 are compared.
  const int level = Hero().Level(), before = std::max(level - 1, 1);
  return static_cast<int>(stats.GetAttributeBaseValue(attribute, level) -
                          stats.GetAttributeBaseValue(attribute, before));
}

// First the skills that can be learned from this level on, then those that can be upgraded, as many as fit on the
// screen.
std::vector<InfoRow::Info> SkillsOfThisLevel() {
  constexpr size_t maxSkills = 9;
  const config::PlayerAttackTables& attacks = Tables().playerAttacks;
  const int level = Hero().Level();
  std::vector<InfoRow::Info> learnable, upgradable;
  for (const auto& [id, group] : attacks.skillGroups) {
    if (group.PlayerClass != Hero().playerClass) continue;
    const std::string name = Translate(group.LocaleID);
    const auto learned = Hero().FindSkill(id);
    // A skill that was already learned at its unlock level falls through to the upgrade check
    // below. One that unlocked earlier but isn't learned yet appears in neither list.
    if (group.UnlockLevel == level && !learned)
      learnable.push_back(
          {.icon = group.UIID, .name = Translate("uilabel_levelupview_skillprice", name, group.UnlockPrice)});
    if (!learned || Hero().IsMaxUpgrade(id)) continue;
    // Compares for equality, so an upgrade that has been available since an earlier level isn't
    // listed again.
    const bool isUpgradableNow = attacks.GetSkillUpgradeLevel(id, learned->Level()) == level;
    if (!isUpgradableNow) continue;
    upgradable.push_back(
        {.icon = group.UIID, .name = Translate("uilabel_levelupview_skilllevel", name, learned->Level() + 1)});
  }
  // Upgrades go last, so the cut drops them first: 4 skills to learn and 7 to upgrade become 4 and
  // 5.
  learnable.insert(learnable.end(), upgradable.begin(), upgradable.end());
  if (learnable.size() > maxSkills) learnable.resize(maxSkills);
  return learnable;
}

}  // namespace

void LevelUpWindow::Describe(engine::Description<LevelUpWindow>& d) {
  FIELDS(content, level, attribute, skillsTitle, skill, skillPointsText);
  d.AddFunction<Window>("Close", &LevelUpWindow::Close);
}

void LevelUpWindow::Refresh() {
  const std::vector<InfoRow::Info> skills = SkillsOfThisLevel();
  constexpr float basicHeight = 366, skillsTitleHeight = 32, skillHeight = 32;
  float height = basicHeight;
  // Three skills give 366 + 32 + 3 * 32 = 494. Without skills, the title takes no space either.
  if (!skills.empty()) height += skillsTitleHeight + skillHeight * static_cast<float>(skills.size());
  content->SetSize({content->Size().x, height});

  level->SetText(std::to_string(Hero().Level()));
  ShowEach(attribute, engine::Members<config::AttributeEnum>(), [](InfoRow& cell, const auto& member) {
    cell.Show({.name = Translate(presentation::LKeys::KeyOf(member.value) + "_short"),
               .value = fmt::format("+{}", Gained(member.value))});
  });
  skillsTitle->SetActive(!skills.empty());
  InfoRow::ShowAll(skill, skills);
  skillPointsText->SetText(Translate("uilabel_levelupview_skillpoints", skillPoints));
}

}  // namespace ui
