/*
 * Fills a card in the list of skills from the skill's group and from what the hero has learned. A
 * skill that isn't learned yet is faint, and has a lock and a text saying so instead of its level.
 */
#include "game/ui/screens/skills/SkillCardView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/skills/SkillHandle.h"

namespace ui {

using engine::Translate;

void SkillCardView::Describe(engine::Description<SkillCardView>& d) {
  FIELDS(picture, title, level, lock, purchase);
}

void SkillCardView::Show(const config::PlayerSkillGroup& skill, bool isChosen) {
  constexpr float faint = 0.5f;
  const auto learned = Hero().FindSkill(skill.GroupID());
  Owner().SetName(skill.GroupID());
  // Only the id is given, so the slot keeps its default, PickedSkill::list. This marks the skill
  // as picked from the list.
  Owner().Need<SkillHandle>().SetSkill({skill.GroupID()});
  ShowChosen(Owner(), isChosen, engine::PanelStyle::Row);
  picture->Show(skill.GroupID());
  picture->Owner().Need<engine::Group>().SetAlpha(learned ? 1 : faint);
  title->SetText(Translate(skill.LocaleID));
  title->SetAlpha(learned ? 1 : faint);
  lock->SetActive(!learned);
  level->SetText(learned ? LevelText(learned->Level()) : Translate("uilabel_skillview_skillcard_locked"));
  purchase->Show(skill);
}

}  // namespace ui
