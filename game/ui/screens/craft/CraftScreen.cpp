/*
 * Offers one piece of gear per slot in the rarity of the selected tab, and crafts the chosen one.
 * The selection consists of the tab and `slot`; a change of either leads to `Refresh`, which makes
 * new previews for the cards and the details. `Craft` works out the cost from such a preview as
 * well, so it agrees with the price on display. The item itself is made only in the action handed
 * to PayFor.
 */
#include "game/ui/screens/craft/CraftScreen.h"

#include <fmt/format.h>

#include "engine/core/Text.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Workshop.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/PaidAction.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/controls/Tabs.h"
#include "game/ui/screens/craft/CraftCard.h"
#include "game/ui/screens/craft/CraftResultWindow.h"
#include "game/ui/screens/craft/ItemCraftIngredientView.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using config::GearTypeEnum;
using config::RarityEnum;
using engine::Translate;
using presentation::LKeys::KeyOf;

namespace {

// Slot, rarity and level decide the cost, so a preview is enough to price an item that doesn't
// exist yet.
model::ItemPrices::Resources CostOf(const model::Gear& gear) {
  return model::ItemPrices(Tables()).GetCraftingCost(gear.slot, gear.Rarity(), gear.Level());
}

// Says how to get them: common ones come from salvaged gear, and finer ones can also be made from plainer ones.
const char* RefusalWithoutMaterials(RarityEnum rarity) {
  return rarity == RarityEnum::Common ? "uilabel_craftview_salvagegear" : "uilabel_craftview_upgradematerials";
}

}  // namespace

void CraftScreen::Describe(engine::Description<CraftScreen>& d) {
  FIELDS(tabs, cards, chosen, cell, title, kind, bonus, description, ingredient, craft, price);
  FUNCTIONS(Craft);
}

void CraftScreen::OnCreate() {
  RefreshOn(tabs->onTabSelected);
  // The children of `cards` must be named after the members of GearTypeEnum, because both this
  // loop and `Refresh` find them by that name.
  for (auto [name, type] : engine::Members<GearTypeEnum>()) {
    // `type` is copied into the handler, which runs long after this loop has ended.
    Listen(cards->Child(name).Need<engine::Button>().onPressed, [this, type = type] {
      slot = type;
      Invalidate();
    });
  }
}

void CraftScreen::Open() {
  // Each visit starts with the common helmet. Both choices are reset before the base class opens
  // the screen, so that it doesn't open with those of the last visit.
  tabs->SelectTab(engine::NameOf(RarityEnum::Common));
  slot = GearTypeEnum::Helmet;
  Screen::Open();
}

std::shared_ptr<model::Gear> CraftScreen::Preview(GearTypeEnum type, RarityEnum rarity) {
  // Uses the hero's current level, so after a level-up the next refresh shows different gear and
  // may show another cost.
  return model::ItemFactory(Tables()).GetGear(type, rarity, Hero().Level(), {Hero().playerClass, Hero().sex});
}

void CraftScreen::Refresh() {
  const auto rarity = tabs->SelectedAs<RarityEnum>();
  for (auto [name, type] : engine::Members<GearTypeEnum>())
    cards->Child(name).Need<CraftCard>().Show(*Preview(type, rarity), type == slot);
  ShowChosen(*Preview(slot, rarity));
}

void CraftScreen::ShowChosen(const model::Gear& gear) {
  const RarityEnum rarity = gear.Rarity();
  ShowRarity(*chosen, rarity);
  cell->Show(&gear);
  title->SetText(NameOf(gear));
  kind->SetText(fmt::format("{} · {}", KindOf(gear), LevelText(gear.Level())));
  kind->SetTint(presentation::LookOf(rarity).text);
  bonus->SetText(fmt::format("{} <color=#F4E9D2><b>{}</b></color>", Translate(KeyOf(gear.implicit.type)),
                             presentation::NumberFormatter::Format(gear.implicit.value)));
  description->SetText(Translate("uilabel_craftview_itemcard_raritystats_" + engine::Lowered(engine::NameOf(rarity))));

  const auto cost = CostOf(gear);
  ShowEach(ingredient, cost.stacks, [](ItemCraftIngredientView& view, const auto& needed) {
    view.Show(*needed, Hero().resources.Peek(*needed));
  });
  // Only missing materials disable the button. Missing gold doesn't, because PayFor can wait for
  // it.
  craft->SetDisabledReason(Hero().resources.Contains(cost.stacks) ? "" : RefusalWithoutMaterials(rarity));
  price->Show(config::CurrencyEnum::Soft, cost.gold);
}

// If the payment has to wait for gold, the hero may reach a new level in the meantime. The offer remains the same.
void CraftScreen::Craft() {
  const auto rarity = tabs->SelectedAs<RarityEnum>();
  const auto cost = CostOf(*Preview(slot, rarity));
  // Inside the action, `slot` is a copy and not the field, so choosing another card or tab during
  // the payment doesn't change what is made. The level is fixed in the same way: pressed at level
  // 9 and paid at level 10, it is still passed on as 9.
  PayFor({.reason = "item_craft",
          .price = cost.gold,
          .hasMaterials = Hero().resources.Contains(cost.stacks),
          .action = [this, slot = slot, rarity, level = Hero().Level()] {
            const auto gear = model::Workshop(Hero()).CraftItem(slot, rarity, level);
            Gui().ShowPopup<CraftResultWindow>(model::ShownLoot{gear}, "uilabel_textnotification_craftsuccess");
          }});
}

}  // namespace ui
