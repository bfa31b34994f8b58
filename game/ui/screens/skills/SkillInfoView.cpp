#include "game/ui/screens/skills/SkillInfoView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/presentation/ElementLook.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/controls/Looks.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/screens/skills/SkillsInterface.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Names.h"
#include "game/ui/things/Stuff.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using config::SkillFigure;
using engine::Translate;

namespace {

std::vector<SkillFigure> FiguresOf(const config::PlayerSkillGroup& skill, int level) {
  const auto& stuff = Stuff().PlayerAttacks;
  std::vector<SkillFigure> figures = stuff.GetSkillInfos(skill.GroupID(), level);
  figures.push_back({"uilabel_skillinfoview_cooldown", stuff.GetModelSkill(skill, level).Cooldown, true});
  return figures;
}

// Shares are told by what they take away: 0.8 leaves 20% less. Whether it is one, the current value says.
std::string Written(const SkillFigure& figure, float value) {
  const bool isShare = !figure.IsTime && figure.Value > 0 && figure.Value < 1;
  if (isShare) return presentation::NumberFormatter::FormatPercent(1 - value);
  const std::string number = presentation::NumberFormatter::Localised(fmt::format("{}", std::round(value * 10.0) / 10));
  return figure.IsTime ? fmt::format("{} {}", number, Translate("uilabel_global_seconds")) : number;
}

}  // namespace

void SkillInfoView::Describe(engine::Description<SkillInfoView>& d) {
  FIELDS(content, picture, title, level, description, line, purchase, select);
  OPERATIONS(Select);
}

void SkillInfoView::OnCreate() {
  Follow(Hero().OnSkillsChanged);
  Follow(Hero().OnLevelChanged);
}

void SkillInfoView::Show(PickedSkill picked) {
  skill = std::move(picked);
}

void SkillInfoView::Refresh() {
  const config::PlayerSkillGroup& group = Stuff().PlayerAttacks.GetSkillGroup(skill.id);
  const auto learnt = Hero().FindSkill(skill.id);
  const presentation::ElementLook& look = presentation::LookOf(group.DamageType);

  ShowColours(*content, look.edge, look.top);
  picture->Show(skill.id);
  title->SetText(Translate(group.LocaleID));
  level->SetText(learnt ? LevelText(learnt->Level()) : "");
  level->SetTint(look.edge);
  description->SetText(Translate(group.LocaleID + "_description"));
  purchase->Show(group);
  select->SetInteractable(learnt != nullptr);
  ShowFigures(group, learnt ? learnt->Level() : 0);
}

void SkillInfoView::ShowFigures(const config::PlayerSkillGroup& group, int learnt) {
  const int known = std::max(learnt, 1);
  const bool hasNext = learnt > 0 && learnt < Stuff().PlayerAttacks.GetSkillMaxLevel(skill.id);
  const std::vector<SkillFigure> next = FiguresOf(group, hasNext ? known + 1 : known);
  size_t i = 0;
  ShowEach(line, FiguresOf(group, known), [&](InfoView& row, const SkillFigure& figure) {
    const float then = next.at(i++).Value;
    const char* colour = then == figure.Value ? "#9AA6C2" : "#A8F07C";
    row.Show({.name = Translate(figure.LocaleID),
              .value = Written(figure, figure.Value),
              .description = hasNext ? fmt::format("<color={}>{}</color>", colour, Written(figure, then)) : ""});
  });
}

// In this order, whoever hears that it closes can see why.
void SkillInfoView::Select() {
  Gui().Screen<SkillsInterface>().ChooseSlot(skill);
  Close();
}

}  // namespace ui
