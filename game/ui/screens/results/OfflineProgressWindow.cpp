/*
 * Reports offline earnings with numbers that count up, and can multiply them once after a video.
 * Show starts a count from zero, and Double starts another from the numbers already on screen;
 * both go through CountUp, which keeps the old and the new result side by side. Refresh rebuilds
 * the whole window, while OnUpdate renews just the gains until the count is over. The video button
 * is shown or hidden in OnUpdate, and its callback leads to Double.
 */
#include "game/ui/screens/results/OfflineProgressWindow.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/config/Locations.h"
#include "game/config/ShopRecords.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/BetterGear.h"
#include "game/model/loot/LootRules.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/shop/Advertisements.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/controls/InfoRow.h"
#include "game/ui/controls/ShowEach.h"

namespace ui {

using app::App;
using engine::Translate;
using model::OfflineResult;
using presentation::NumberFormatter::Format;

namespace {

constexpr float countDuration = 0.6f;  // seconds

shop::Advertisement& Video() {
  return app::Session<shop::Advertisements>().doubleOfflineReward;
}

// The pointer to a member lets one row read the same amount from both `before` and `result`, which
// the count needs.
struct Gain {
  const char *icon, *term;
  int OfflineResult::* amount;
  bool isExact = false;  // otherwise shortened, such as 12.3K
};
constexpr bool exact = true;
constexpr Gain gains[] = {
    {"star", "uilabel_offlinereportview_expgained", &OfflineResult::experience},
    {"gold", "uilabel_offlinereportview_goldcollected", &OfflineResult::gold},
    {"skull", "uilabel_offlinereportview_monsterskilled", &OfflineResult::kills, exact},
    {"armor", "uilabel_offlinereportview_gearfound", &OfflineResult::gear, exact},
};

// Adds up pieces and gold for each fate in the order of `icons`. Fates that aren't listed there
// get no row, and neither does a listed one without pieces.
std::vector<InfoRow::Info> OperationsOf(const OfflineResult& result) {
  using enum model::LootPiece::Fates;
  constexpr std::pair<model::LootPiece::Fates, const char*> icons[] = {
      {AutoSell, "gold"}, {AutoRecycle, "recycle"}, {OverflowSell, "bag"}};
  std::vector<InfoRow::Info> operations;
  for (const auto& [fate, icon] : icons) {
    int pieces = 0, gold = 0;
    for (const model::LootPiece& piece : result.loot) {
      if (piece.fate != fate) continue;
      ++pieces;
      gold += piece.soldFor;
    }
    if (pieces == 0) continue;
    std::string value = std::to_string(pieces);
    if (gold > 0) value += " " + Translate("uilabel_offlinereportview_spendforformat", Format(gold));
    const std::string term = "uilabel_offlinereportview_operationtype_" + engine::Lowered(engine::NameOf(fate));
    operations.push_back({.icon = icon, .name = Translate(term), .value = value});
  }
  return operations;
}

}  // namespace

void OfflineProgressWindow::Describe(engine::Description<OfflineProgressWindow>& d) {
  FIELDS(dungeon, gain, operations, operation, bestGear, item, twice);
  FUNCTIONS(Agree);
}

void OfflineProgressWindow::Show(OfflineResult earned) {
  isDoubled = false;
  // Has to be read before `earned` is moved away.
  paidMinutes = earned.absence.minutes;
  // CountUp takes the current result as its start. Without this reset, a second report would count
  // up from the numbers of the first.
  result = {};
  CountUp(std::move(earned));
}

void OfflineProgressWindow::CountUp(OfflineResult earned) {
  // The old result becomes the start and the new one the goal, in one step.
  before = std::exchange(result, std::move(earned));
  counted = 0;
  Invalidate();
}

void OfflineProgressWindow::Double() {
  // Multiplies a copy, so that `result` still holds the old numbers when CountUp takes them as its
  // start. If gold grows from 1000 to 2000, the count runs from 1000 instead of from zero.
  OfflineResult all = result;
  app::Session<model::OfflineMode>().MultiplyOfflineResult(all, static_cast<float>(Video().row.Reward),
                                                           app::Session<combat::HeroStats>().LootRecipient());
  App::SavedGame().ForceSave();  // so that the same offline time is never paid twice
  // From the next update on, this hides the button until Show brings a new report.
  isDoubled = true;
  CountUp(std::move(all));
}

void OfflineProgressWindow::Agree() {
  Close();
}

void OfflineProgressWindow::OnUpdate() {
  // During the cooldown, the button would only show a time, and the offer ends as soon as the report is closed.
  const bool isOnCooldown = Video().LeftTime() > engine::TimeSpan();
  twice->Owner().SetActive(!isDoubled && !isOnCooldown);
  // The check comes before the step, so the last step may pass the end: from 0.59 to 0.61 seconds,
  // for example. ShowGains limits the progress to 1, which leaves the final numbers on screen.
  if (counted >= countDuration) return;
  counted += engine::Time::RealDelta();
  ShowGains();
}

void OfflineProgressWindow::Refresh() {
  // Minutes become seconds here: 90 minutes are passed on as 5400 seconds.
  const std::string time = FormatTime(engine::FromSeconds(60 * paidMinutes), presentation::TimeFormat::HM);
  dungeon->SetText(fmt::format("{} · {}", Translate(Tables().dungeons.At(result.dungeon).localeID), time));
  ShowGains();
  ShowOperations();
  ShowBestGear();
  // The callback holds a plain `this`, so the window must still exist when the video ends.
  twice->Show(Video(), Translate("ads_double_offline_reward_ad"), {.onWatched = [this] { Double(); }});
}

void OfflineProgressWindow::ShowGains() {
  const float progress = std::min(1.0f, counted / countDuration);
  std::vector<InfoRow::Info> infos;
  for (const Gain& each : gains) {
    const int from = before.*each.amount, to = result.*each.amount;
    // Halfway, after 0.3 of 0.6 seconds, a count from 1000 to 2000 shows 1500. Fractions are cut
    // off, so the number doesn't run ahead of the progress.
    const int now = from + static_cast<int>(progress * static_cast<float>(to - from));
    // Tests the goal and not the current number. Otherwise the rows would be missing in the first
    // frame, when a count from zero still stands at 0.
    if (to > 0)
      infos.push_back(
          {.icon = each.icon, .name = Translate(each.term), .value = each.isExact ? std::to_string(now) : Format(now)});
  }
  InfoRow::ShowAll(gain, infos);
}

void OfflineProgressWindow::ShowOperations() {
  const std::vector<InfoRow::Info> done = OperationsOf(result);
  operations->SetActive(!done.empty());
  InfoRow::ShowAll(operation, done);
}

void OfflineProgressWindow::ShowBestGear() {
  constexpr size_t maxCells = 4;
  const model::BetterGear better(Hero().inventory, Hero().equipment);
  std::vector<const model::Item*> best;
  // The first four better items in loot order, not the four strongest. The cells get pointers to
  // items that `result` owns.
  for (const model::LootPiece& entry : result.loot)
    if (best.size() < maxCells && better.Has(entry.item.get())) best.push_back(entry.item.get());
  bestGear->SetActive(!best.empty());
  ShowEach(item, best, [](CellView& cell, const model::Item* gear) {
    cell.Show(gear);
    // No further comparison is needed, because the loop above let only better items through.
    cell.SetBetter(true);
  });
}

}  // namespace ui
