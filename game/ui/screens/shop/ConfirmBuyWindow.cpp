/*
 * Shows one offer in detail, either an item on the market or a pack of currency, and buys it when
 * the player agrees. Show only stores the offer. Refresh picks the ShowOffer for the type held in
 * the variant, and both fill the same widgets through ShowDetails. Buy passes the stored offer to
 * the shop.
 */
#include "game/ui/screens/shop/ConfirmBuyWindow.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "game/config/CurrencyItems.h"
#include "game/model/items/Stackable.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/shop/Shop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/craft/GemView.h"
#include "game/ui/screens/shop/TheShop.h"

namespace ui {

// What the name doesn't reveal: the bonuses of a gem, or what a material or token is for.
static std::string DescriptionOf(const model::Item& item) {
  if (dynamic_cast<const model::Gear*>(&item)) return KindOf(item);
  if (const auto* gem = dynamic_cast<const model::Gem*>(&item))
    return fmt::format("{} · {}", KindOf(item), BonusesOf(gem->attributes, "+"));
  // Any other item needs a text under its type ID: a type "x" is described by the key
  // "x_description".
  return engine::Translate(item.TypeID() + "_description");
}

void ConfirmBuyWindow::Describe(engine::Description<ConfirmBuyWindow>& d) {
  FIELDS(card, numbers, cell, title, kind, price);
  FUNCTIONS(Buy);
}

void ConfirmBuyWindow::Show(Offer newOffer) {
  offer = std::move(newOffer);
}

void ConfirmBuyWindow::Refresh() {
  std::visit([this](const auto& each) { ShowOffer(each); }, offer);
  PlaceButtonsAwayFromPointer();
}

void ConfirmBuyWindow::ShowOffer(const model::MarketOffer& shopItem) {
  // Checked at each refresh and before anything is filled in, because the offer is a copy and the
  // market may have changed since.
  if (!TheShop().market.IsOnSale(shopItem)) return Close();
  ShowDetails(*shopItem.item, NameOf(*shopItem.item), DescriptionOf(*shopItem.item));
  if (const auto* gear = dynamic_cast<const model::Gear*>(shopItem.item.get())) {
    const auto& worn = Hero().equipment.At(gear->slot).Held();
    card->Compare(*gear, worn.get(), Hero().equipment.IsBeatenBy(*gear));
  }
  price->Show(shopItem.currency, shopItem.LowestPrice());
}

void ConfirmBuyWindow::ShowOffer(const shop::CurrencyPack& pack) {
  // Makes a gold item whatever the pack's currency; this fits because ShopCurrencyCardView opens
  // the window for gold packs only.
  ShowDetails(config::GoldItem(pack.quantity), engine::Translate(presentation::LKeys::KeyOf(pack.currency)), "");
  ShowPrice(*price, pack);
}

void ConfirmBuyWindow::ShowDetails(const config::ICellContent& item, std::string_view name,
                                   std::string_view description) {
  constexpr engine::Vector2 withNumbers{660, 328}, withoutNumbers{440, 232};
  constexpr float besideNumbers = 164, acrossWindow = 272;  // widths of the texts
  const bool isGear = dynamic_cast<const model::Gear*>(&item) != nullptr;
  auto& panel = card->Owner().Need<engine::Panel>();
  ShowRarity(panel, item.Rarity());
  // Gear gets the larger panel but narrower texts, 164 instead of 272, as the numbers of the
  // comparison stand beside them.
  panel.SetSize(isGear ? withNumbers : withoutNumbers);
  cell->Show(&item);
  title->SetText(name);
  kind->SetText(description);
  kind->SetTint(presentation::LookOf(item.Rarity()).text);
  for (engine::Label* text : {title.Get(), kind.Get()}) text->SetWidth(isGear ? besideNumbers : acrossWindow);
  numbers->SetActive(isGear);
}

void ConfirmBuyWindow::Buy() {
  // Closes first, so that a window brought up by the purchase, such as ShortageWindow, doesn't
  // meet this one still open. The offer is read afterwards, so Close must not destroy this object
  // at once.
  Close();
  std::visit([](const auto& each) { TheShop().Buy(each); }, offer);
}

}  // namespace ui
