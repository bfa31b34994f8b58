/*
 * Lets the player pick a starting rarity of a material and pay to turn its units into the next
 * rarity. Show has to come first, since the other methods read `from`. Refresh then counts the
 * hero's units again and redraws cells, names and prices; a change in the hero's context or a call
 * of Choose asks for that. UpgradeOne and UpgradeAll both end in Upgrade, which gives PayFor the
 * price, a check of the materials and the exchange itself.
 */
#include "game/ui/screens/items/ResourceUpgradeView.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/foundation/Numbers.h"
#include "game/model/Context.h"
#include "game/model/items/Workshop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/PaidAction.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/craft/CraftResultView.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using config::Rarity;
using config::RarityEnum;

namespace {

const engine::Colour enough = engine::Colour::FromHex("#FFD25A"), tooFew = engine::Colour::FromHex("#FF8468");

RarityEnum Next(RarityEnum rarity) {
  return Rarity::Increase(rarity);
}

// The cost of one unit of the next rarity: `Result` units of this rarity, and gold.
const config::ResourceTierUpgradeMap& RateFrom(RarityEnum rarity) {
  // The table is looked up by the rarity to be made, not by the one that is used up.
  return model::CraftStuff(Stuff()).GetResourceUpgrade(Next(rarity));
}

}  // namespace

void ResourceUpgradeView::Describe(engine::Description<ResourceUpgradeView>& d) {
  FIELDS(rarities, fromCell, toCell, fromName, toName, needResourceText, priceOfOne, priceOfAll);
  OPERATIONS(UpgradeOne, UpgradeAll);
}

void ResourceUpgradeView::OnCreate() {
  RefreshOn(Hero().Context().OnChanged);
  for (const RarityEnum rarity : Rarity::GetRarities()) {
    auto& button = rarities->Find(engine::NameOf(rarity))->Need<engine::Button>();
    // The finest rarity has no next one, and Refresh needs one for the right-hand cell and the
    // prices.
    button.SetDisabledReason(Rarity::CanIncrease(rarity) ? "" : "refusal_finest");
    // `rarity` is captured by value, since the loop variable is gone by the time of a click.
    Listen(button.OnClick, [this, rarity] { Choose(rarity); });
  }
}

void ResourceUpgradeView::Show(const model::Resource& kind) {
  from = std::static_pointer_cast<model::Resource>(kind.GetEmptyStack());
  taps.Begin();
}

void ResourceUpgradeView::Choose(RarityEnum rarity) {
  from = StackOf(rarity);
  Invalidate();
}

// Works on a fresh empty stack, so `from` stays as it is. The rarity has to be set before Peek,
// which looks up the amount for exactly this stack.
ResourceUpgradeView::Stack ResourceUpgradeView::StackOf(RarityEnum rarity) const {
  auto stack = std::static_pointer_cast<model::Resource>(from->GetEmptyStack());
  stack->SetRarity(rarity);
  stack->SetQuantity(Hero().Resources.Peek(*stack));
  return stack;
}

int ResourceUpgradeView::CountCanUpgrade() const {
  // Whole division drops the remainder: 10 units at a Result of 4 give 2, and 2 units are left
  // over.
  return Hero().Resources.Peek(*from) / RateFrom(from->Rarity()).Result;
}

void ResourceUpgradeView::Refresh() {
  // Show leaves an empty stack here, and the hero's amount may have changed since the last
  // refresh.
  from = StackOf(from->Rarity());
  const Stack to = StackOf(Next(from->Rarity()));
  ShowRarity(fromCell->Owner().Parent()->Need<engine::Panel>(), from->Rarity());
  for (const RarityEnum rarity : Rarity::GetRarities()) {
    auto& cell = rarities->Find(engine::NameOf(rarity))->Need<CellView>();
    cell.Show(StackOf(rarity).get());
    cell.SetChosen(rarity == from->Rarity());
  }
  fromCell->Show(from.get());
  toCell->Show(to.get());
  fromName->SetText(NameOf(*from));
  toName->SetText(NameOf(*to));
  ShowPrices();
}

void ResourceUpgradeView::ShowPrices() {
  const config::ResourceTierUpgradeMap& rate = RateFrom(from->Rarity());
  const int count = CountCanUpgrade();
  needResourceText->SetText(fmt::format("×{}", rate.Result));
  needResourceText->SetTint(count > 0 ? enough : tooFew);
  const auto show = [&](PriceLabel& label, int pieces) {
    label.Owner().SetActive(pieces > 0);
    label.Show(config::CurrencyEnum::Soft, foundation::Product(rate.Price, pieces));
  };
  // At most one piece: a count of 5 shows the price of one, and a count of 0 hides the label.
  show(*priceOfOne, std::min(count, 1));
  show(*priceOfAll, count);
}

void ResourceUpgradeView::UpgradeOne() {
  Upgrade(1);
}
void ResourceUpgradeView::UpgradeAll() {
  Upgrade(std::max(CountCanUpgrade(), 1));  // shows a message if there isn't enough for one
}

// The second tap of a double tap that opened this window must not pay.
void ResourceUpgradeView::Upgrade(int count) {
  if (taps.IsSecond()) return;
  const RarityEnum rarity = Next(from->Rarity());
  // The action keeps its own pointer to the stack, because Refresh and Choose put a new one into
  // `from`. The target rarity and the count are copied for the same reason: they stay what the
  // player agreed to.
  PayFor({.reason = "resource_upgrade",
          .price = foundation::Product(RateFrom(from->Rarity()).Price, count),
          .hasMaterials = CountCanUpgrade() >= count,
          .action =
              [this, kind = from, rarity, count] {
                const auto raised = model::Workshop(Hero()).UpgradeResource(*kind, rarity, count);
                Gui().ShowPopup<CraftResultView>(model::LootView{raised}, TextNotificationType::ResourceUpgradeSuccess);
              },
          .sound = "Resource_OnUpgrade"});
}

}  // namespace ui
