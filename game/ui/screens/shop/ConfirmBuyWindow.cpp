#include "game/ui/screens/shop/ConfirmBuyWindow.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "game/config/CurrencyItems.h"
#include "game/model/items/Stackable.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/LKeys.h"
#include "game/shop/Shop.h"
#include "game/ui/controls/Looks.h"
#include "game/ui/screens/craft/GemView.h"
#include "game/ui/screens/shop/TheShop.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Names.h"
#include "game/ui/things/PriceLabel.h"

namespace ui {

// For gems this includes their bonuses, which the name doesn't reveal.
static std::string WordsOn(const model::Item& thing) {
  const auto* gem = dynamic_cast<const model::Gem*>(&thing);
  return gem ? fmt::format("{} · {}", KindOf(thing), GiftOf(gem->Attributes, "+")) : KindOf(thing);
}

static bool IsThere(const model::ShopItem& good) {
  const auto& goods = TheShop().Market.GetProducts();
  const auto found = std::ranges::find(goods, good.Item, &model::ShopItem::Item);
  return found != goods.end() && !found->WasSold;
}

void ConfirmBuyWindow::Describe(engine::Description<ConfirmBuyWindow>& d) {
  FIELDS(card, numbers, cell, title, kind, price);
  OPERATIONS(Buy);
}

void ConfirmBuyWindow::OnCreate() {
  Follow(TheShop().Market.OnProductsListUpdated);
}

void ConfirmBuyWindow::Show(Offer shown) {
  offer = std::move(shown);
  taps.Begin();
}

void ConfirmBuyWindow::Refresh() {
  std::visit([this](const auto& each) { Write(each); }, offer);
}

void ConfirmBuyWindow::Write(const model::ShopItem& good) {
  if (!IsThere(good)) return Close();
  const auto* gear = dynamic_cast<const model::Gear*>(good.Item.get());
  WriteThing(*good.Item, NameOf(*good.Item), WordsOn(*good.Item), gear != nullptr);
  if (gear) card->Compare(*gear, Hero().Equipment.At(gear->Slot).Held().get(), Hero().Equipment.IsBeatenBy(*gear));
  price->Show(good.Currency, good.LowestPrice());
}

void ConfirmBuyWindow::Write(const shop::CurrencyPack& pack) {
  WriteThing(config::GoldItem(pack.Quantity), engine::Translate(presentation::LKeys::KeyOf(pack.TypeItem)), "", false);
  ShowPrice(*price, pack);
}

void ConfirmBuyWindow::WriteThing(const config::ICellItemView& thing, std::string_view name, std::string_view words,
                                  bool hasNumbers) {
  constexpr engine::Vector2 withNumbers{660, 328}, bare{400, 232};
  auto& panel = card->Owner().Need<engine::Panel>();
  ShowRarity(panel, thing.Rarity());
  panel.SetSize(hasNumbers ? withNumbers : bare);
  cell->Show(&thing);
  title->SetText(name);
  kind->SetText(words);
  kind->SetTint(presentation::LookOf(thing.Rarity()).word);
  numbers->SetActive(hasNumbers);
}

// The second tap of a double tap on a price ends up here and must be ignored.
void ConfirmBuyWindow::Buy() {
  if (taps.IsSecond()) return;
  Close();
  std::visit([](const auto& each) { TheShop().Buy(each); }, offer);
}

}  // namespace ui
