#include "game/ui/screens/results/VictoryWindow.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/account/Rewards.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/model/items/BetterGear.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/Hero.h"
#include "game/ui/controls/ShowEach.h"

namespace ui {

using app::App;
using engine::Translate;
using Kinds = model::LootPiece::Kinds;

namespace {

constexpr float gainsDuration = 0.6f, firstItemDelay = 0.35f, itemInterval = 0.09f, itemDuration = 0.18f;  // seconds

// An item pops in slightly too large, then settles at its normal size.
float ScaleAfter(float seconds) {
  constexpr float start = 0.6f, overshoot = 1.08f, turningPoint = 0.7f;
  const float progress = std::min(seconds / itemDuration, 1.0f);
  if (progress <= 0) return 0;
  if (progress < turningPoint) return engine::Lerp(start, overshoot, progress / turningPoint);
  return engine::Lerp(overshoot, 1, (progress - turningPoint) / (1 - turningPoint));
}

int GoldIn(const model::Loot& loot) {
  int gold = 0;
  for (const model::LootPiece& entry : loot) {
    if (entry.kind == Kinds::Gold) gold += entry.amount;
  }
  return gold;
}

// The contents of the cells. Gold is shown separately.
model::ShownLoot ItemsIn(model::Loot loot) {
  std::erase_if(loot, [](const model::LootPiece& entry) { return entry.kind == Kinds::Gold; });
  return ViewOf(loot);
}

// Everything that the hero has won since the last victory. In the arena, the game server grants the loot. If it hasn't
// sent it yet, another screen shows it later.
model::VictoryReward TakeReward(const Victory& victory) {
  model::VictoryReward won = std::exchange(app::Session<model::RunLoot>().victoryReward, {});
  if (victory.given) {
    auto received = app::Session<account::Rewards>().TakeUnseen(*victory.given);
    if (received) won.loot = std::move(received->loot);
  }
  return won;
}

}  // namespace

void VictoryWindow::Describe(engine::Description<VictoryWindow>& d) {
  d.Inherit<ResultWindow>();
  FIELDS(line, level, experience, progress, gold, count, items, item, backIcon);
}

void VictoryWindow::Show(const Victory& newVictory) {
  reward = TakeReward(newVictory);
  victory = newVictory;
  shownFor = 0;
  items->ScrollTo(0);
}

void VictoryWindow::Show(model::VictoryReward won, std::string_view finalLine) {
  reward = std::move(won);
  victory = {.back = "ok"};
  lineOfSkippedFight = finalLine;
  shownFor = 0;
  items->ScrollTo(0);
}

void VictoryWindow::Refresh() {
  const bool wasSkipped = *victory.line == '\0';
  line->SetText(wasSkipped ? lineOfSkippedFight : FormatText(victory.line));
  level->SetText(std::to_string(Hero().Level()));
  progress->SetAmount(LevelProgress());
  ShowGains();
  RefreshItems();
  backIcon->SetIcon(victory.backIcon);
  backIcon->Owner().SetActive(*victory.backIcon != '\0');  // otherwise, its space would push the text aside
  ShowButtons(victory.back, victory.next, victory.hasNext() ? "" : "refusal_towertop");
}

void VictoryWindow::RefreshItems() {
  const model::ShownLoot won = ItemsIn(reward.loot);
  const model::BetterGear better(Hero().inventory, Hero().equipment);
  count->SetText(Translate("uilabel_victoryview_items", won.size()));
  ShowEach(item, won, [&](CellView& cell, const auto& each) { cell.Show(each.get(), better.Has(each.get())); });
}

// Shows the experience and the gold, as far as they have counted up.
void VictoryWindow::ShowGains() {
  const float share = std::min(1.0f, shownFor / gainsDuration);
  const auto counted = [share](int all) {
    return presentation::NumberFormatter::Format(std::trunc(share * static_cast<float>(all)));
  };
  experience->Owner().SetActive(reward.experience > 0 && CanLevelUp());
  experience->SetText(Translate("uilabel_victoryview_experience", counted(reward.experience)));
  gold->Owner().Parent()->SetActive(GoldIn(reward.loot) > 0);
  gold->SetText("+" + counted(GoldIn(reward.loot)));
}

// Lets the gains count up, and the items appear one after the other.
void VictoryWindow::OnUpdate() {
  const auto& cells = item->Owner().Parent()->Children();
  const float itemsEnd = firstItemDelay + itemInterval * static_cast<float>(cells.size()) + itemDuration;
  const bool hasEnded = shownFor > std::max(gainsDuration, itemsEnd);
  if (hasEnded) return;

  shownFor += engine::Time::RealDelta();
  ShowGains();
  float appearsAt = firstItemDelay;
  for (const auto& cell : cells) {
    cell->SetScale(ScaleAfter(shownFor - appearsAt));
    appearsAt += itemInterval;
  }
}

}  // namespace ui
