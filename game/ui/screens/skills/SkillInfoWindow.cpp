/*
 * Shows a picked skill with its stats and, if an upgrade is possible, those of the next level
 * beside them. Show stores the skill, and Refresh looks up its group, its learned level and its
 * colours by id. ShowStats then gets a list per level from StatsOf and writes each pair of values
 * in the one form that FormOf chooses. Select hands the skill to the SkillsScreen, where the slot
 * is chosen.
 */
#include "game/ui/screens/skills/SkillInfoWindow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/SkillDefinitions.h"
#include "game/presentation/ElementLook.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/skills/SkillsScreen.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using config::SkillStat;
using engine::Translate;

namespace {

// Calculated with the hero's stats, as in a fight. The damage is that to an ordinary monster of the hero's level.
std::vector<SkillStat> StatsOf(const config::PlayerSkillGroup& skill, int level) {
  const auto& attacks = Tables().playerAttacks;
  const combat::HeroStats& hero = app::Session<combat::HeroStats>();
  // Depends on the hero's level and not on the skill's, so the same factor applies to both columns
  // and they remain comparable.
  const float weakness = app::Session<combat::StatsFactory>().GetSkillWeakness(Hero().Level());
  std::vector<SkillStat> stats = attacks.GetSkillInfos(skill.GroupID(), level);
  for (SkillStat& stat : stats) {
    // If the hero's damage with this skill is 200 and the factor is 0.5, the window shows 100.
    if (stat.isDamage) stat.value = hero.GetSkillDamage(stat.value) * weakness;
  }
  // A cooldown of 8 seconds with a multiplier of 0.75 is shown as 6.
  const float cooldown = attacks.GetSkillStats(skill, level).Cooldown * hero.GetSkillCooldownMultiplier();
  stats.push_back({.localeID = "uilabel_skillinfoview_cooldown", .value = cooldown, .isTime = true});
  return stats;
}

// How the values of a stat are written.
enum class Form {
  Number,
  Seconds,
  Reduction  // a factor below 1: 0.8 becomes 20%
};

Form FormOf(const SkillStat& stat) {
  // Has to be tested first, because a cooldown of 0.8 seconds would otherwise pass for a factor. A
  // value of 0 remains a plain number instead of becoming a reduction by 100%.
  if (stat.isTime) return Form::Seconds;
  const bool isFactor = stat.value > 0 && stat.value < 1;
  return isFactor ? Form::Reduction : Form::Number;
}

// The form is passed in rather than derived from the value, so that the next value is written like
// the current one. A factor that improves from 0.9 to 0.8 reads 10% and then 20%.
std::string TextOf(float value, Form form) {
  constexpr float large = 1000;  // has no decimal places
  if (form == Form::Reduction) return presentation::NumberFormatter::FormatPercent(1 - value);
  if (value >= large) return presentation::NumberFormatter::Format(value);
  // Rounds to one decimal place: 2.34 becomes 23.4, then 23, then 2.3.
  const std::string number = presentation::NumberFormatter::Localised(fmt::format("{}", std::round(value * 10.0) / 10));
  if (form == Form::Seconds) return fmt::format("{} {}", number, Translate("uilabel_global_seconds"));
  return number;
}

}  // namespace

void SkillInfoWindow::Describe(engine::Description<SkillInfoWindow>& d) {
  FIELDS(content, picture, title, level, nextLevel, description, line, purchase, select);
  FUNCTIONS(Select);
}

void SkillInfoWindow::Show(PickedSkill picked) {
  skill = std::move(picked);
}

// Only a purchase button for this very skill keeps the window open. A press on another skill's
// button, or outside of such buttons, doesn't.
bool SkillInfoWindow::StaysOpen(const engine::Object& pressed) const {
  const auto* button = pressed.GetInAncestors<SkillPurchaseButton>();
  return button && button->Skill() == skill.id;
}

void SkillInfoWindow::Refresh() {
  const config::PlayerSkillGroup& group = Tables().playerAttacks.GetSkillGroup(skill.id);
  const auto learned = Hero().FindSkill(skill.id);
  const presentation::ElementLook& look = presentation::LookOf(group.DamageType);

  ShowColours(*content, look.edge, look.top);
  picture->Show(skill.id);
  title->SetText(Translate(group.LocaleID));
  level->SetText(learned ? LevelText(learned->Level()) : "");
  level->SetTint(look.edge);
  description->SetText(Translate(group.LocaleID + "_description"));
  purchase->Show(group);
  // The empty text means that there is nothing to refuse. Otherwise the player is told to learn
  // the skill first.
  select->SetDisabledReason(learned ? "" : "refusal_learnfirst");
  ShowStats(group, learned ? learned->Level() : 0);
}

// Shows the stats at the hero's level of the skill, or at the first level if they haven't learned it yet. If it can be
// upgraded, the stats of the next level are next to them, below its number.
void SkillInfoWindow::ShowStats(const config::PlayerSkillGroup& group, int learnedLevel) {
  // Level 0 is raised to 1 for display, but hasNext still looks at the learned level. With a
  // maximum of 5, level 0 shows the first level alone, 4 shows levels 4 and 5, and 5 again stands
  // alone.
  const int level = std::max(learnedLevel, 1);
  const bool hasNext = learnedLevel > 0 && learnedLevel < Tables().playerAttacks.GetSkillMaxLevel(skill.id);
  nextLevel->SetText(hasNext ? LevelText(level + 1) : "");
  const std::vector<SkillStat> stats = StatsOf(group, level);
  // Without a next level, the current stats are used twice, so that the lookup by index below
  // succeeds for each row.
  const std::vector<SkillStat> nextStats = hasNext ? StatsOf(group, level + 1) : stats;

  size_t index = 0;
  ShowEach(line, stats, [&](InfoRow& row, const SkillStat& stat) {
    // Row and index advance together, which requires both levels to list the same stats in the
    // same order. A shorter second list would make at() throw.
    const float value = stat.value, nextValue = nextStats.at(index++).value;
    const Form form = FormOf(stat);
    std::string next;
    if (hasNext) {
      // Green marks any difference, because a lower value can be the better one, as with
      // cooldowns.
      const char* colour = nextValue == value ? "#9AA6C2" : "#A8F07C";  // grey or green
      next = fmt::format("<color={}>{}</color>", colour, TextOf(nextValue, form));
    }
    row.Show({.name = Translate(stat.localeID), .value = TextOf(value, form), .description = next});
  });
}

void SkillInfoWindow::Select() {
  // Passes on the slot as well as the id, so the screen can tell where the skill was picked.
  Gui().GetWindow<SkillsScreen>().ChooseSlot(skill);
}

}  // namespace ui
