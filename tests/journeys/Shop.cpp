/*
 * Plays the shop the way a player does: the tests tap, scroll and press keys, let time pass, and
 * then compare gold, crystals and goods with what they were before. The fixture gives the hero
 * money and walks from the hall into the shop, so a test begins with goods on screen. Tests look
 * for fitting offers in the market or write them into the hero's stock, give the screen a moment
 * to catch up, and open the confirmation by the offer's index. ReplaceItems restocks directly,
 * while the buttons under Supply restock as the player would.
 */
#include "game/shop/Shop.h"

#include <algorithm>

#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/Session.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/screens/offers/ShortageWindow.h"
#include "game/ui/screens/shop/ConfirmBuyWindow.h"
#include "game/ui/screens/shop/ShopScreen.h"
#include "game/ui/windows/MessageWindow.h"
#include "services/LocalStore.h"
#include "tests/journeys/support/HeroJourney.h"

using config::CurrencyEnum;

namespace {

// A hero with some money who enters the shop from the hall.
struct Shop : HeroJourney {
  Shop() : HeroJourney({.dungeon = 1, .level = 32}) {}
  void SetUp() override {
    HeroJourney::SetUp();
    Hero().SetCompanionID("");  // otherwise, the shop sells no companions to the hero
    Hero().ChangeGold(5'000'000, "gift");
    Account().ChangeCrystals(5'000, "gift");
    OpenHall();
    WaitFor("HallScreen/Shop");
    Tap("HallScreen/Shop");
    WaitForState("ShopState");
    // Tests may tap a card straight away, so the state alone isn't enough: the first buy button
    // must be there too.
    WaitFor("Cards/Good/Buy");
    Play(0.4);
  }

  static model::Account& Account() { return app::App::SavedGame().Account(); }
  static shop::Shop& TheShop() { return app::Session<shop::Shop>(); }
  static shop::Market& Market() { return TheShop().market; }
  // Gold belongs to the hero but crystals to the account, so the currency decides which of the two
  // is asked.
  static int Owned(CurrencyEnum currency) {
    return currency == CurrencyEnum::Soft ? Hero().Gold() : Account().Crystals();
  }

  // Restocks until there are such goods.
  size_t IndexOf(CurrencyEnum currency, bool isGear = false) {
    // Both conditions must hold: with isGear false, an offer in the right currency is still
    // refused if its item is gear.
    const auto isWanted = [&](const model::MarketOffer& offer) {
      return offer.currency == currency && isGear == (dynamic_cast<const model::Gear*>(offer.item.get()) != nullptr);
    };
    while (std::ranges::none_of(Market().GetProducts(), isWanted)) Market().ReplaceItems();
    // The goods may have just been replaced, and callers go on to tap a card by its index, so the
    // screen gets time to show the new ones.
    Play(0.1);
    // The loop above ends only when an offer fits, so this search succeeds and the index is valid:
    // the third offer gives 2.
    return static_cast<size_t>(std::ranges::find_if(Market().GetProducts(), isWanted) - Market().GetProducts().begin());
  }

  // The offer's index also serves as the number of its card among the children of Cards. This
  // works only while the cards stand in the order of GetProducts and show the current goods.
  void OpenConfirmation(size_t index) {
    const engine::Object& cards = *Gui().Owner().Find("ShopScreen/Content/Main/Sections/View/All/Market/Cards");
    Tap(*cards.Child(static_cast<int>(index)).Find("Buy"));
    WaitFor("ConfirmBuyWindow/Content/Buttons/Buy");
    Play(0.4);
  }
  // Needs the window that OpenConfirmation opens. It doesn't check the outcome, so a test can also
  // use it for a purchase that must fail.
  void ConfirmPurchase() {
    Tap("ConfirmBuyWindow/Content/Buttons/Buy");
    Play(0.4);
  }
  void OpenSection(const std::string& name) {
    Tap("Tabs/" + name);
    Play(0.4);
  }
};

}  // namespace

TEST_F(Shop, ShopShowsItsSections) {
  TakeScreenshots("shop-market");
  engine::Input::AddWheel(-1);
  Play(1);
  TakeScreenshots("shop-all");
  OpenSection("Crystals");
  TakeScreenshots("shop-crystals");
  OpenSection("Gold");
  TakeScreenshots("shop-gold");
  // The offer has to run before its tab is opened, because the test then taps the buy button of
  // its product.
  app::Session<shop::SpecialOffers>().StartNextOffer();
  OpenSection("Special");
  TakeScreenshots("shop-special");
  Tap("Special/Cards/Product/Buy");
  WaitFor("SpecialOfferWindow/Content/Sheet/Buy");
}

TEST_F(Shop, GoodsCanBeBoughtForGoldAndForCrystals) {
  // The window looks different for gear.
  for (const auto& [currency, isGear] : {std::pair(CurrencyEnum::Soft, false), std::pair(CurrencyEnum::Hard, true)}) {
    // Looked up anew for each currency, because finding the second offer may restock the market.
    const size_t index = IndexOf(currency, isGear);
    // A copy, so that the price can still be read after the purchase has changed the offer in the
    // market.
    const model::MarketOffer offer = Market().GetProducts().at(index);
    const int before = Owned(currency);
    OpenConfirmation(index);
    TakeScreenshots(currency == CurrencyEnum::Soft ? "shop-confirm-gold" : "shop-confirm-crystals");
    ConfirmPurchase();
    // A sold offer keeps its place in the list and is only marked, so the same index still leads
    // to it.
    EXPECT_TRUE(Market().GetProducts().at(index).wasSold);
    // With 5,000 crystals before and a lowest price of 120, exactly 4,880 must be left.
    EXPECT_EQ(Owned(currency), before - offer.LowestPrice());
  }
  TakeScreenshots("shop-sold");
}

TEST_F(Shop, LongestNameFitsIntoTheConfirmation) {
  Hero().marketStock.offers.front().item =
      Items().GetFrame(config::FrameEnum::Weapon, config::RarityEnum::Legendary, 1);
  // The item was written straight into the stock, so the change has to be announced by hand before
  // the card at index 0 is opened.
  Hero().Context().MarkChanged();
  Play(0.1);
  OpenConfirmation(0);
  TakeScreenshots("shop-confirm-frame");
}

// Otherwise, players learn only after the purchase that the token is no use to them.
TEST_F(Shop, ConfirmationSaysWhatATokenIsFor) {
  Hero().marketStock.offers.front().item = Items().GetToken(config::TokenTypesEnum::Tower, 1);
  Hero().Context().MarkChanged();
  Play(0.1);
  OpenConfirmation(0);
  TakeScreenshots("shop-confirm-token");
  EXPECT_EQ(engine::FindShown("ConfirmBuyWindow/Content/Rarity")->Need<engine::Label>().Text(),
            "Lets you start the tower again from the first floor.");
}

TEST_F(Shop, UnaffordableGoodsArentSold) {
  // Takes away exactly what the hero owns, which leaves 0 and makes any price above that too high.
  Hero().ChangeGold(-Hero().Gold(), "gift");
  const size_t index = IndexOf(CurrencyEnum::Soft);
  OpenConfirmation(index);
  ConfirmPurchase();
  TakeScreenshots("shop-too-dear");
  EXPECT_FALSE(Market().GetProducts().at(index).wasSold);
  EXPECT_EQ(Hero().Gold(), 0);

  // The failed purchase concerned one offer, and that offer disappears here. A window that still
  // offers gold for it has to go as well.
  Market().ReplaceItems();
  Play(0.4);
  EXPECT_FALSE(Gui().GetWindow<ui::ShortageWindow>().IsOpen()) << "it would sell gold for goods that are gone";
}

TEST_F(Shop, RestockingReplacesTheGoodsAndClosesTheirWindow) {
  // Holding the pointer keeps the old item alive, so a new item can't get the same address and
  // pass for the old one.
  const auto first = Market().GetProducts().front().item;
  // The price is read before the tap because it depends on the goods: it is 0, for example, once
  // everything is sold.
  const int gold = Hero().Gold(), price = Market().ShopRefreshPrice();
  Tap("Supply/Buttons/Refresh");
  // Eight more taps at the same spot within about a second (8 × 0.12). Gold may fall by one price
  // only.
  for (int taps = 0; taps < 8; ++taps) {
    Play(0.12);
    Tap(engine::Input::Pointer());
  }
  EXPECT_EQ(Hero().Gold(), gold - price) << "quick taps only buy once";
  EXPECT_NE(Market().GetProducts().front().item, first);

  const auto second = Market().GetProducts().front().item;
  WaitFor("Supply/Buttons/Video");
  Play(0.5);
  Tap("Supply/Buttons/Video");
  Play(0.4);
  EXPECT_EQ(Hero().Gold(), gold - price);
  EXPECT_NE(Market().GetProducts().front().item, second);
  TakeScreenshots("shop-restocked");

  OpenConfirmation(0);
  Market().ReplaceItems();
  Play(0.4);
  EXPECT_FALSE(Gui().GetWindow<ui::ConfirmBuyWindow>().IsOpen());
}

TEST_F(Shop, HighlightedRestockIsTheOneThatCostsNothing) {
  // Joins a word for each highlighted button: both would give "presentgold" and none an empty
  // text. Comparing with a single word therefore also proves that the other button is plain.
  const auto highlighted = [] {
    const engine::Object& buttons = *engine::FindShown("Supply/Buttons");
    const bool isPresent = buttons.Child("Video").Need<engine::Panel>().Style() == engine::PanelStyle::Main;
    const bool isForGold = buttons.Child("Refresh").Need<engine::Panel>().Style() == engine::PanelStyle::Main;
    return std::string(isPresent ? "present" : "") + (isForGold ? "gold" : "");
  };
  // Expects the gold to stay the same, so it suits "Refresh" only while its price is 0, as it is
  // after buyAll.
  const auto restock = [this](const char* button) {
    const auto before = Market().GetProducts().front().item;
    const int gold = Hero().Gold();
    Tap(std::string("Supply/Buttons/") + button);
    Play(1.5);
    EXPECT_EQ(Hero().Gold(), gold);
    EXPECT_NE(Market().GetProducts().front().item, before);
  };
  const auto buyAll = [this] {
    // Goes through a copy of the list, since each purchase changes the market's own offers, and
    // buys without opening any window.
    for (const model::MarketOffer& offer : std::vector(Market().GetProducts())) TheShop().Buy(offer);
    Play(0.1);
  };
  EXPECT_EQ(highlighted(), "present");
  buyAll();
  ASSERT_EQ(Market().ShopRefreshPrice(), 0) << "everything is sold";
  EXPECT_EQ(highlighted(), "gold") << "it would be a waste of the present";
  restock("Refresh");
  EXPECT_EQ(highlighted(), "present");
  restock("Video");
  EXPECT_EQ(highlighted(), "gold") << "the next present comes later";
}

TEST_F(Shop, EnterBuysForGoldButDoesntReplaceTheOtherGoods) {
  const size_t index = IndexOf(CurrencyEnum::Soft);
  OpenConfirmation(index);
  // Shared pointers are equal if they point to the same object, so equal lists mean the same items
  // in the same order, with the sold one still in its place.
  const auto goods = [] {
    std::vector<std::shared_ptr<model::Item>> items;
    for (const model::MarketOffer& offer : Market().GetProducts()) items.push_back(offer.item);
    return items;
  };
  const auto before = goods();
  // One press is enough to buy. The others come after the purchase and must not restock the
  // market.
  for (int press = 0; press < 10; ++press) {
    Press(engine::Key::Enter);
    Play(0.2);
  }
  EXPECT_TRUE(Market().GetProducts().at(index).wasSold);
  EXPECT_EQ(goods(), before);

  const int crystals = Account().Crystals();
  OpenConfirmation(IndexOf(CurrencyEnum::Hard));
  // Unlike gold, crystals must not be spent by a mere key press, even with the confirmation open.
  Press(engine::Key::Enter);
  Play(0.5);
  EXPECT_EQ(Account().Crystals(), crystals);
}

// The hero puts on a gear set as soon as it arrives from the server.
TEST_F(Shop, GearIsComparedWithASetThatHasJustArrived) {
  OpenConfirmation(IndexOf(CurrencyEnum::Hard, true));
  const auto comparison = [] { return engine::FindShown("Power/Difference")->Need<engine::Label>().Text(); };
  const std::string before = comparison();
  // The window is already open when the equipment changes, so its comparison has to follow without
  // being opened again.
  model::EquipTypicalGear(Hero().equipment, {Hero().playerClass, Hero().sex}, 50, Hero().Context().tables);
  Play(0.1);
  EXPECT_NE(comparison(), before);
}

TEST_F(Shop, CrystalsCanBeBoughtAndExchangedForGold) {
  app::App::Service<services::LocalStore>().ask = nullptr;  // accepts without asking
  const int crystals = Account().Crystals(), gold = Hero().Gold();
  TheShop().promotions.StartPromotionOnShopUnlock();
  Tap("ScreenFrame/Corner");  // back to the run, which has continued
  WaitForState("GameState");
  WaitFor("RunHud/Header/Hard/Button");
  Tap("RunHud/Header/Hard/Button");
  WaitForState("ShopState");
  Play(0.4);
  TakeScreenshots("shop-promotion");
  Tap("Crystals/Cards/Pack/Buy");
  // The crystals may arrive some time after the tap, so the test waits for the balance to grow.
  PlayUntil("crystals", 2, [&] { return Account().Crystals() > crystals; });
  Play(0.4);
  EXPECT_EQ(engine::FindShown("Notes/Crystals/PlayMoney")->Need<engine::Label>().Text(),
            "Play money: 4.01 bones in your purse, five more each week");

  OpenSection("Gold");
  Tap("Gold/Cards/Pack/Buy");
  WaitFor("ConfirmBuyWindow/Content/Buttons/Buy");
  Play(0.4);
  TakeScreenshots("shop-confirm-pack");
  ConfirmPurchase();
  EXPECT_GT(Hero().Gold(), gold);
}

// The store's question opens above the packs, with its own button in front of some of them.
TEST_F(Shop, DoubleClickDoesntBuyCrystals) {
  OpenSection("Crystals");
  const int crystals = Account().Crystals();
  // The parent may hold other children besides the packs, and those are skipped.
  for (const auto& pack : engine::FindShown("Crystals/Cards/Pack")->Parent()->Children()) {
    if (pack->Name() != "Pack") continue;
    Tap(*pack->Find("Buy"));
    // Remembers where the first click landed, because the second must hit that very spot, whatever
    // has opened above it since.
    const engine::Vector2 place = engine::Interface::Current().Pointer().position;
    Play(0.25);
    EXPECT_TRUE(Gui().GetWindow<ui::MessageWindow>().IsOpen());
    Tap(place);
    Play(0.5);
    EXPECT_EQ(Account().Crystals(), crystals);
    // Takes the question away without an answer, so that the next pack's button can be reached.
    Gui().CloseAbove(Gui().GetWindow<ui::ShopScreen>());
    Play(0.5);
  }
}

TEST_F(Shop, HallMarksTheShopWhenNewGoodsArrive) {
  // Find and ActiveSelf serve here because the badge is also read while the shop hides the hall,
  // when it can't be looked up as something shown.
  const auto badge = [] { return Gui().Owner().Find("HallScreen/Shop/Sign/Badge")->ActiveSelf(); };
  EXPECT_TRUE(badge()) << "the badge isn't updated while the hall is hidden";
  Tap("Footer/Hall");
  WaitForState("MenuState");
  Play(0.4);
  EXPECT_FALSE(badge());
  // Moves the date to the moment when the time of the current goods runs out. The following 1.2
  // seconds let the hall notice.
  SetDate(Hero().Context().clock.Time() + Market().LeftTime());
  Play(1.2);
  EXPECT_TRUE(badge());
  TakeScreenshots("menu-new-goods");
}
