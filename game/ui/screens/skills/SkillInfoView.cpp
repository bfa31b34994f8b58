#include "game/ui/screens/skills/SkillInfoView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/PlayerModel.h"
#include "game/creatures/hero/Player.h"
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

// Calculated with the hero's stats, as in a fight.
std::vector<SkillFigure> FiguresOf(const config::PlayerSkillGroup& skill, int level) {
  const auto& stuff = Stuff().PlayerAttacks;
  const combat::PlayerModel& hero = *app::App::Game().Player()->PlayerParameters();
  std::vector<SkillFigure> figures = stuff.GetSkillInfos(skill.GroupID(), level);
  for (SkillFigure& figure : figures) {
    if (figure.IsDamage) figure.Value = hero.GetSkillDamage(figure.Value);
  }
  const float cooldown = stuff.GetModelSkill(skill, level).Cooldown * hero.GetSkillCooldownMultiplier();
  figures.emplace_back("uilabel_skillinfoview_cooldown", cooldown, true);
  return figures;
}

// Factors below 1 are displayed as a reduction: 0.8 becomes 20%. The current value decides whether it is such a factor.
std::string Written(const SkillFigure& figure, float value, int places) {
  constexpr float large = 1000;
  const bool isShare = !figure.IsTime && figure.Value > 0 && figure.Value < 1;
  if (isShare) return presentation::NumberFormatter::FormatPercent(1 - value);
  if (value >= large) return presentation::NumberFormatter::Format(value);
  const double unit = std::pow(10, places);
  const std::string number =
      presentation::NumberFormatter::Localised(fmt::format("{}", std::round(value * unit) / unit));
  return figure.IsTime ? fmt::format("{} {}", number, Translate("uilabel_global_seconds")) : number;
}

// One decimal place, or two if the improvement would be invisible otherwise.
int PlacesFor(const SkillFigure& figure, float then) {
  return then != figure.Value && Written(figure, figure.Value, 1) == Written(figure, then, 1) ? 2 : 1;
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
  select->Refuse(learnt ? "" : "refusal_learnfirst");
  ShowFigures(group, learnt ? learnt->Level() : 0);
}

void SkillInfoView::ShowFigures(const config::PlayerSkillGroup& group, int learnt) {
  const int known = std::max(learnt, 1);
  const bool hasNext = learnt > 0 && learnt < Stuff().PlayerAttacks.GetSkillMaxLevel(skill.id);
  const std::vector<SkillFigure> next = FiguresOf(group, hasNext ? known + 1 : known);
  size_t i = 0;
  ShowEach(line, FiguresOf(group, known), [&](InfoView& row, const SkillFigure& figure) {
    const float then = next.at(i++).Value;
    const int places = PlacesFor(figure, then);
    const char* colour = then == figure.Value ? "#9AA6C2" : "#A8F07C";
    row.Show(
        {.name = Translate(figure.LocaleID),
         .value = Written(figure, figure.Value, places),
         .description = hasNext ? fmt::format("<color={}>{}</color>", colour, Written(figure, then, places)) : ""});
  });
}

// In this order, listeners can tell that the window closes because a slot is being chosen.
void SkillInfoView::Select() {
  Gui().Screen<SkillsInterface>().ChooseSlot(skill);
  Close();
}

}  // namespace ui
