#include "game/shop/Shop.h"
#include "game/app/Session.h"

#include <algorithm>

#include "game/shop/SpecialOffers.h"
#include "game/ui/screens/shop/ConfirmBuyWindow.h"
#include "tests/journeys/support/Workbench.h"

using config::CurrencyEnum;

namespace {

// A hero with some money who enters the shop from the hall.
struct Shop : Workbench {
  Shop() : Workbench({.dungeon = 1, .level = 32}) {}
  void SetUp() override {
    Workbench::SetUp();
    Hero().ChangeSoft(5'000'000, "gift");
    Account().ChangeHard(5'000, "gift");
    Open("settings_button", "MenuState");
    WaitFor("MenuView/Shop");
    Tap("MenuView/Shop");
    WaitForState("ShopState");
    WaitFor("Cards/Good/Buy");
    Play(0.4);
  }

  static model::Player& Account() { return app::App::Data().Player(); }
  static shop::Shop& Sold() { return app::Session<shop::Shop>(); }
  static shop::ItemProductsHolder& Market() { return Sold().Market; }
  static int Owned(CurrencyEnum currency) { return currency == CurrencyEnum::Soft ? Hero().Soft : Account().Hard; }

  static size_t PlaceOf(CurrencyEnum currency, bool isGear = false) {
    const auto& goods = Market().GetProducts();
    const auto found = std::ranges::find_if(goods, [&](const model::ShopItem& offer) {
      return offer.Currency == currency && isGear == (dynamic_cast<const model::Gear*>(offer.Item.get()) != nullptr);
    });
    return static_cast<size_t>(found - goods.begin());
  }

  void Ask(size_t place) {
    const engine::Object& cards = *Gui().Owner().Find("ShopInterface/Content/Main/Sections/View/All/Market/Cards");
    Tap(*cards.Child(static_cast<int>(place)).Find("Buy"));
    WaitFor("ConfirmBuyWindow/Content/Buttons/Buy");
    Play(0.4);
  }
  void Agree() {
    Tap("ConfirmBuyWindow/Content/Buttons/Buy");
    Play(0.4);
  }
  void OpenSection(const std::string& name) {
    Tap("Tabs/" + name);
    Play(0.4);
  }
};

}  // namespace

TEST_F(Shop, ShowsItsSections) {
  TakePicture("shop-market");
  engine::Input::AddWheel(-1);
  Play(1);
  TakePicture("shop-all");
  OpenSection("Crystals");
  TakePicture("shop-crystals");
  OpenSection("Gold");
  TakePicture("shop-gold");
  app::Session<shop::SpecialOffers>().TakeOffer();
  OpenSection("Special");
  TakePicture("shop-special");
  Tap("Special/Cards/Product/Buy");
  WaitFor("SpecialOfferView/Content/Sheet/Buy");
}

TEST_F(Shop, AThingIsBoughtForGoldAndAnotherForCrystals) {
  for (const CurrencyEnum currency : {CurrencyEnum::Soft, CurrencyEnum::Hard}) {
    const size_t place = PlaceOf(currency, currency == CurrencyEnum::Hard);
    const model::ShopItem offer = Market().GetProducts().at(place);
    const int before = Owned(currency);
    Ask(place);
    TakePicture(currency == CurrencyEnum::Soft ? "shop-confirm-gold" : "shop-confirm-crystals");
    Agree();
    EXPECT_TRUE(Market().GetProducts().at(place).WasSold);
    EXPECT_EQ(Owned(currency), before - offer.LowestPrice());
  }
  TakePicture("shop-sold");
}

TEST_F(Shop, WhatIsTooDearIsNotBought) {
  Hero().ChangeSoft(-Hero().Soft, "gift");
  const size_t place = PlaceOf(CurrencyEnum::Soft);
  Ask(place);
  Agree();
  TakePicture("shop-too-dear");
  EXPECT_FALSE(Market().GetProducts().at(place).WasSold);
  EXPECT_EQ(Hero().Soft, 0);
}

TEST_F(Shop, NewGoodsTakeThePlaceOfWhatIsLookedAt) {
  const auto first = Market().GetProducts().front().Item;
  const int gold = Hero().Soft, price = Market().ShopRefreshPrice();
  Tap("Supply/Buttons/Refresh");
  Tap("Supply/Buttons/Refresh");
  Play(0.1);
  EXPECT_EQ(Hero().Soft, gold - price) << "a double tap only buys once";
  EXPECT_NE(Market().GetProducts().front().Item, first);

  const auto second = Market().GetProducts().front().Item;
  Tap("Supply/Buttons/Video");
  Play(0.4);
  EXPECT_EQ(Hero().Soft, gold - price);
  EXPECT_NE(Market().GetProducts().front().Item, second);
  TakePicture("shop-restocked");

  Ask(0);
  Market().RefreshStock();
  Play(0.4);
  EXPECT_FALSE(Gui().Screen<ui::ConfirmBuyWindow>().IsOpen());
}

TEST_F(Shop, CrystalsComeFromTheStoreAndBuyGold) {
  app::App::Service<services::LocalStore>().Ask = nullptr;  // accepts without asking
  const int crystals = Account().Hard, gold = Hero().Soft;
  Sold().Promotions.StartPromotionOnShopUnlock();
  Tap("PlayerInterface/Corner");
  WaitForState("GameState");
  WaitFor("IngameInterface/Header/Hard/Button");
  Tap("IngameInterface/Header/Hard/Button");
  WaitForState("ShopState");
  Play(0.4);
  TakePicture("shop-promotion");
  Tap("Crystals/Cards/Pack/Buy");
  PlayUntil("crystals", 2, [&] { return Account().Hard > crystals; });
  Play(0.4);

  OpenSection("Gold");
  Tap("Gold/Cards/Pack/Buy");
  WaitFor("ConfirmBuyWindow/Content/Buttons/Buy");
  Play(0.4);
  TakePicture("shop-confirm-pack");
  Agree();
  EXPECT_GT(Hero().Soft, gold);
}

TEST_F(Shop, TheHallTellsOfGoodsThatNobodyHasSeen) {
  const auto badge = [] { return Gui().Owner().Find("MenuView/Shop/Sign/Badge")->ActiveSelf(); };
  EXPECT_TRUE(badge());
  Tap("Footer/Hall");
  WaitForState("MenuState");
  Play(0.4);
  EXPECT_FALSE(badge());
  SetDate(Hero().Context().clock.Time() + std::chrono::hours(7));
  Play(1.2);
  EXPECT_TRUE(badge());
  TakePicture("menu-new-goods");
}
