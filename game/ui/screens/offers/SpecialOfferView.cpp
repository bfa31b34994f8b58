#include "game/ui/screens/offers/SpecialOfferView.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/StuffStorage.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/LKeys.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Shop.h"
#include "game/shop/offers/SpecialOffers.h"
#include "game/ui/framework/CellView.h"
#include "game/ui/framework/Hero.h"
#include "game/ui/framework/ShowEach.h"
#include "game/ui/framework/TimerView.h"
#include "game/ui/screens/offers/ProductFigure.h"

namespace ui {

using engine::Translate;

namespace {

const engine::Colour usualEdge = engine::Colour::FromHex("#B88F4A");

shop::Shop& Shop() {
  return app::App::Game().Services.Get<shop::Shop>();
}
shop::SpecialOffers& Offers() {
  return app::App::Game().Services.Get<shop::SpecialOffers>();
}

bool IsSet(const config::SpecialProductsMap& product) {
  return product.ProductClass == config::ProductClassEnum::SpecialEquipmentSet;
}

std::string TextOf(const config::SpecialProductsMap& product, const char* which) {
  return Translate(
      fmt::format("specialshop_{}_{}_{}", IsSet(product) ? "equipmentset" : "companion", product.ID, which));
}

std::string InPercent(float share) {
  return fmt::format("{:.0f}", share * 100);
}

}  // namespace

void SpecialOfferView::Describe(engine::Description<SpecialOfferView>& d) {
  d.Field("figure", &SpecialOfferView::figure);
  d.Field("stage", &SpecialOfferView::stage);
  d.Field("sheet", &SpecialOfferView::sheet);
  d.Field("caption", &SpecialOfferView::caption);
  d.Field("title", &SpecialOfferView::title);
  d.Field("kind", &SpecialOfferView::kind);
  d.Field("description", &SpecialOfferView::description);
  d.Field("timer", &SpecialOfferView::timer);
  d.Field("slots", &SpecialOfferView::slots);
  d.Field("power", &SpecialOfferView::power);
  d.Field("powerValue", &SpecialOfferView::powerValue);
  d.Field("gifts", &SpecialOfferView::gifts);
  d.Field("gift", &SpecialOfferView::gift);
  d.Field("sale", &SpecialOfferView::sale);
  d.Field("discount", &SpecialOfferView::discount);
  d.Field("oldPrice", &SpecialOfferView::oldPrice);
  d.Field("priceBefore", &SpecialOfferView::priceBefore);
  d.Field("price", &SpecialOfferView::price);
  d.Operation("Buy", &SpecialOfferView::Buy);
}

void SpecialOfferView::OnCreate() {
  Follow(Shop().Special.OnProductBought);
  Follow(Offers().OnOffersModified);
}

void SpecialOfferView::OnUpdate() {
  if (offer) timer->RefreshTimer(Offers().LeftTime(*offer));
}

void SpecialOfferView::Show(const config::SpecialProductsMap& newProduct) {
  product = &newProduct;
  offer = nullptr;
}

void SpecialOfferView::Refresh() {
  const config::SpecialOffersMap* running = Offers().GetActiveOffer(product->ID);
  const bool hasEnded = offer && !running;
  if (hasEnded || Shop().Special.WasProductBought(product->ID)) return Close();
  offer = running;

  const bool isSet = IsSet(*product);
  figure->Show(*product);
  title->SetText(TextOf(*product, "name"));
  description->SetText(TextOf(*product, "description"));
  ShowPrice();
  slots->SetActive(isSet);
  power->SetActive(isSet);
  gifts->SetActive(!isSet);
  isSet ? ShowSet() : ShowCompanion();
}

void SpecialOfferView::ShowPrice() {
  const char* usually = IsSet(*product) ? "uilabel_specialshopequipmentsetinterface_shopproduct_titlelabel"
                                        : "uilabel_specialshopcompanioninterface_commonproducttitletext";
  caption->SetText(Translate(offer ? "uilabel_specialshopequipmentsetinterface_specialoffer_titlelabel" : usually));
  const engine::Colour edge = offer ? presentation::LookOf(config::RarityEnum::Legendary).edge : usualEdge;
  stage->SetEdge(edge);
  sheet->SetEdge(edge);
  timer->RefreshTimer(offer ? Offers().LeftTime(*offer) : engine::TimeSpan());
  sale->SetActive(offer != nullptr);
  oldPrice->SetActive(offer != nullptr);
  if (offer) {
    discount->SetText(
        Translate("uilabel_specialshopequipmentsetinterface_specialoffer_discountformat", InPercent(offer->Discount)));
  }
  const auto& store = Shop().Purchases;
  priceBefore->SetText(store.GetLocalizedPriceText(product->Key));
  price->SetText(store.GetLocalizedPriceText(Shop().Special.KeyOf(*product)));
}

void SpecialOfferView::ShowSet() {
  float sum = 0;
  for (const auto& gear : Shop().Special.GetProductEquipmentSet(*product)) {
    const auto worn = Hero().Equipment.At(gear->Slot).Held();
    const bool isBetter = !worn || gear->Power() > worn->Power();
    slots->Find(engine::NameOf(gear->Slot))->Need<CellView>().Show(gear.get(), isBetter);
    sum += gear->Power();
  }
  powerValue->SetText(presentation::NumberFormatter::Format(sum));

  const auto& set = app::App::Service<config::StuffStorage>().SpecialEquipmentSets.At(product->Parameter);
  kind->SetText(fmt::format("{} · {}", Translate(presentation::LKeys::KeyOf(set.Rarity)),
                            Translate("uilabel_specialshopequipmentsetinterface_levelformat", set.Level)));
}

void SpecialOfferView::ShowCompanion() {
  kind->SetText(Translate("uilabel_specialshopcompanioninterface_premiumcompanionlabel"));
  const auto& buffs = app::App::Service<config::StuffStorage>().CompanionBuffs.At(product->Parameter);
  ShowEach(gift, buffs, [](engine::Element& row, const config::CompanionBuffsMap& buff) {
    const auto write = [&row](const char* label, const std::string& text) {
      row.Owner().Find(label)->Need<engine::Label>().SetText(text);
    };
    const std::string term = "companion_skill_" + buff.ID;
    write("Name", Translate(term + "_name"));
    write("Value", Translate("uilabel_specialshopcompanioninterface_skillvalueformat", InPercent(buff.Value)));
    write("Description", Translate(term + "_description"));
  });
}

void SpecialOfferView::Buy() {
  Shop().Buy(*product);
}

}  // namespace ui
