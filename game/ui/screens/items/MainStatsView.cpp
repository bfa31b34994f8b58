/*
 * Shows the hero's power, life, damage per second and weapon icon, with a bar for each source of
 * power. The numbers come from the session's HeroStats, whose update signal invalidates the view
 * so that Refresh() reads them again.
 */
#include "game/ui/screens/items/MainStatsView.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/ui/Bar.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Icons.h"

namespace ui {

using config::PowerTypeEnum;
using presentation::NumberFormatter::Format;

void MainStatsView::Describe(engine::Description<MainStatsView>& d) {
  FIELDS(power, hpText, attackText, weapon, mainStats);
}

void MainStatsView::OnEnable() {
  View::OnEnable();
  changes = app::Session<combat::HeroStats>().onValuesUpdated.Connect([this] { Invalidate(); });
}

void MainStatsView::Refresh() {
  constexpr std::array powerTypes{PowerTypeEnum::Defence, PowerTypeEnum::Attack, PowerTypeEnum::Ability};
  const combat::HeroStats& hero = app::Session<combat::HeroStats>();
  power->SetText(Format(hero.GetPowerValue()));
  hpText->SetText(Format(hero.MaximumLife()));
  attackText->SetText(Format(hero.GetDamagePerSecond()));
  weapon->SetIcon(IconOf(config::GearTypeEnum::Weapon, hero.playerClass));

  // Bars are relative to the largest source: 300, 150 and 75 give 1, 0.5 and 0.25. Starting at 1
  // avoids a division by zero when all are 0.
  float largest = 1;
  for (const PowerTypeEnum type : powerTypes) largest = std::max(largest, hero.GetPowerValue(type));
  for (const PowerTypeEnum type : powerTypes) {
    // Rows are found by the name of the enum value, so the children of mainStats must be named to
    // match, each with a Bar and a Value.
    const engine::Object& row = mainStats->Child(engine::NameOf(type));
    row.Child("Bar").Need<engine::Bar>().SetAmount(hero.GetPowerValue(type) / largest);
    row.Child("Value").Need<engine::Label>().SetText(Format(hero.GetPowerValue(type)));
  }
}

}  // namespace ui
