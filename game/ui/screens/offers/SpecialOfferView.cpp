/*
 * Presents one special product with its price, its contents and any running offer, and sells it.
 * Show only stores the product; Refresh looks up the offer, then either closes the window or fills
 * it through ShowPrice and ShowSet or ShowCompanion. Shop and offer events trigger Refresh again,
 * while changes to the hero only check whether the product is still available. The stored offer is
 * also the memory by which Refresh recognises that one has ended.
 */
#include "game/ui/screens/offers/SpecialOfferView.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/config/HeroRecords.h"
#include "game/config/ShopRecords.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/LKeys.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/controls/InfoView.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/offers/ProductFigure.h"
#include "game/ui/screens/shop/TheShop.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using engine::Translate;

namespace {

// Edge of both panels when no offer runs.
const engine::Colour usualEdge = engine::Colour::FromHex("#B88F4A");

}  // namespace

void SpecialOfferView::Describe(engine::Description<SpecialOfferView>& d) {
  FIELDS(figure, stage, sheet, caption, title, kind, description, timer, slots, power, powerValue, bonuses, bonus, sale,
         discount, oldPrice, priceBefore, price);
  OPERATIONS(Buy);
}

void SpecialOfferView::OnCreate() {
  // After a purchase, Refresh finds the product bought and closes the window.
  RefreshOn(TheShop().Special.OnProductBought);
  RefreshOn(Offers().OnOffersModified);

  // The hero wears the set or meets the companion somewhere else, so tell players that they have got it.
  Listen(TheShop().Special.OnProductBought, [this](const std::string& id) {
    // The event reports purchases of other products too, and product is null until the first Show.
    if (!product || product->ID != id) return;
    const std::string name = TextOf(*product, "name");
    Gui().Notify(Translate("uilabel_shopview_special_bought", name));
  });

  // Heroes outgrow some products. And once they have a companion, only better ones are sold.
  const auto closeIfNoLongerSold = [this] {
    // IsOpen is tested first, because these events can arrive before a product has ever been
    // shown.
    if (IsOpen() && !TheShop().Special.IsProductAvailable(*product)) Close();
  };
  Listen(Hero().OnLevelChanged, closeIfNoLongerSold);
  Listen(Hero().OnCompanionIDChanged, closeIfNoLongerSold);
}

void SpecialOfferView::OnUpdate() {
  if (offer) timer->RefreshTimer(Offers().LeftTime(*offer));
}

void SpecialOfferView::Show(const config::SpecialProductsMap& newProduct) {
  product = &newProduct;
  // An offer left over from the previous product would make Refresh believe that it had just
  // ended, and close the window at once.
  offer = nullptr;
}

void SpecialOfferView::Refresh() {
  const config::SpecialOffersMap* activeOffer = Offers().GetActiveOffer(product->ID);
  // Closes only on the change from an offer to none. A product opened without an offer has null in
  // both and stays open at its usual price; one whose offer disappears has a stored offer but no
  // active one, and closes.
  const bool hasEnded = offer && !activeOffer;
  if (hasEnded || TheShop().Special.WasProductBought(product->ID)) return Close();
  // Must follow the check above, which needs the offer from the last Refresh.
  offer = activeOffer;

  const bool isSet = IsSet(*product);
  figure->Show(*product);
  title->SetText(TextOf(*product, "name"));
  description->SetText(TextOf(*product, "description"));
  ShowPrice();
  slots->SetActive(isSet);
  power->SetActive(isSet);
  bonuses->Owner().SetActive(!isSet);
  if (isSet)
    ShowSet();
  else
    ShowCompanion();
}

void SpecialOfferView::ShowPrice() {
  const char* usualCaption = IsSet(*product) ? "uilabel_specialshopequipmentsetinterface_shopproduct_titlelabel"
                                             : "uilabel_specialshopcompanioninterface_commonproducttitletext";
  caption->SetText(
      Translate(offer ? "uilabel_specialshopequipmentsetinterface_specialoffer_titlelabel" : usualCaption));
  const engine::Colour edge = offer ? presentation::LookOf(config::RarityEnum::Legendary).edge : usualEdge;
  stage->SetEdge(edge);
  sheet->SetEdge(edge);
  // Passes an empty time span when no offer runs, so that no time from an earlier product remains.
  timer->RefreshTimer(offer ? Offers().LeftTime(*offer) : engine::TimeSpan());
  sale->SetActive(offer != nullptr);
  oldPrice->SetActive(offer != nullptr);
  if (offer) discount->SetText(DiscountOf(*offer));
  const auto& store = TheShop().Purchases;
  // The product's own key gives the price before the discount, while KeyOf selects the key for the
  // price to pay now.
  priceBefore->SetText(store.GetLocalizedPriceText(product->Key));
  price->SetText(store.GetLocalizedPriceText(TheShop().Special.KeyOf(*product)));
}

// Adds up the power of the pieces themselves, whatever the hero wears: pieces of 10 and 12.5 give
// 22.5.
void SpecialOfferView::ShowSet() {
  float sum = 0;
  for (const auto& gear : TheShop().Special.GetProductEquipmentSet(*product)) {
    // Finds the cell by the name of the slot, so the children of slots must be named exactly like
    // the enum values.
    auto& cell = slots->Child(engine::NameOf(gear->Slot)).Need<CellView>();
    cell.Show(gear.get(), Hero().Equipment.IsBeatenBy(*gear));
    sum += gear->Power();
  }
  powerValue->SetText(presentation::NumberFormatter::Format(sum));

  // Parameter depends on the kind of product: here it is the key of an equipment set, in
  // ShowCompanion the key of a list of buffs.
  const auto& set = Stuff().SpecialEquipmentSets.At(product->Parameter);
  kind->SetText(fmt::format("{} · {}", Translate(presentation::LKeys::KeyOf(set.Rarity)), LevelText(set.Level)));
}

void SpecialOfferView::ShowCompanion() {
  // The sale takes up room beside the bonuses, so during an offer they are 156 units narrower.
  constexpr float wide = 548, besideSale = 392;
  bonuses->SetSize({offer ? besideSale : wide, bonuses->Size().y});
  kind->SetText(Translate(Hero().CompanionID().empty() ? "uilabel_specialshopcompanioninterface_premiumcompanionlabel"
                                                       : "uilabel_specialshopcompanioninterface_replaces"));
  const auto& buffs = Stuff().CompanionBuffs.At(product->Parameter);
  ShowEach(bonus, buffs, [](InfoView& row, const config::CompanionBuffsMap& buff) {
    // Both texts of a buff derive from its ID: "speed" would give companion_skill_speed_name and
    // companion_skill_speed_description. A new buff needs both keys.
    const std::string term = "companion_skill_" + buff.ID;
    row.Show({.name = Translate(term + "_name"),
              .value = "+" + presentation::NumberFormatter::FormatPercent(buff.Value),
              .description = Translate(term + "_description")});
  });
}

void SpecialOfferView::Buy() {
  // Doesn't close the window itself; that follows from the purchase event.
  TheShop().Buy(*product);
}

}  // namespace ui
