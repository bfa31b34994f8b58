/*
 * Shows what it takes to raise a material to the next rarity, and carries out the exchange once or
 * as often as the hero's units allow. The state is just `material` and `fromRarity`, both set by
 * Show, which has to run before anything else; Choose changes only the rarity. Amounts are never
 * stored: OwnedStack asks the hero's resources each time, so the display, the limit and the check
 * before paying all start from current numbers. PayFor receives the exchange as an action.
 */
#include "game/ui/screens/items/ResourceUpgradeWindow.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/config/ItemRecords.h"
#include "game/foundation/Numbers.h"
#include "game/model/items/Workshop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/PaidAction.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/craft/CraftResultWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using config::Rarity;
using config::RarityEnum;

namespace {

const engine::Colour enough = engine::Colour::FromHex("#FFD25A"), tooFew = engine::Colour::FromHex("#FF8468");

// Expects a rarity that can still be increased; OnCreate disables the button of the finest one.
RarityEnum Next(RarityEnum rarity) {
  return Rarity::Increase(rarity);
}

// What one unit of the next rarity costs.
struct Rate {
  int units;  // of this rarity
  int gold;
};
Rate RateFrom(RarityEnum rarity) {
  // The row belongs to the rarity that comes out, so the lookup goes one step up from the rarity
  // that is spent.
  const config::ResourceTierUpgradeRow& row = model::ItemPrices(Tables()).GetResourceUpgrade(Next(rarity));
  return {.units = row.Result, .gold = row.Price};
}

}  // namespace

void ResourceUpgradeWindow::Describe(engine::Description<ResourceUpgradeWindow>& d) {
  FIELDS(rarities, fromCell, toCell, fromName, toName, needResourceText, priceOfOne, priceOfAll);
  FUNCTIONS(UpgradeOne, UpgradeAll);
}

void ResourceUpgradeWindow::OnCreate() {
  for (const RarityEnum rarity : Rarity::GetRarities()) {
    auto& button = rarities->Child(engine::NameOf(rarity)).Need<engine::Button>();
    button.SetDisabledReason(Rarity::CanIncrease(rarity) ? "" : "refusal_finest");
    Listen(button.onPressed, [this, rarity] { Choose(rarity); });
  }
}

void ResourceUpgradeWindow::Show(const model::Resource& kind) {
  // The amount is left out on purpose: OwnedStack makes its stacks from this one and fills in
  // rarity and quantity itself.
  material = std::static_pointer_cast<model::Resource>(kind.GetEmptyStack());
  fromRarity = kind.Rarity();
}

void ResourceUpgradeWindow::Choose(RarityEnum rarity) {
  fromRarity = rarity;
  Invalidate();
}

ResourceUpgradeWindow::Stack ResourceUpgradeWindow::OwnedStack(RarityEnum rarity) const {
  auto stack = std::static_pointer_cast<model::Resource>(material->GetEmptyStack());
  stack->SetRarity(rarity);
  // Peek gets the stack with its new rarity, so this has to come after SetRarity.
  stack->SetQuantity(Hero().resources.Peek(*stack));
  return stack;
}

int ResourceUpgradeWindow::MaxUpgrades() const {
  // Rounds down: 11 units at 3 for each upgrade allow 3 upgrades, and 2 units remain.
  return OwnedStack(fromRarity)->Quantity() / RateFrom(fromRarity).units;
}

void ResourceUpgradeWindow::Refresh() {
  const Stack from = OwnedStack(fromRarity), to = OwnedStack(Next(fromRarity));
  ShowRarity(fromCell->Owner().Parent()->Need<engine::Panel>(), fromRarity);
  for (const RarityEnum rarity : Rarity::GetRarities()) {
    auto& cell = rarities->Child(engine::NameOf(rarity)).Need<CellView>();
    // Every rarity shows its own amount, not only the chosen one, so the player can see where an
    // upgrade is possible.
    cell.Show(OwnedStack(rarity).get());
    cell.SetChosen(rarity == fromRarity);
  }
  fromCell->Show(from.get());
  toCell->Show(to.get());
  fromName->SetText(NameOf(*from));
  toName->SetText(NameOf(*to));
  ShowPrices();
}

void ResourceUpgradeWindow::ShowPrices() {
  const Rate rate = RateFrom(fromRarity);
  const int maxUpgrades = MaxUpgrades();
  const bool hasEnough = maxUpgrades > 0;
  needResourceText->SetText(fmt::format("×{}", rate.units));
  needResourceText->SetTint(hasEnough ? enough : tooFew);

  priceOfOne->Owner().SetActive(hasEnough);
  priceOfOne->Show(config::CurrencyEnum::Soft, rate.gold);
  priceOfAll->Owner().SetActive(hasEnough);
  // With 3 upgrades at 50 gold each, this shows 150. With none, the product is 0, but the label is
  // already hidden.
  priceOfAll->Show(config::CurrencyEnum::Soft, foundation::Product(rate.gold, maxUpgrades));
}

void ResourceUpgradeWindow::UpgradeOne() {
  Upgrade(1);
}
void ResourceUpgradeWindow::UpgradeAll() {
  const bool hasEnough = MaxUpgrades() > 0;
  Upgrade(hasEnough ? MaxUpgrades() : 1);  // without enough, even one upgrade fails, and the player learns why
}

void ResourceUpgradeWindow::Upgrade(int times) {
  // MaxUpgrades is counted again here, so `hasMaterials` is false for the single upgrade that
  // UpgradeAll asks for when there are too few units. The action holds copies of the material, the
  // target rarity and the number, and doesn't depend on a later Choose.
  PayFor({.reason = "resource_upgrade",
          .price = foundation::Product(RateFrom(fromRarity).gold, times),
          .hasMaterials = MaxUpgrades() >= times,
          .action =
              [this, kind = material, to = Next(fromRarity), times] {
                const auto raised = model::Workshop(Hero()).UpgradeResource(*kind, to, times);
                Gui().ShowPopup<CraftResultWindow>(model::ShownLoot{raised},
                                                   "uilabel_textnotification_resourceupgradesuccess");
              },
          .sound = "Resource_OnUpgrade"});
}

}  // namespace ui
