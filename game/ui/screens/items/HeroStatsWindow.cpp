/*
 * Lists the hero's power and stats in titled blocks. Refresh rebuilds everything from the
 * session's HeroStats: the total power, its three parts, then one InfoGroup for each block, whose
 * rows come from a function of its own. Many rows are made by Described, which pairs the points of
 * a parameter with their effect. OnEnable connects to value updates, which invalidate the window,
 * and scrolls back to the top.
 */
#include "game/ui/screens/items/HeroStatsWindow.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/ui/controls/ShowEach.h"

namespace ui {

using config::ParameterEnum;
using config::PowerTypeEnum;
using engine::Translate;
using presentation::LKeys::KeyOf;
using presentation::NumberFormatter::Format;
using presentation::NumberFormatter::FormatPercent;

namespace {

using Infos = std::vector<InfoRow::Info>;

// Looked up at each use rather than kept, so that the rows come from the hero of the current
// session.
combat::HeroStats& Stats() {
  return app::Session<combat::HeroStats>();
}

InfoRow::Info PowerFrom(const char* term, PowerTypeEnum type) {
  return {.name = Translate(term), .value = Format(Stats().GetPowerValue(type))};
}

// Each attribute with the parameters that it raises.
Infos Attributes() {
  Infos infos;
  for (auto [name, type] : engine::Members<config::AttributeEnum>()) {
    std::string raised;
    for (const ParameterEnum parameter : Stats().GetParameterLinkedToAttribute(type)) {
      // The separator only goes between parameters. An attribute that raises two of them gets
      // "name: points · name: points", and one that raises none gets an empty description.
      if (!raised.empty()) raised += " · ";
      raised += fmt::format("{}: {}", Translate(KeyOf(parameter)), Format(Stats().Flat(parameter)));
    }
    infos.push_back(
        {.name = Translate(KeyOf(type)), .value = Format(Stats().attributeValues[type]), .description = raised});
  }
  return infos;
}

// The points of a parameter, and their effect as a percentage.
InfoRow::Info Described(ParameterEnum type) {
  // Life regeneration has a calculation of its own for its effect; the other parameters take
  // theirs from Result.
  const float share =
      type == ParameterEnum::LifeRegeneration ? Stats().GetLifeRegenerationFraction() : Stats().Result(type);
  return {.name = Translate(KeyOf(type)),
          .value = Format(Stats().Flat(type)),
          .description = Translate(KeyOf(type) + "_description", FormatPercent(share))};
}

// The damage of an attack is the hero's damage per second times the duration of the attack.
Infos Attack() {
  // Compares the attacks by their duration. There must be at least one, since both iterators are
  // dereferenced below.
  const auto [shortest, longest] =
      std::ranges::minmax_element(Stats().attacks, {}, [](const auto& attack) { return attack->TotalDuration(); });
  // Only the highest damage includes a critical strike. With 100 damage per second, attacks of 0.5
  // and 1.2 seconds and a multiplier of 0.5, the lowest is 100 * 0.5 = 50 and the highest 100 *
  // 1.2 * 1.5 = 180.
  const float weakest = Stats().GetDamagePerSecond() * (*shortest)->TotalDuration();
  const float strongest = Stats().GetDamagePerSecond() * (*longest)->TotalDuration() *
                          (1 + Stats().Result(ParameterEnum::CriticalStrikeMultiplier));
  return {{.name = Translate("uilabel_moreinfoview_mindamage"), .value = Format(weakest)},
          {.name = Translate("uilabel_moreinfoview_maxdamage"), .value = Format(strongest)},
          Described(ParameterEnum::CriticalStrikeChance),
          Described(ParameterEnum::Haste),
          Described(ParameterEnum::Accuracy),
          Described(ParameterEnum::PhysicalResistancePenetration)};
}

Infos Defense() {
  // Life shows the resulting maximum instead of its points, so it doesn't go through Described.
  Infos infos{{.name = Translate(KeyOf(ParameterEnum::Life)), .value = Format(Stats().MaximumLife())}};
  for (const ParameterEnum type :
       {ParameterEnum::Armour, ParameterEnum::PhysicalResistance, ParameterEnum::MagicResistance,
        ParameterEnum::Evasion, ParameterEnum::LifeRegeneration, ParameterEnum::LifeLeach, ParameterEnum::Resilience})
    infos.push_back(Described(type));
  return infos;
}

Infos Abilities() {
  return {Described(ParameterEnum::AbilityPower), Described(ParameterEnum::CooldownReduction),
          Described(ParameterEnum::MagicResistancePenetration)};
}

Infos Bonuses() {
  Infos infos;
  // The flat value of these is itself shown as a percentage, so they need no description to
  // translate points into an effect.
  for (const ParameterEnum type :
       {ParameterEnum::GoldQuantity, ParameterEnum::MoreExperience, ParameterEnum::GearQuantity})
    infos.push_back({.name = Translate(KeyOf(type)), .value = FormatPercent(Stats().Flat(type))});
  return infos;
}

}  // namespace

void HeroStatsWindow::Describe(engine::Description<HeroStatsWindow>& d) {
  FIELDS(infoScrollView, total, share, block);
}

void HeroStatsWindow::OnEnable() {
  Window::OnEnable();
  // Connects to the Stats() of this moment, so it has to be done at each showing and not just
  // once.
  changes = Stats().onValuesUpdated.Connect([this] { Invalidate(); });
  infoScrollView->ScrollTo(0);
}

void HeroStatsWindow::Refresh() {
  total->Show({.name = Translate("uilabel_moreinfoview_power"), .value = Format(Stats().GetPowerValue())});
  InfoRow::ShowAll(share, {PowerFrom("uilabel_moreinfoview_defence", PowerTypeEnum::Defence),
                           PowerFrom("uilabel_moreinfoview_attack", PowerTypeEnum::Attack),
                           PowerFrom("uilabel_moreinfoview_ability", PowerTypeEnum::Ability)});
  // Takes the rows by value so that they can be moved into the block. The key completes the term:
  // "attack" gives uilabel_moreinfoview_blocktitle_attack.
  const auto titled = [](const char* key, Infos infos) {
    return InfoGroup::Block{Translate(std::string("uilabel_moreinfoview_blocktitle_") + key), std::move(infos)};
  };
  const std::vector<InfoGroup::Block> blocks{titled("attributes", Attributes()), titled("attack", Attack()),
                                             titled("defense", Defense()), titled("abilities", Abilities()),
                                             titled("bonuses", Bonuses())};
  ShowEach(block, blocks, [](InfoGroup& view, const auto& each) { view.Show(each); });
}

}  // namespace ui
