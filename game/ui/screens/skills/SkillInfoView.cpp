/*
 * Shows the details of a picked skill, with its current stats and, if it can be upgraded, those of
 * the next level. Show only stores the skill, and Refresh looks up everything else by its id, also
 * after the hero's skills or level have changed. StatsOf gathers the numbers, DecimalsFor and
 * TextOf turn them into text, and ShowStats pairs current and next values by their position.
 */
#include "game/ui/screens/skills/SkillInfoView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/PlayerModel.h"
#include "game/creatures/hero/Player.h"
#include "game/presentation/ElementLook.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/skills/SkillsInterface.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using config::SkillStat;
using engine::Translate;

namespace {

// Calculated with the hero's stats, as in a fight.
std::vector<SkillStat> StatsOf(const config::PlayerSkillGroup& skill, int level) {
  const auto& stuff = Stuff().PlayerAttacks;
  const combat::PlayerModel& hero = *app::App::Game().Player()->PlayerParameters();
  std::vector<SkillStat> stats = stuff.GetSkillInfos(skill.GroupID(), level);
  for (SkillStat& stat : stats) {
    // Only damage and cooldown depend on the hero. The other stats stay as they are in the data.
    if (stat.IsDamage) stat.Value = hero.GetSkillDamage(stat.Value);
  }
  const float cooldown = stuff.GetModelSkill(skill, level).Cooldown * hero.GetSkillCooldownMultiplier();
  stats.push_back({.LocaleID = "uilabel_skillinfoview_cooldown", .Value = cooldown, .IsTime = true});
  return stats;
}

// Factors below 1 are displayed as a reduction: 0.8 becomes 20%. The current value decides whether it is such a factor.
std::string TextOf(const SkillStat& stat, float value, int decimals) {
  constexpr float large = 1000;
  // Times are excluded, as a cooldown of 0.8 means 0.8 seconds and not a reduction by 20%.
  const bool isShare = !stat.IsTime && stat.Value > 0 && stat.Value < 1;
  if (isShare) return presentation::NumberFormatter::FormatPercent(1 - value);
  if (value >= large) return presentation::NumberFormatter::Format(value);
  // With two decimals, 2.346 is multiplied by 100, rounded from 234.6 to 235 and divided again,
  // which gives 2.35.
  const double unit = std::pow(10, decimals);
  const std::string number =
      presentation::NumberFormatter::Localised(fmt::format("{}", std::round(value * unit) / unit));
  return stat.IsTime ? fmt::format("{} {}", number, Translate("uilabel_global_seconds")) : number;
}

// One decimal place, or two if the improvement would be invisible otherwise.
int DecimalsFor(const SkillStat& stat, float nextValue) {
  // From 2.31 to 2.34, one decimal would give 2.3 twice, so both values get two. Equal values keep
  // one. Reductions and values from 1000 on ignore the decimals in TextOf.
  return nextValue != stat.Value && TextOf(stat, stat.Value, 1) == TextOf(stat, nextValue, 1) ? 2 : 1;
}

}  // namespace

void SkillInfoView::Describe(engine::Description<SkillInfoView>& d) {
  FIELDS(content, picture, title, level, description, line, purchase, select);
  OPERATIONS(Select);
}

void SkillInfoView::OnCreate() {
  RefreshOn(Hero().OnSkillsChanged);
  RefreshOn(Hero().OnLevelChanged);
}

void SkillInfoView::Show(PickedSkill picked) {
  skill = std::move(picked);
}

void SkillInfoView::Refresh() {
  const config::PlayerSkillGroup& group = Stuff().PlayerAttacks.GetSkillGroup(skill.id);
  const auto learned = Hero().FindSkill(skill.id);
  const presentation::ElementLook& look = presentation::LookOf(group.DamageType);

  ShowColours(*content, look.edge, look.top);
  picture->Show(skill.id);
  title->SetText(Translate(group.LocaleID));
  level->SetText(learned ? LevelText(learned->Level()) : "");
  level->SetTint(look.edge);
  description->SetText(Translate(group.LocaleID + "_description"));
  purchase->Show(group);
  // Only a learned skill can be put into a slot. The empty text stands for no reason to refuse.
  select->SetDisabledReason(learned ? "" : "refusal_learnfirst");
  ShowStats(group, learned ? learned->Level() : 0);
}

void SkillInfoView::ShowStats(const config::PlayerSkillGroup& group, int learnedLevel) {
  // A skill that isn't learned has level 0 and is shown as at level 1, without a next level. If
  // the maximum is 5, level 3 is shown next to 4, and level 5 alone.
  const int shownLevel = std::max(learnedLevel, 1);
  const bool hasNext = learnedLevel > 0 && learnedLevel < Stuff().PlayerAttacks.GetSkillMaxLevel(skill.id);
  // Without a next level, the same stats are calculated again, so that each row still finds a
  // partner and no value seems to change.
  const std::vector<SkillStat> next = StatsOf(group, hasNext ? shownLevel + 1 : shownLevel);
  size_t i = 0;
  ShowEach(line, StatsOf(group, shownLevel), [&](InfoView& row, const SkillStat& stat) {
    // Both lists are walked in step, so the two levels must have the same stats in the same order.
    // If the second list were shorter, at() would throw.
    const float nextValue = next.at(i++).Value;
    const int decimals = DecimalsFor(stat, nextValue);
    // Any change gets the second colour, not only an increase, since a shorter cooldown is an
    // improvement too.
    const char* colour = nextValue == stat.Value ? "#9AA6C2" : "#A8F07C";
    row.Show(
        {.name = Translate(stat.LocaleID),
         .value = TextOf(stat, stat.Value, decimals),
         .description = hasNext ? fmt::format("<color={}>{}</color>", colour, TextOf(stat, nextValue, decimals)) : ""});
  });
}

// In this order, listeners can tell that the window closes because a slot is being chosen.
void SkillInfoView::Select() {
  Gui().GetWindow<SkillsInterface>().ChooseSlot(skill);
  Close();
}

}  // namespace ui
