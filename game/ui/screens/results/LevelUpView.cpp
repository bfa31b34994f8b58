/*
 * Shows what the hero gains with a level: attributes, skills and skill points. `Show` only stores
 * the points, while the rest is read from the hero at each refresh, so the new level must already
 * be set by then. The refresh collects the skills first, because their number decides the height
 * of the content.
 */
#include "game/ui/screens/results/LevelUpView.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Icon.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/config/StuffStorage.h"
#include "game/creatures/hero/Player.h"
#include "game/model/account/Data.h"
#include "game/presentation/texts/LKeys.h"
#include "game/ui/framework/ShowEach.h"

namespace ui {

using app::App;
using engine::Translate;

namespace {

// The difference between the base values at this level and the one before. At level 1 both are the
// same level, so the gain is 0. The cast drops fractions: a gain of 1.7 reads as +1.
int Gained(config::AttributeEnum attribute) {
  const combat::Creature& numbers = App::Game().Player()->Parameters();
  const int level = App::Data().Hero().Level(), before = std::max(level - 1, 1);
  return static_cast<int>(numbers.GetAttributeBaseValue(attribute, level) -
                          numbers.GetAttributeBaseValue(attribute, before));
}

struct SkillLine {
  std::string icon, text;
};

// What can be learnt from this level on comes first, then what can be bettered.
std::vector<SkillLine> SkillsOfThisLevel() {
  const config::PlayerAttacksStuff& stuff = App::Service<config::StuffStorage>().PlayerAttacks;
  const int level = App::Data().Hero().Level();
  std::vector<SkillLine> open, better;
  for (const auto& [id, group] : stuff.SkillGroups) {
    if (group.PlayerClass == App::Data().Hero().Class && group.UnlockLevel == level)
      open.push_back({group.UIID, Translate(group.LocaleID)});
  }
  for (const auto& skill : App::Data().Hero().Skills) {
    // Comes before the question about the next upgrade, which a skill at its maximum doesn't have.
    if (skill->Level() == stuff.GetSkillMaxLevel(skill->Id)) continue;
    // Only an exact match counts. A skill that could already be upgraded at an earlier level isn't
    // listed again.
    if (stuff.GetSkillUpgradeLevel(skill->Id, skill->Level()) != level) continue;
    const config::PlayerSkillGroup& group = stuff.GetSkillGroup(skill->Id);
    better.push_back(
        {group.UIID, Translate("uilabel_levelupview_skilllevel", Translate(group.LocaleID), skill->Level() + 1)});
  }
  open.insert(open.end(), better.begin(), better.end());
  return open;
}

}  // namespace

void LevelUpView::Describe(engine::Description<LevelUpView>& d) {
  d.Field("content", &LevelUpView::content);
  d.Field("level", &LevelUpView::level);
  d.Field("attribute", &LevelUpView::attribute);
  d.Field("skillsTitle", &LevelUpView::skillsTitle);
  d.Field("skill", &LevelUpView::skill);
  d.Field("skillPointsText", &LevelUpView::skillPointsText);
  d.Operation<Window>("Close", &LevelUpView::Close);
}

void LevelUpView::Show(int newSkillPoints) {
  skillPoints = newSkillPoints;
}

void LevelUpView::Refresh() {
  constexpr float height = 366, title = 32, line = 32;
  const std::vector<SkillLine> skills = SkillsOfThisLevel();
  // The title only takes up room if there are skills below it. Without any, the height is 366;
  // with two, it is 366 + 32 + 2 * 32 = 462.
  content->SetSize(
      {content->Size().x, height + (skills.empty() ? 0 : title) + line * static_cast<float>(skills.size())});
  level->SetText(std::to_string(App::Data().Hero().Level()));
  ShowEach(attribute, engine::Members<config::AttributeEnum>(), [](engine::Panel& cell, const auto& member) {
    // The cells are filled by the names of their children, so "Gain" and "Name" must exist in the
    // layout, like "Icon" and "Text" in the rows below.
    cell.Owner().Find("Gain")->Need<engine::Label>().SetText(fmt::format("+{}", Gained(member.value)));
    cell.Owner().Find("Name")->Need<engine::Label>().SetText(
        Translate(presentation::LKeys::KeyOf(member.value) + "_short"));
  });
  skillsTitle->SetActive(!skills.empty());
  ShowEach(skill, skills, [](engine::Element& row, const SkillLine& shown) {
    row.Owner().Find("Icon")->Need<engine::Icon>().SetIcon(shown.icon);
    row.Owner().Find("Text")->Need<engine::Label>().SetText(shown.text);
  });
  skillPointsText->SetText(Translate("uilabel_levelupview_skillpoints", skillPoints));
}

}  // namespace ui
