/*
 * Previews, charges for and carries out one gem step, either an upgrade or a merge. `step` drives
 * everything: `CostOf` turns it into gold and gem stacks, which `Refresh` displays and `Pay`
 * checks. Once `PayFor` runs the action, `MakeAndShow` lets the workshop do the work and reports
 * the outcome. After a successful upgrade, `ContinueWith` sets the next step or moves on to
 * `GemInfoWindow`.
 */
#include "game/ui/screens/craft/GemUpgradeWindow.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Workshop.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/CostView.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/PaidAction.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/screens/craft/CraftResultWindow.h"
#include "game/ui/screens/craft/GemInfoWindow.h"
#include "game/ui/screens/craft/GemView.h"
#include "game/ui/screens/items/InventoryScreen.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using engine::Translate;
using model::Gem;

void GemUpgradeWindow::Describe(engine::Description<GemUpgradeWindow>& d) {
  FIELDS(title, chance, progress, risk, plus, first, second, result, cost, upgradeText, makeAll, makeAllText);
  FUNCTIONS(Upgrade, MakeAll);
}

// Replacing the step makes all texts and costs stale, hence the `Invalidate`. This also serves
// `ContinueWith`, which calls it while the window is already in use.
void GemUpgradeWindow::Show(const Step& newStep) {
  step = newStep;
  Invalidate();
}

// A merge is priced by type alone, an upgrade by the level it leads to: a gem of level 3 is
// charged the needs of level 4.
GemUpgradeWindow::Cost GemUpgradeWindow::CostOf(const Step& step) {
  const model::ItemPrices itemPrices(Tables());
  if (step.isMerging) return itemPrices.GetGemCombiningCost(step.type);
  return itemPrices.GetGemUpgradeNeeds(step.type, step.NextLevel());
}

void GemUpgradeWindow::Refresh() {
  const bool isMerging = step.isMerging;
  const Cost needed = CostOf(step);
  ShowGems(needed);
  ShowCost(needed);
  upgradeText->SetText(
      Translate(isMerging ? "uilabel_gemupgradeview_button_merge" : "uilabel_gemupgradeview_button_upgrade"));
  makeAll->SetActive(isMerging || Gem::IsDouble(step.type));  // upgrading a single gem can fail, so only one at a time
  // The count is based on the cost of a single step. If the hero can afford 3, the label ends in
  // "×3"; for 1 or 0 it stays without a number.
  const int times = model::Workshop(Hero()).MaxAffordable(needed);
  const std::string makeAllLabel =
      Translate(isMerging ? "uilabel_gemupgradeview_button_mergeall" : "uilabel_gemupgradeview_button_upgradeall");
  makeAllText->SetText(times > 1 ? fmt::format("{} ×{}", makeAllLabel, times) : makeAllLabel);
}

// Needs at least one stack in `needed`, because `front` and `back` are undefined on an empty
// vector. The stacks must hold gems, otherwise the reference casts throw `std::bad_cast`.
void GemUpgradeWindow::ShowGems(const Cost& needed) {
  const bool isMerging = step.isMerging;
  const model::ItemFactory items(Tables());
  // A merge yields a gem of level 1 of the combined type, whatever level the step holds. An
  // upgrade keeps the type and goes up one level.
  const auto made = isMerging ? items.GetGem(model::ItemPrices::CombinationResult(step.type), 1)
                              : items.GetGem(step.type, step.NextLevel());
  title->SetText(Translate(
      isMerging ? "uilabel_gemupgradeview_title_mergegem" : "uilabel_gemupgradeview_title_upgradegem", NameOf(*made)));
  first->Show(dynamic_cast<const Gem&>(*needed.stacks.front()));
  plus->SetActive(isMerging);
  second->Owner().SetActive(isMerging);
  if (isMerging) second->Show(dynamic_cast<const Gem&>(*needed.stacks.back()));
  result->Show(*made);

  // Merging counts as certain, so its chance is 1: the progress bar and the risk note are both
  // hidden. An upgrade always shows the bar, but the risk note only if its chance is below 1.
  const float successChance = isMerging ? 1 : model::Workshop(Hero()).UpgradeGemChance(step.type, step.NextLevel());
  chance->SetText(presentation::NumberFormatter::FormatPercent(successChance));
  progress->Owner().SetActive(!isMerging);
  progress->SetAmount(successChance);
  risk->SetActive(successChance < 1);
}

// Gold comes first, followed by one entry per gem stack, so that a single template can show both
// kinds of cost.
void GemUpgradeWindow::ShowCost(const Cost& needed) {
  struct Part {
    std::string icon, name;
    int needed, owned;
  };
  std::vector<Part> parts{
      {std::string(IconOf(config::CurrencyEnum::Soft)), Translate("soft"), needed.gold, Hero().Gold()}};
  for (const auto& stack : needed.stacks) {
    const auto& gem = dynamic_cast<const Gem&>(*stack);
    // The stack's own quantity is the amount needed, while `Peek` supplies what the hero owns.
    parts.push_back(
        {IconOf(gem), fmt::format("{} {}", NameOf(gem), gem.Level()), gem.Quantity(), Hero().resources.Peek(gem)});
  }
  ShowEach(cost, parts,
           [](CostView& view, const Part& part) { view.Show(part.icon, part.name, part.needed, part.owned); });
}

void GemUpgradeWindow::Pay(bool makesAll) {
  const Cost needed = CostOf(step);  // of one gem, even if `makesAll`: then `Make` makes as many as possible
  // The action keeps its own copy of the step, so it makes what was paid for even if `step`
  // changes before it runs.
  PayFor({.reason = step.isMerging ? "combine_gems" : "gem_upgrade",
          .price = needed.gold,
          .hasMaterials = Hero().resources.Contains(needed.stacks),
          .missing = "uilabel_global_notenough_gems",
          .action = [this, paid = step, makesAll] { MakeAndShow(paid, makesAll); }});
}

// Merging hands the workshop the current gem, built from its type and level. Upgrading names the
// type and the level to reach instead, so `NextLevel` must not be added again further down.
std::shared_ptr<const Gem> GemUpgradeWindow::Make(const Step& paid, bool makesAll) {
  model::Workshop workshop(Hero());
  if (paid.isMerging) {
    const auto gem = model::ItemFactory(Tables()).GetGem(paid.type, paid.level);
    return makesAll ? workshop.CombineAllGems(*gem) : workshop.CombineGem(*gem);
  }
  return makesAll ? workshop.UpgradeAllGems(paid.type, paid.NextLevel())
                  : workshop.UpgradeGem(paid.type, paid.NextLevel());
}

// The outcome decides everything after `Make`. On failure `step` stays as it was, so the window
// still offers the same upgrade.
void GemUpgradeWindow::MakeAndShow(const Step& paid, bool makesAll) {
  auto& sound = app::App::Service<presentation::SoundHandler>();
  const auto made = Make(paid, makesAll);
  if (!made) {
    engine::Interface::MarkAsNew(Owner());  // the button would risk another gem now
    sound.RaiseEvent("Gem_OnUpgrade_Fail");
    Gui().Notify("uilabel_textnotification_gemupgradefailure", "info");
    return Motion::PlayAll(Owner(), "Failure");
  }
  Gui().HideToast();  // may still report the last failure
  sound.RaiseEvent(paid.isMerging ? "Gem_OnCreateDouble" : "Gem_OnUpgrade_Success");
  // This comes before the result popup, so the window has already moved to its next step or given
  // way to `GemInfoWindow` when the result opens. A merge leaves the step alone.
  if (!paid.isMerging) ContinueWith(*made);
  Gui().ShowPopup<CraftResultWindow>(model::ShownLoot{made}, paid.isMerging
                                                                 ? "uilabel_textnotification_gemmergesuccess"
                                                                 : "uilabel_textnotification_gemupgradesuccess");
}

// The player can go on upgrading the same gem. Once it has reached its maximum level, it is only shown.
void GemUpgradeWindow::ContinueWith(const Gem& upgraded) {
  Gui().GetWindow<InventoryScreen>().Highlight(upgraded);
  // With a maximum of 10, a gem that has just reached 10 goes to `GemInfoWindow`, since there is
  // no level 11 to price. One that has reached 9 stays here.
  const bool hasMaxLevel = upgraded.Level() >= model::ItemPrices(Tables()).GemMaxLevel(upgraded.gemType);
  if (hasMaxLevel) {
    Close();
    Gui().ShowPopup<GemInfoWindow>(upgraded.gemType, upgraded.Level());
  } else {
    // Takes the level the gem has now, as `NextLevel` adds the one. `isMerging` keeps its default
    // of false.
    Show({.type = upgraded.gemType, .level = upgraded.Level()});
  }
}

}  // namespace ui
