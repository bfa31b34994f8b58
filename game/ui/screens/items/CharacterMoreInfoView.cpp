/*
 * Shows the figures of the hero of the current run in six blocks, from power to bonuses. Helpers
 * turn the player's model into lists of name, value and description; Refresh gathers these into
 * blocks and gives each to a row copied from one template. Nothing is cached between refreshes.
 * While the game runs, updates of the model call MarkOld instead of rebuilding the blocks
 * directly.
 */
#include "game/ui/screens/items/CharacterMoreInfoView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/PlayerModel.h"
#include "game/creatures/hero/Player.h"
#include "game/presentation/texts/LKeys.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/framework/ShowEach.h"

namespace ui {

using config::ParameterEnum;
using config::PowerTypeEnum;
using engine::Translate;
using presentation::LKeys::KeyOf;
using presentation::NumberFormatter::Format;

namespace {

using Infos = std::vector<InfoView::Info>;

// Needs a player with parameters, so the window may only be enabled or refreshed during a run.
combat::PlayerModel& Hero() {
  return *app::App::Game().Player()->PlayerParameters();
}

// Takes a fraction and rounds to whole percent: 0.256 becomes "26%".
std::string Percentage(float share) {
  return fmt::format("{:.0f}%", share * 100);
}

Infos Power() {
  // The overall power gets the larger fourth value and its three parts the smaller one. The other
  // blocks leave that value at its default.
  constexpr float large = 34, middle = 20;
  return {
      {Translate("uilabel_moreinfoview_power"), Format(Hero().GetPowerValue()), "", large},
      {Translate("uilabel_moreinfoview_defence"), Format(Hero().GetPowerValue(PowerTypeEnum::Defence)), "", middle},
      {Translate("uilabel_moreinfoview_attack"), Format(Hero().GetPowerValue(PowerTypeEnum::Attack)), "", middle},
      {Translate("uilabel_moreinfoview_ability"), Format(Hero().GetPowerValue(PowerTypeEnum::Ability)), "", middle}};
}

// Each with the parameters that it raises.
Infos Attributes() {
  Infos infos;
  for (auto [name, type] : engine::Members<config::AttributeEnum>()) {
    std::string raised;
    for (const ParameterEnum parameter : Hero().GetParameterLinkedToAttribute(type)) {
      // The dot goes only between entries: two give "A: 5 · B: 7", one stands alone, and an
      // attribute linked to nothing has an empty description.
      if (!raised.empty()) raised += " · ";
      raised += fmt::format("{}: {}", Translate(KeyOf(parameter)), Format(Hero().Flat(parameter)));
    }
    infos.push_back({Translate(KeyOf(type)), Format(Hero().AttributeValues[type]), raised});
  }
  return infos;
}

InfoView::Info Described(ParameterEnum type) {
  // The value shown is the flat figure, while the description gets its effect as a percentage: a
  // flat 120 with a result of 0.15 reads 120 and mentions 15%. Life regeneration has a method of
  // its own for that share.
  const float share =
      type == ParameterEnum::LifeRegeneration ? Hero().GetLifeRegenerationPercents() : Hero().Result(type);
  return {Translate(KeyOf(type)), Format(Hero().Flat(type)),
          Translate(KeyOf(type) + "_description", Percentage(share))};
}

Infos Attack() {
  // The range is 10% either way around the damage per second: 200 gives 180 and 220. Both factors
  // are set here and not read from the model.
  constexpr float weakest = 0.9f, strongest = 1.1f;
  return {{Translate("uilabel_moreinfoview_mindamage"), Format(Hero().GetDamagePerSecond() * weakest), ""},
          {Translate("uilabel_moreinfoview_maxdamage"), Format(Hero().GetDamagePerSecond() * strongest), ""},
          Described(ParameterEnum::CriticalStrikeChance),
          Described(ParameterEnum::Haste),
          Described(ParameterEnum::Accuracy),
          Described(ParameterEnum::PhysicalResistancePenetration)};
}

Infos Defense() {
  // Life shows its maximum and has no share to explain, so it does not go through Described.
  Infos infos{{Translate(KeyOf(ParameterEnum::Life)), Format(Hero().MaximumLife()), ""}};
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
  // For these the flat figure is itself a fraction, so 0.2 is shown as 20%, where Described would
  // print it as a plain number.
  for (const ParameterEnum type :
       {ParameterEnum::GoldQuantity, ParameterEnum::MoreExperience, ParameterEnum::GearQuantity})
    infos.push_back({Translate(KeyOf(type)), Percentage(Hero().Flat(type)), ""});
  return infos;
}

}  // namespace

void CharacterMoreInfoView::Describe(engine::Description<CharacterMoreInfoView>& d) {
  d.Field("infoScrollView", &CharacterMoreInfoView::infoScrollView);
  d.Field("block", &CharacterMoreInfoView::block);
}

void CharacterMoreInfoView::OnEnable() {
  Window::OnEnable();
  // Connects again at each enabling, since the model may belong to another hero than the last
  // time.
  changes = Hero().OnValuesUpdated.Connect([this] { MarkOld(); });
  // Each opening starts from the same scroll position, wherever the player left the list.
  infoScrollView->SetPosition({0, 1});
}

void CharacterMoreInfoView::Refresh() {
  // Adds the block's key to the common prefix, so "attack" looks up
  // "uilabel_moreinfoview_blocktitle_attack". The power block has no title and is built without
  // it.
  const auto titled = [](const char* key, Infos infos) {
    return InfoVerticalListView::Block{Translate(std::string("uilabel_moreinfoview_blocktitle_") + key),
                                       std::move(infos)};
  };
  const std::vector<InfoVerticalListView::Block> blocks{{"", Power()},
                                                        titled("attributes", Attributes()),
                                                        titled("attack", Attack()),
                                                        titled("defense", Defense()),
                                                        titled("abilities", Abilities()),
                                                        titled("bonuses", Bonuses())};
  ShowEach(block, blocks, [](InfoVerticalListView& view, const auto& each) { view.Show(each); });
}

}  // namespace ui
