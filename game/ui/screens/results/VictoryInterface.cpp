/*
 * Shows the spoils of a victory or of a skipped fight: gains that count up, loot cells that pop in
 * one after another, and the ways on and back. Both Show methods store their data and reset the
 * clock `shownFor`. Refresh then fills all parts, while OnUpdate moves the clock and with it the
 * numbers and the sizes of the cells.
 */
#include "game/ui/screens/results/VictoryInterface.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/model/items/BetterGear.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/things/CellView.h"
#include "game/ui/things/Hero.h"

namespace ui {

using app::App;
using engine::Translate;
using Kinds = model::LootInfo::Kinds;

namespace {

constexpr float gainsCounted = 0.6f, firstItem = 0.35f, betweenItems = 0.09f, arriving = 0.18f;  // seconds

// An item pops in slightly too large, then settles at its normal size.
float SizeAfter(float seconds) {
  // Grows from 0.6 to 1.08 in the first 70% of the time, about 0.13 of 0.18 seconds, and shrinks
  // to 1 in the rest. After 0.09 seconds, the size is about 0.94.
  constexpr float start = 0.6f, most = 1.08f, turn = 0.7f;
  const float share = std::min(seconds / arriving, 1.0f);
  // Before its turn, an item has a negative time and stays invisible at size 0.
  if (share <= 0) return 0;
  return share < turn ? engine::Lerp(start, most, share / turn) : engine::Lerp(most, 1, (share - turn) / (1 - turn));
}

int GoldIn(const model::Loot& loot) {
  int gold = 0;
  for (const model::LootInfo& entry : loot) gold += entry.Kind == Kinds::Soft ? entry.Amount : 0;
  return gold;
}

// The contents of the cells. Gold is shown separately.
model::LootView ThingsIn(model::Loot loot) {
  // Works on its own copy, so the gold stays in the spoils, where ShowGains still adds it up.
  std::erase_if(loot, [](const model::LootInfo& entry) { return entry.Kind == Kinds::Soft; });
  return ViewOf(loot);
}

}  // namespace

void VictoryInterface::Describe(engine::Description<VictoryInterface>& d) {
  FIELDS(line, level, experience, progress, gold, count, item, back, backIcon, backText, next, nextText);
}

void VictoryInterface::Show(model::Spoils won, const Victory& victory) {
  Show(std::move(won), Told(victory.line));
  // Must follow the other Show, which resets the ways to a lone "ok".
  ways = victory;
}

void VictoryInterface::Show(model::Spoils won, std::string_view howSkipped) {
  spoils = std::move(won);
  whatHappened = howSkipped;
  ways = {.next = "ok"};
  shownFor = 0;
}

void VictoryInterface::Refresh() {
  line->SetText(whatHappened);
  level->SetText(std::to_string(Hero().Level()));
  progress->SetAmount(LevelProgress());
  ShowGains();
  RefreshLoot();
  RefreshButtons();
}

void VictoryInterface::RefreshLoot() {
  const model::LootView things = ThingsIn(spoils.Treasure);
  const model::BetterGear better(Hero().Inventory, Hero().Equipment);
  count->SetText(Translate("uilabel_victoryview_items", things.size()));
  ShowEach(item, things, [&](CellView& cell, const auto& thing) { cell.Show(thing.get(), better.Has(thing.get())); });
}

void VictoryInterface::RefreshButtons() {
  // Reads the first character of each term, which is zero if the term is empty. An empty term
  // means no button; a null pointer isn't allowed.
  const bool leadsOn = *ways.next, leadsBack = *ways.back;
  next->Owner().SetActive(leadsOn);
  // A next button can be visible and still refuse, with a reason, if there is nothing further to
  // go to.
  next->Owner().Need<engine::Button>().Refuse(ways.hasNext() ? "" : "refusal_towertop");
  nextText->SetText(Translate(ways.next));
  back->Owner().SetActive(leadsBack);
  // Without a next button, the one that leads back takes the free width of the row.
  back->SetFlexible({leadsOn ? 0.0f : 1.0f, 0});
  back->Owner().Need<engine::Button>().Refuse(
      App::Service<app::Gates>().IsOpen(app::Gate::IsMainMenuAvailable) ? "" : "refusal_later");
  backIcon->SetIcon(ways.backIcon);
  backText->SetText(Translate(ways.back));

  // True if there is no next button or if it refuses.
  ShowWayBack(back->Owner(), !leadsOn || !ways.hasNext());
}

void VictoryInterface::ShowGains() {
  // The share is computed once for both numbers, so they finish together. After 0.3 of 0.6
  // seconds, 250 shows as 125.
  const auto counted = [share = std::min(1.0f, shownFor / gainsCounted)](int all) {
    return presentation::NumberFormatter::Format(std::trunc(share * static_cast<float>(all)));
  };
  experience->Owner().SetActive(spoils.Experience > 0);
  experience->SetText(Translate("uilabel_victoryview_experience", counted(spoils.Experience)));
  // Depends on the full amount, so the gold is there from the start of the count, even while it
  // reads 0.
  gold->Owner().Parent()->SetActive(GoldIn(spoils.Treasure) > 0);
  gold->SetText("+" + counted(GoldIn(spoils.Treasure)));
}

void VictoryInterface::OnUpdate() {
  const auto& cells = item->Owner().Parent()->Children();
  // With 5 cells, the limit is 0.35 + 5 * 0.09 + 0.18 = 0.98 seconds, while the last cell is due
  // at 0.71 and settles at 0.89. As the clock is checked before it moves, the final update lies
  // past the limit and leaves each cell at size 1.
  if (shownFor > firstItem + betweenItems * static_cast<float>(cells.size()) + arriving) return;
  shownFor += engine::Time::RealDelta();
  ShowGains();
  float due = firstItem;
  for (const auto& cell : cells) {
    // The third cell is due at 0.53 seconds; until then the difference is negative and hides it.
    cell->SetScale(SizeAfter(shownFor - due));
    due += betweenItems;
  }
}

}  // namespace ui
