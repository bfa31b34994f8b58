/*
 * Presents a special product, works out what it would do for the hero, and sells it. Show stores
 * the product and Refresh does the rest: it closes the window if the offer has ended or the
 * product isn't sold to this hero, and otherwise fills in the price and then the set or the
 * companion. For a set, the power shown is the change against the hero's present gear, not the
 * power of the pieces. OnUpdate only keeps the countdown going.
 */
#include "game/ui/screens/offers/SpecialOfferWindow.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/HeroRecords.h"
#include "game/config/ShopRecords.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/InfoRow.h"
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

// Calculates the hero's power as if they wore the given equipment. The gear is replaced in the
// stats obtained from the factory, and this must happen before the power is read.
float PowerIn(const model::Equipment& equipment) {
  const auto stats = app::Session<combat::StatsFactory>().GetHero(Hero());
  stats->UpdateGear(equipment);
  return stats->GetPowerValue();
}

}  // namespace

void SpecialOfferWindow::Describe(engine::Description<SpecialOfferWindow>& d) {
  FIELDS(figure, stage, sheet, caption, title, kind, description, timer, slots, power, powerValue, bonuses, bonus, sale,
         discount, oldPrice, priceBefore, price);
  FUNCTIONS(Buy);
}

void SpecialOfferWindow::OnCreate() {
  // The hero wears the set or meets the companion somewhere else, so tell players that they have got it.
  Listen(TheShop().special.onProductBought, [this](const std::string& id) {
    // Purchases of other products arrive here as well, and before the first Show there is no
    // product to compare with.
    if (!product || product->ID != id) return;
    const std::string name = TextOf(*product, "name");
    Gui().Notify(Translate("uilabel_shopview_special_bought", name));
  });
}

void SpecialOfferWindow::OnUpdate() {
  // The offer is null until Refresh has found one, and stays so for products at their usual price.
  if (offer) timer->RefreshTimer(offer->LeftTime());
}

void SpecialOfferWindow::Show(const config::SpecialProductsRow& newProduct) {
  product = &newProduct;
  // Makes the next Refresh start afresh. Otherwise, going from a product with an offer to one
  // without would look like an offer that ended, and the window would close.
  offer = nullptr;
}

void SpecialOfferWindow::Refresh() {
  const shop::SpecialOffer* activeOffer = Offers().GetActiveOffer(product->ID);
  // Compares the offer of the last Refresh with the one active now: stored and gone means ended,
  // while null both times means that there was none to end.
  const bool hasEnded = offer && !activeOffer;
  // Heroes outgrow some products. And once they have a companion, only better ones are sold.
  const bool isSold =
      TheShop().special.IsProductAvailable(*product) && !TheShop().special.WasProductBought(product->ID);
  if (hasEnded || !isSold) return Close();
  // Stored only after the comparison, and before ShowPrice and ShowCompanion, which lay out the
  // window by it.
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

void SpecialOfferWindow::ShowPrice() {
  const char* usualCaption = IsSet(*product) ? "uilabel_specialshopequipmentsetinterface_shopproduct_titlelabel"
                                             : "uilabel_specialshopcompanioninterface_commonproducttitletext";
  caption->SetText(
      Translate(offer ? "uilabel_specialshopequipmentsetinterface_specialoffer_titlelabel" : usualCaption));
  const engine::Colour edge = offer ? presentation::LookOf(config::RarityEnum::Legendary).edge : usualEdge;
  stage->SetEdge(edge);
  sheet->SetEdge(edge);
  // Without an offer the timer gets an empty time span, which replaces the time of a product shown
  // earlier.
  timer->RefreshTimer(offer ? offer->LeftTime() : engine::TimeSpan());
  sale->SetActive(offer != nullptr);
  oldPrice->SetActive(offer != nullptr);
  if (offer) discount->SetText(DiscountOf(*offer));
  const auto& store = TheShop().purchases;
  // Two keys, two store prices: the product's own key for the old price, and the one chosen by
  // KeyOf for the price to pay.
  priceBefore->SetText(store.GetLocalizedPriceText(product->Key));
  price->SetText(store.GetLocalizedPriceText(TheShop().special.KeyOf(*product)));
}

void SpecialOfferWindow::ShowSet() {
  // A separate copy, so that trying on the set leaves the hero's real equipment alone. Slots that
  // the set doesn't fill keep the hero's own gear.
  model::Equipment after(Tables());  // the hero's, once they wear the set
  after.CopyFrom(Hero().equipment);
  for (const auto& gear : TheShop().special.GetProductEquipmentSet(*product)) {
    // The children of slots must bear the names of the enum values, or the cell for a piece can't
    // be found.
    auto& cell = slots->Child(engine::NameOf(gear->slot)).Need<CellView>();
    // Compares with the gear the hero really wears, not with the copy that is being filled in this
    // loop.
    cell.Show(gear.get(), Hero().equipment.IsBeatenBy(*gear));
    after.PutOn(gear);
  }
  // Runs after the loop, once the whole set is on. Both values come from PowerIn, so gear is the
  // only difference between them.
  const float gain = presentation::NumberFormatter::Difference(PowerIn(after), PowerIn(Hero().equipment));
  powerValue->SetText(presentation::NumberFormatter::GetFormattedModifier(gain));

  // For a set, Parameter is the key of its record; for a companion, ShowCompanion uses it as the
  // key of the buffs.
  const auto& set = Tables().specialEquipmentSets.At(product->Parameter);
  kind->SetText(fmt::format("{} · {}", Translate(presentation::LKeys::KeyOf(set.Rarity)), LevelText(set.Level)));
}

void SpecialOfferWindow::ShowCompanion() {
  constexpr float wide = 548, besideSale = 392;
  // Leaves 156 units for the sale while an offer runs, 392 instead of 548.
  bonuses->SetSize({offer ? besideSale : wide, bonuses->Size().y});
  kind->SetText(Translate(Hero().CompanionID().empty() ? "uilabel_specialshopcompanioninterface_premiumcompanionlabel"
                                                       : "uilabel_specialshopcompanioninterface_replaces"));
  const auto& buffs = Tables().companionBuffs.At(product->Parameter);
  ShowEach(bonus, buffs, [](InfoRow& row, const config::CompanionBuffsRow& buff) {
    // The ID is part of the text keys: "speed" would look up companion_skill_speed_name and
    // companion_skill_speed_description.
    const std::string term = "companion_skill_" + buff.ID;
    row.Show({.name = Translate(term + "_name"),
              .value = "+" + presentation::NumberFormatter::FormatPercent(buff.Value),
              .description = Translate(term + "_description")});
  });
}

void SpecialOfferWindow::Buy() {
  TheShop().Buy(*product);
}

}  // namespace ui
