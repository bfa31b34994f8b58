/*
 * Takes the player through the windows that ask for money, crystals or a video, and checks that a
 * payment happens once or not at all. A test opens an offer directly, starts a payment with
 * Charge, or lets the hall bring up the offers by itself. The store is simulated: its allowance
 * and its result decide how it replies. In the tests of gold shortages, a counter raised by the
 * payment's callback tells how often the payment went through.
 */
#include "engine/ui/Interface.h"
#include "engine/ui/Panel.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/config/ShopRecords.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Payments.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/screens/offers/ShortageWindow.h"
#include "game/ui/screens/offers/SpecialOfferWindow.h"
#include "game/ui/screens/offers/WaitingWindow.h"
#include "game/ui/windows/Toast.h"
#include "services/LocalStore.h"
#include "services/Notifications.h"
#include "tests/journeys/support/HeroJourney.h"

using config::CurrencyEnum;

namespace {

// A hero at the windows that sell something for real money.
struct Offers : HeroJourney {
  // OffersInHall passes empty options instead, to do without the dungeon and the level given here.
  explicit Offers(const app::StartOptions& start = {.dungeon = 1, .level = 30}) : HeroJourney(start) {}
  void SetUp() override {
    HeroJourney::SetUp();
    // Enough for the purchases that are to succeed. The test of a refusal lowers it to 5.
    app::App::Service<services::LocalStore>().allowance = 1000;
    Hero().SetCompanionID("");  // otherwise, the shop sells no companions to the hero
    Open(app::Event::ShowEquipment, "EquipmentState");
  }

  static shop::Shop& Shop() { return app::Session<shop::Shop>(); }
  static shop::SpecialOffers& RunningOffers() { return app::Session<shop::SpecialOffers>(); }
  static const auto& Product(const char* id) { return app::App::Service<config::Tables>().specialShopProducts.At(id); }
  static int Crystals() { return app::App::SavedGame().Account().Crystals(); }

  // Spends gold that the hero doesn't have yet.
  void Charge(int price, int& bought) {
    app::Session<shop::Payments>().Charge({"gift", Hero().wallet, price, [&bought, price] {
                                             Hero().ChangeGold(-price, "gift");
                                             ++bought;
                                           }});
    WaitFor("ShortageWindow/Content/Buttons/Buy");
  }
  // Works for the store's question and also leaves time for what follows the answer, so callers
  // can check the result at once.
  void AnswerStore(const char* button) {
    WaitFor(std::string("MessageWindow/Content/Buttons/") + button);
    Play(0.3);
    Tap(std::string("MessageWindow/Content/Buttons/") + button);
    Play(0.5);
  }
};

// A player who starts the game normally, and goes from the hall into the dungeon.
struct OffersInHall : Offers {
  OffersInHall() : Offers({}) {}
  // Replaces the whole SetUp of Offers: no allowance is set, no companion is taken away, and the
  // equipment isn't opened.
  void SetUp() override { EnterLocation(); }
};

}  // namespace

TEST_F(Offers, GearSetIsBoughtOnceConfirmed) {
  const auto& set = Product("special_set_dwarf_tier5_2");
  Gui().ShowPopup<ui::SpecialOfferWindow>(set);
  WaitFor("SpecialOfferWindow/Content/Sheet/Buy");
  Play(0.4);
  TakeScreenshots("offer-set-full-price");
  Tap("SpecialOfferWindow/Content/Sheet/Refuse");
  Play(0.4);

  // StartNextOffer returns the offer that it has started, and null when none is left, which ends
  // the loop.
  while (RunningOffers().StartNextOffer()) {  // until all of them are discounted
  }
  Gui().ShowPopup<ui::SpecialOfferWindow>(set);
  WaitFor("SpecialOfferWindow/Content/Sheet/Buy");
  Play(0.4);
  TakeScreenshots("offer-set");
  Tap("SpecialOfferWindow/Content/Sheet/Buy");
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  Play(0.4);
  TakeScreenshots("store-question");
  // Refusing in the store must leave the offer itself open, because the next tap uses its Buy
  // button again.
  AnswerStore("Cancel");
  EXPECT_FALSE(Shop().special.WasProductBought(set.ID));

  Tap("SpecialOfferWindow/Content/Sheet/Buy");
  AnswerStore("Confirm");
  EXPECT_TRUE(Shop().special.WasProductBought(set.ID));
  EXPECT_FALSE(Gui().GetWindow<ui::SpecialOfferWindow>().IsOpen()) << "there is nothing left to sell";
  TakeScreenshots("offer-bought");
  EXPECT_TRUE(Gui().Owner().GetInSubtree<ui::Toast>()->Running()) << "doesn't say what has been bought";
}

TEST_F(Offers, CompanionOfferShowsItsBonuses) {
  for (const auto& [id, level] : {std::pair("companion_moth", 10), std::pair("companion_dragon_tier6", 20)}) {
    // The hero starts at level 30, so the experience is first lowered to that of level 10 and then
    // raised to that of level 20.
    Hero().OverrideExperience(static_cast<int>(Hero().Context().tables.levelingExperience.At(level)));
    Gui().ShowPopup<ui::SpecialOfferWindow>(Product(id));
    WaitFor("SpecialOfferWindow/Content/Sheet/Buy");
    Play(0.4);
    TakeScreenshots(std::string("offer-") + id);
  }
}

TEST_F(Offers, PurchaseCompletesAfterBuyingCrystalsAndGold) {
  int bought = 0;
  // The hero lacks 8200 gold and also the crystals to buy it. The first tap therefore only leads
  // on to a second shortage, and nothing is bought yet. The second tap goes to the store, and a
  // single confirmation there has to complete everything: the crystals, the gold and the waiting
  // payment.
  Charge(Hero().Gold() + 8200, bought);
  TakeScreenshots("shortage-gold");
  Tap("ShortageWindow/Content/Buttons/Buy");
  Play(0.4);
  TakeScreenshots("shortage-crystals");
  EXPECT_EQ(bought, 0);

  Tap("ShortageWindow/Content/Buttons/Buy");
  AnswerStore("Confirm");
  EXPECT_EQ(bought, 1);
  // Just the missing gold is bought: with 300 at the start, the price is 8500, and 300 + 8200 -
  // 8500 leaves 0.
  EXPECT_EQ(Hero().Gold(), 0);
  EXPECT_GT(Crystals(), 0) << "the pack holds more than was missing";
  EXPECT_FALSE(Gui().GetWindow<ui::ShortageWindow>().IsOpen());
}

TEST_F(Offers, DoubleTapPaysOnlyOnce) {
  // With these crystals, Buy pays for the gold at once, without a question from the store.
  app::App::SavedGame().Account().ChangeCrystals(100, "gift");
  int bought = 0;
  Charge(Hero().Gold() + 50, bought);
  Tap("ShortageWindow/Content/Buttons/Buy");
  EXPECT_EQ(bought, 1);
  const int crystals = Crystals();
  EXPECT_LT(crystals, 100);
  // Long enough for the tap on Buy not to count as the first half of the double tap that follows.
  Play(0.5);

  // The pointer still rests where Buy was, and where it will be again when Charge opens the
  // window. The tap after Charge is thus the second of a pair and must not pay. The same tap 0.4
  // seconds later does, which brings the counter to 2.
  Tap(engine::Input::Pointer());  // as if something was for sale there
  Charge(Hero().Gold() + 50, bought);
  Tap(engine::Input::Pointer());
  EXPECT_EQ(Crystals(), crystals) << "the second tap of a double tap doesn't pay";
  Play(0.4);
  Tap(engine::Input::Pointer());
  EXPECT_EQ(bought, 2);
}

// The run goes on behind the window, so the hero keeps finding gold.
TEST_F(Offers, NobodyHasToBuyGoldThatTheHeroHasFound) {
  int bought = 0;
  Charge(Hero().Gold() + 50, bought);
  // The hero lacks 50, so 49 still leave a shortage of 1 and the payment keeps waiting. The next
  // piece of gold has to complete it and close the window without any tap.
  Hero().ChangeGold(49, "found");
  Play(0.5);
  EXPECT_EQ(bought, 0);
  Hero().ChangeGold(1, "found");
  Play(0.5);
  EXPECT_EQ(bought, 1);
  EXPECT_FALSE(Gui().GetWindow<ui::ShortageWindow>().IsOpen());

  // The first payment took all the gold, so the whole price is missing.
  Charge(8200, bought);
  Tap("ShortageWindow/Content/Buttons/Buy");  // they lack the crystals for the gold, too
  Play(0.4);
  // The window is asking for crystals by now, but enough gold has to settle the payment from there
  // as well.
  Hero().ChangeGold(8200, "found");
  Play(0.5);
  EXPECT_EQ(bought, 2);
  EXPECT_FALSE(app::Session<shop::Payments>().HasWaiting());
}

TEST_F(Offers, VideoCoversASmallGoldShortage) {
  // Buying would be possible with these crystals, so the unchanged 100 further down shows that the
  // video alone has paid.
  app::App::SavedGame().Account().ChangeCrystals(100, "gift");
  int bought = 0;
  Charge(Hero().Gold() + 50, bought);
  TakeScreenshots("shortage-video");
  // Tells whether a button has the main style, by which the window puts one way of paying before
  // the others. The button is looked up on each call, because the window is closed and opened
  // again in between.
  const auto isMain = [](const char* button) {
    const engine::Object& buttons = *engine::FindShown("ShortageWindow/Content/Buttons");
    return buttons.Child(button).Need<engine::Panel>().Style() == engine::PanelStyle::Main;
  };
  EXPECT_TRUE(isMain("Video"));
  Tap("ShortageWindow/Content/Buttons/Video");
  Play(0.5);
  EXPECT_EQ(bought, 1);
  EXPECT_EQ(Crystals(), 100);
  EXPECT_FALSE(Gui().GetWindow<ui::ShortageWindow>().IsOpen());

  Charge(Hero().Gold() + 50, bought);
  EXPECT_TRUE(isMain("Buy")) << "there isn't another video yet";
  // Moves the date by exactly the time that is left until the next video. The open window has to
  // notice that by itself and put the video first again.
  SetDate(Hero().Context().clock.Time() + app::Session<shop::Advertisements>().insufficientGold.LeftTime());
  Play(0.5);
  EXPECT_TRUE(isMain("Video"));
}

TEST_F(Offers, ShopButtonDropsThePaymentAndOpensTheShop) {
  int bought = 0;
  Charge(Hero().Gold() + 50, bought);
  TakeScreenshots("shortage-shop");
  Tap("ShortageWindow/Content/Shop");
  EXPECT_EQ(app::App::FSM().StateName(), "ShopState");
  // A payment that was still waiting would go through as soon as the hero found enough gold.
  EXPECT_FALSE(app::Session<shop::Payments>().HasWaiting());
}

TEST_F(Offers, InputIsBlockedWhileTheStoreDoesntRespond) {
  // The store never replies, so the waiting window stays after the confirmation. Escape must not
  // close it, because the purchase is still undecided; only the passing of time does.
  app::App::Service<services::LocalStore>().result = services::SimulatedResult::Never;
  Gui().ShowPopup<ui::SpecialOfferWindow>(Product("companion_dragon_tier6"));
  WaitFor("SpecialOfferWindow/Content/Sheet/Buy");
  Tap("SpecialOfferWindow/Content/Sheet/Buy");
  AnswerStore("Confirm");
  TakeScreenshots("store-silent");
  Press(engine::Key::Escape);
  Play(0.5);
  EXPECT_TRUE(Gui().GetWindow<ui::WaitingWindow>().IsOpen());
  Play(60);
  EXPECT_FALSE(Gui().GetWindow<ui::WaitingWindow>().IsOpen()) << "the player isn't kept waiting for ever";
}

TEST_F(Offers, StoreDeclinesUnaffordablePurchaseWithAMessage) {
  app::App::Service<services::LocalStore>().allowance = 5;
  Gui().ShowPopup<ui::SpecialOfferWindow>(Product("special_set_dwarf_tier5_2"));
  WaitFor("SpecialOfferWindow/Content/Sheet/Buy");
  Tap("SpecialOfferWindow/Content/Sheet/Buy");
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  Play(0.5);
  TakeScreenshots("store-declined");
  // This Confirm only acknowledges the refusal, so the set must not count as bought afterwards.
  Tap("MessageWindow/Content/Buttons/Confirm");
  EXPECT_FALSE(Shop().special.WasProductBought("special_set_dwarf_tier5_2"));
}

TEST_F(Offers, ClosingTheStoreDialogDeclinesThePurchase) {
  Gui().ShowPopup<ui::SpecialOfferWindow>(Product("companion_dragon_tier6"));
  WaitFor("SpecialOfferWindow/Content/Sheet/Buy");
  Tap("SpecialOfferWindow/Content/Sheet/Buy");
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  // Takes the store's question away without an answer. That has to count as a refusal, or the
  // purchase would leave the player waiting.
  Gui().CloseAll();
  Play(0.5);
  EXPECT_FALSE(Shop().purchases.IsPlayerWaiting());
  EXPECT_FALSE(Shop().special.WasProductBought("companion_dragon_tier6"));
}

TEST_F(OffersInHall, HallShowsEachOfferOncePerSessionAndOnePerVisit) {
  // One point more than the table gives for level 30, so that the level is certainly reached.
  Hero().SetExperience(app::App::Service<config::Tables>().levelingExperience.At(30) + 1);
  Hero().UpdateLastSeenLevel();  // otherwise, the popup for the new level would come first
  SetDate({2026, 5, 4, 15});     // offers that end in the afternoon get a reminder
  app::App::FSM().ChangeState(app::State::Menu);
  WaitFor("SpecialOfferWindow/Content/Sheet/Refuse");
  Play(0.4);
  TakeScreenshots("offer-in-hall");
  const auto& reminders = app::App::Service<services::Notifications>().Planned();
  EXPECT_EQ(std::ranges::count(reminders, "offers_channel", &services::Notification::channel), 1);
  // Refuses the offer, goes to the equipment and comes back, which counts as a new visit to the
  // hall. It begins with a tap on Refuse, so an offer has to be open when it is called.
  const auto revisitHall = [this] {
    Tap("SpecialOfferWindow/Content/Sheet/Refuse");
    Play(1);
    EXPECT_FALSE(Gui().GetWindow<ui::SpecialOfferWindow>().IsOpen());
    app::App::FSM().ChangeState(app::State::Equipment);
    Play(0.5);
    app::App::FSM().ChangeState(app::State::Menu);
  };
  revisitHall();
  WaitFor("SpecialOfferWindow/Content/Sheet/Refuse");
  Play(0.4);
  revisitHall();
  Play(1);
  EXPECT_FALSE(Gui().GetWindow<ui::SpecialOfferWindow>().IsOpen()) << "there was one for a companion and one for gear";
  TakeScreenshots("menu-offers");
  Tap("Offers/Offer");
  WaitFor("SpecialOfferWindow/Content/Sheet/Refuse");
  // The day passes while the details are open. Both the window and the preview in the hall have to
  // disappear without a tap.
  SetDate(engine::DateTime::UtcNow() + std::chrono::days(1));
  Play(0.5);
  EXPECT_FALSE(Gui().GetWindow<ui::SpecialOfferWindow>().IsOpen()) << "the offer has ended";
  EXPECT_FALSE(Gui().Owner().Find("HallScreen/Offers/Offer")->Active());
}

TEST_F(OffersInHall, HallStopsShowingAnOfferThatTheHeroOutgrows) {
  const auto reach = [](int level) {
    Hero().SetExperience(app::App::Service<config::Tables>().levelingExperience.At(level) + 1);
  };
  // The maximum itself is already too high: one level below it the offer still starts, and on
  // reaching it both the preview and the open details have to vanish within 0.1 seconds.
  const config::SpecialProductsRow& moth = Product("companion_moth");
  reach(moth.LevelRequiredMax - 1);
  ASSERT_EQ(RunningOffers().StartNextOffer(), &moth);
  Hero().UpdateLastSeenLevel();  // otherwise, the popup for the new level would come first
  app::App::FSM().ChangeState(app::State::Menu);
  Play(0.5);
  // Kept as a reference, so that the same preview is checked before and after the hero's level
  // rises.
  const engine::Object& preview = *Gui().Owner().Find("HallScreen/Offers/Offer");
  EXPECT_TRUE(preview.Active());
  Tap("Offers/Offer");
  Play(0.5);
  const auto& details = Gui().GetWindow<ui::SpecialOfferWindow>();
  EXPECT_TRUE(details.IsOpen());
  reach(moth.LevelRequiredMax);
  Play(0.1);
  EXPECT_FALSE(preview.Active());
  EXPECT_FALSE(details.IsOpen());
}
