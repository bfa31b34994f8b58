/*
 * Plays through the bag as a player would: each test gives the hero gear or materials, opens the
 * inventory through the screens that lead there, taps, and then compares the hero's own data with
 * what the taps should have done. Items returned by GiveGear are the handles that tie both sides
 * together, since CellOf finds their cells on the screen and the hero's inventory lists the same
 * objects. Taps and short spells of Play alternate, because windows need time to appear or leave
 * before the next tap counts. Windows that ask a question are tested for both answers, or for
 * clicks that come too soon.
 */
#include "engine/input/Input.h"
#include "engine/ui/ScrollRect.h"
#include "game/app/Session.h"
#include "game/config/ItemRecords.h"
#include "game/model/items/Workshop.h"
#include "game/shop/Payments.h"
#include "game/ui/screens/items/AllItemOperationWindow.h"
#include "game/ui/screens/items/InventoryScreen.h"
#include "tests/journeys/support/HeroJourney.h"

using config::GearTypeEnum;
using config::RarityEnum;
using enum model::Resource::ResourceEnum;

namespace {

struct Inventory : HeroJourney {
  static ui::InventoryScreen& InventoryScreen() { return Gui().GetWindow<ui::InventoryScreen>(); }

  // The inventory is entered from the equipment screen, so both states are passed in this order,
  // and each Open names the state in which it should end.
  void OpenInventory() {
    Open(app::Event::ShowEquipment, "EquipmentState");
    Open(app::Event::ShowInventory, "InventoryState");
  }

  // The item must have a cell in the tab that is displayed now. ASSERT_TRUE leaves only this
  // function, which has to return void for that, so after a failure the calling test still goes
  // on.
  void Choose(const model::Item& item) {
    const engine::Object* cell = InventoryScreen().CellOf(item);
    ASSERT_TRUE(cell);
    // The cell was looked up before this pause and is tapped after it, so it has to outlive these
    // frames.
    Play(0.1);
    Tap(*cell);
    Play(0.3);
  }

  // Some of everything, as after a few runs.
  void FillBag() {
    engine::Random& random = Hero().Context().random;
    for (const auto rarity : config::Rarity::GetRarities()) {
      // The slots are random, so tests can rely on five pieces of each rarity, but not on a ring
      // or a weapon among them.
      for (int i = 0; i < 5; ++i) {
        const auto slot = Items().GetRandomGearType(random);
        GiveGear(slot, rarity, random.Next(15, 25));
      }
      for (const auto material : {Clothes, Leather, Wood, Metal}) Give(Items().GetResource(material, rarity, 7));
    }
    for (int level = 1; level < 4; ++level) Give(Items().GetGem(model::Gem::GemTypeEnum::Strength, level));
  }
};

}  // namespace

// While the player looks at their bag, the hero may still be fighting, so the screen refreshes at every kill.
TEST_F(Inventory, RefreshDoesntStopAListThatIsDrifting) {
  // Enough rings to make the list longer than its view; otherwise it couldn't drift.
  for (int i = 0; i < 40; ++i) GiveGear(GearTypeEnum::Ring, RarityEnum::Common);
  OpenInventory();
  Play(0.5);
  const auto& list = *InventoryScreen().Owner().GetInSubtree<engine::ScrollRect>();
  engine::Input::AddPointer({200, 350});
  engine::Input::AddPress(true);
  // Drags through 350, 330, 310, 290 and 270, one step per frame, and then lets go while the
  // pointer is still moving, which leaves the list with some speed.
  for (float y = 350; y > 250; y -= 20) {
    engine::Input::AddPointer({200, y});
    Frame();
  }
  engine::Input::AddPress(false);
  Frame();
  // Has the same effect on the screen as a kill: it refreshes in the next frame.
  Hero().Context().MarkChanged();
  Frame();
  // Read only after the refresh, so that the drift before it can't satisfy the check. A refresh
  // that stopped the list would leave both values equal.
  const float afterRefresh = list.Fraction();
  Play(0.1);
  EXPECT_GT(list.Fraction(), afterRefresh);
}

TEST_F(Inventory, WeaponCanBeEquippedFromTheBag) {
  const auto weapon = GiveGear(GearTypeEnum::Weapon, RarityEnum::Legendary);
  // Kept from before the change, because the slot holds another weapon afterwards.
  const auto weaker = Hero().equipment.At(GearTypeEnum::Weapon).Held();
  FillBag();
  Open(app::Event::ShowEquipment, "EquipmentState");
  Tap("Footer/Inventory");
  WaitForState("InventoryState");
  Play(0.4);
  TakeScreenshots("inventory");
  Choose(*weapon);
  TakeScreenshots("item-info");
  Tap("Buttons/Equip");
  EXPECT_EQ(Hero().equipment.At(GearTypeEnum::Weapon).Held(), weapon);
  Play(0.1);
  // Worn gear has no cell in the bag.
  EXPECT_FALSE(InventoryScreen().CellOf(*weapon));

  // Choose needs a cell for this weapon, so this also shows that the exchange put the old one into
  // the bag.
  Choose(*weaker);
  TakeScreenshots("item-info-weaker");
  Press(engine::Key::Enter);
  EXPECT_EQ(Hero().equipment.At(GearTypeEnum::Weapon).Held(), weapon) << "the game only recommends better gear";
}

// "Legendary · Off hand" is the longest line below the name of any gear, above all in Russian.
TEST_F(Inventory, LegendaryOffHandFitsBesideTheWornOne) {
  // Worn without the screen, so that the second piece has an equal one to be displayed beside it.
  model::Workshop(Hero()).Wear(GiveGear(GearTypeEnum::Offhand, RarityEnum::Legendary));
  const auto other = GiveGear(GearTypeEnum::Offhand, RarityEnum::Legendary);
  OpenInventory();
  Choose(*other);
  TakeScreenshots("item-beside-worn");
}

TEST_F(Inventory, RecyclingARingYieldsMaterials) {
  const auto ring = GiveGear(GearTypeEnum::Ring, RarityEnum::Rare);
  const int pieces = Hero().inventory.Count(), stacks = Hero().resources.Count();
  OpenInventory();
  Choose(*ring);
  Tap("Card/Buttons/Recycle");
  WaitFor("CraftResultWindow/Content/Agree");
  TakeScreenshots("recycled");
  Tap("CraftResultWindow/Content/Agree");
  EXPECT_EQ(Hero().inventory.Count(), pieces - 1);
  EXPECT_GT(Hero().resources.Count(), stacks);
}

TEST_F(Inventory, SellingLegendaryGearAsksForConfirmation) {
  const auto weapon = GiveGear(GearTypeEnum::Weapon, RarityEnum::Legendary);
  // Compares handles and not properties, so another legendary weapon wouldn't count. It looks into
  // the bag anew at each call.
  const auto isCarried = [&] { return std::ranges::count(Hero().inventory.Gears(), weapon) > 0; };
  OpenInventory();
  Choose(*weapon);
  Tap("Card/Buttons/Sell");
  WaitFor("MessageWindow/Content/Buttons/Cancel");
  TakeScreenshots("sell-legendary");
  Tap("MessageWindow/Content/Buttons/Cancel");
  EXPECT_TRUE(isCarried());
  // The question has to be gone before the next tap can reach the card, which stays open after
  // Cancel.
  Play(0.4);
  Tap("Card/Buttons/Sell");
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  Tap("MessageWindow/Content/Buttons/Confirm");
  EXPECT_FALSE(isCarried());
}

TEST_F(Inventory, OnlyDisplayedItemsLoseTheirNewMark) {
  // Unlike the items' own marks, this one is hidden while the player visits the inventory.
  const engine::Object& buttonMark = *Gui().Owner().Find("ScreenFrame/Footer/Inventory/Badge");
  Open(app::Event::ShowEquipment, "EquipmentState");
  GiveGear(GearTypeEnum::Ring, RarityEnum::Common);
  Play(0.1);
  EXPECT_FALSE(buttonMark.Active()) << "the hero wears a better one";
  GiveGear(GearTypeEnum::Ring, RarityEnum::Legendary);
  Play(0.1);
  EXPECT_TRUE(buttonMark.Active());
  Open(app::Event::ShowInventory, "InventoryState");
  EXPECT_FALSE(buttonMark.Active());
  Tap("Tabs/Weapons");
  EXPECT_EQ(Hero().inventory.newItems, 0);

  // Both arrive while the Weapons tab is open, so only the axe is displayed. Leaving the screen
  // then marks the axe as viewed, but not the amulet.
  const auto axe = GiveGear(GearTypeEnum::Weapon, RarityEnum::Common),
             amulet = GiveGear(GearTypeEnum::Amulet, RarityEnum::Legendary);
  Play(0.1);
  Open(app::Event::ShowEquipment, "EquipmentState");
  EXPECT_TRUE(axe->isViewedByPlayer);
  EXPECT_FALSE(amulet->isViewedByPlayer);
  EXPECT_TRUE(buttonMark.Active()) << "the inventory only showed weapons";
  // No tab is tapped in this visit, so the screen itself must choose one that displays the amulet.
  Open(app::Event::ShowInventory, "InventoryState");
  Open(app::Event::ShowEquipment, "EquipmentState");
  EXPECT_FALSE(buttonMark.Active()) << "this time, it showed the amulet, too";
}

TEST_F(Inventory, ButtonMarksGearFoundAfterAVisitAndLeadsToIt) {
  const engine::Object& buttonMark = *Gui().Owner().Find("ScreenFrame/Footer/Inventory/Badge");
  GiveGear(GearTypeEnum::Ring, RarityEnum::Common);
  OpenInventory();
  // Leaves the screen on a tab without gear. When the button is tapped later, the screen must
  // switch away from it, or the new ring would have no cell.
  Tap("Tabs/Resources");
  Open(app::Event::GoIntoBattle, "GameState");
  const auto ring = GiveGear(GearTypeEnum::Ring, RarityEnum::Legendary);
  Play(0.1);
  Open(app::Event::ShowEquipment, "EquipmentState");
  EXPECT_TRUE(buttonMark.Active());
  Tap("Footer/Inventory");
  WaitForState("InventoryState");
  Play(0.4);
  EXPECT_TRUE(InventoryScreen().CellOf(*ring));
}

TEST_F(Inventory, AllGearOfARarityCanBeSoldAtOnce) {
  FillBag();
  OpenInventory();
  const auto count = [](RarityEnum rarity) {
    return std::ranges::count(Hero().inventory.Gears(), rarity, [](const auto& gear) { return gear->Rarity(); });
  };
  const int gold = Hero().Gold();
  Tap("Main/Buttons/Sell");
  WaitFor("Rows/Block/Button");
  TakeScreenshots("sell-all");
  Tap("Rows/Block/Button");
  WaitFor("Buttons/Cancel");
  TakeScreenshots("sell-all-question");
  Tap("Buttons/Cancel");
  // Cancel sells nothing and returns to the list of rarities, where the same button can be tapped
  // again. The first row is the one for common gear, as the counts below confirm.
  EXPECT_GT(count(RarityEnum::Common), 0);
  Play(0.4);
  Tap("Rows/Block/Button");
  WaitFor("Buttons/Confirm");
  Tap("Buttons/Confirm");
  EXPECT_EQ(count(RarityEnum::Common), 0);
  EXPECT_GT(count(RarityEnum::Rare), 0);
  EXPECT_GT(Hero().Gold(), gold);
}

// The question moves away from the button that asks it.
TEST_F(Inventory, QuickClicksDontSellAllGear) {
  FillBag();
  OpenInventory();
  const int pieces = Hero().inventory.Count();
  for (const int rarity : {0, 1, 2, 3}) {
    Tap("Main/Buttons/Sell");
    WaitFor("Rows/Block/Button");
    Tap(*engine::FindShown("Content/Rows")->Child(rarity).Find("Button"));
    // Ten clicks, 0.15 seconds apart, all at the place of the row's button. If Confirm appeared
    // under the pointer, one of them would sell the gear.
    for (int clicks = 0; clicks < 10; ++clicks) {
      Play(0.15);
      Tap(engine::Input::Pointer());
    }
    EXPECT_EQ(Hero().inventory.Count(), pieces) << rarity;
    // The clicks may have left windows open, so each round goes back to the bare inventory.
    Gui().CloseAbove(Gui().GetWindow<ui::InventoryScreen>());
    Play(0.5);
  }
}

// The second click hits the darkened screen around the window.
TEST_F(Inventory, DoubleClickDoesntCloseTheWindowThatItOpens) {
  OpenInventory();
  Tap("Main/Buttons/Sell");
  const engine::Vector2 place = engine::Interface::Current().Pointer().position;
  // After 0.25 seconds, a click outside the window is still taken for the second half of a double
  // click. Half a second later, the same click closes it.
  Play(0.25);
  Tap(place);
  Play(0.5);
  const auto& window = Gui().GetWindow<ui::AllItemOperationWindow>();
  EXPECT_TRUE(window.IsOpen());
  Tap(place);
  EXPECT_FALSE(window.IsOpen()) << "a later click does close it";
}

TEST_F(Inventory, SellingAllGearWarnsAboutBetterPieces) {
  GiveGear(GearTypeEnum::Ring, RarityEnum::Common, 1);
  GiveGear(GearTypeEnum::Ring, RarityEnum::Rare, 50);
  GiveGear(GearTypeEnum::Weapon, RarityEnum::Rare, 1);
  OpenInventory();
  Tap("Main/Buttons/Sell");
  // Asks directly, without the buttons of the rows. The first question isn't answered before the
  // second, so the text is read from the topmost window.
  const auto question = [this](RarityEnum rarity) {
    Gui().GetWindow<ui::AllItemOperationWindow>().Ask(rarity);
    Play(0.4);
    return Gui().Top()->Owner().Find("Content/Description")->Need<engine::Label>().Text();
  };
  EXPECT_EQ(question(RarityEnum::Common), "Common: 1 piece will be sold.");
  // The ring of level 50 and the weapon of level 1 make two pieces, but only the ring beats what
  // the hero wears.
  EXPECT_EQ(question(RarityEnum::Rare), "Rare: 2 pieces will be sold.\nBetter than your current gear: 1.");
  TakeScreenshots("sell-all-better");
}

TEST_F(Inventory, AutoSaleIsSetForEachRarity) {
  OpenInventory();
  Tap("Main/Buttons/Auto");
  WaitFor("Options/Sell");
  Tap("Options/Sell");
  TakeScreenshots("auto-action");
  using model::AutoOperationLootSetting;
  // The choice belongs to the account and not to the hero. Rare gear must keep its default when
  // common gear is set to be sold.
  const AutoOperationLootSetting& setting = app::App::SavedGame().Account().autoOperationLootSetting;
  EXPECT_EQ(setting.GetSetting(RarityEnum::Common), AutoOperationLootSetting::ActionType::Sell);
  EXPECT_EQ(setting.GetSetting(RarityEnum::Rare), AutoOperationLootSetting::ActionType::None);
}

TEST_F(Inventory, AllMaterialCanBeUpgradedAtOnce) {
  const auto rags = Give(Items().GetResource(Clothes, RarityEnum::Common, 10));
  // Never given to the hero; it only tells Peek which material to count. The last comparison needs
  // a hero who starts without any linen.
  const auto linen = Items().GetResource(Clothes, RarityEnum::Rare, 1);
  const int ragsPerLinen = Hero().Context().tables.resourceTierUpgrade.At(RarityEnum::Rare).Result;
  // Whole upgrades only: at a rate of 4, for example, 10 rags would become 2 linen, and 2 rags
  // would remain.
  const int before = Hero().resources.Peek(*rags), upgraded = before / ragsPerLinen;
  Hero().ChangeGold(10000, "gift");
  OpenInventory();
  Tap("Tabs/Resources");
  Play(0.1);
  Choose(*Hero().resources.Cells()[0]->Held());
  TakeScreenshots("material");
  Tap("ResourceInfoWindow/Content/Upgrade");
  WaitFor("Buttons/All");
  Play(0.5);
  // Hits the place where Upgrade was tapped, now that the choice of amounts is open.
  Tap(engine::Input::Pointer());
  EXPECT_EQ(Hero().resources.Peek(*rags), before) << "more clicks on Upgrade don't pay yet";
  TakeScreenshots("material-upgrade");
  Tap("Buttons/All");
  WaitFor("CraftResultWindow/Content/Agree");
  EXPECT_EQ(Hero().resources.Peek(*rags), before - ragsPerLinen * upgraded);
  EXPECT_EQ(Hero().resources.Peek(*linen), upgraded);
  Tap("CraftResultWindow/Content/Agree");
  Play(0.4);
  TakeScreenshots("material-upgraded");
}

TEST_F(Inventory, ClosingTheShortageWindowDropsThePayment) {
  Open(app::Event::ShowEquipment, "EquipmentState");
  int bought = 0;
  const auto buy = [&bought](int price) {
    app::Session<shop::Payments>().Charge({"gift", Hero().wallet, price, [&bought] { ++bought; }});
  };
  // Exactly 120 more than the hero has, so the payment can't go through and the shortage window
  // opens.
  buy(Hero().Gold() + 120);
  WaitFor("ShortageWindow/Content/Close");
  Tap("ShortageWindow/Content/Close");
  // Now there is enough for the first price, too. If that payment were still waiting, it could go
  // through here, and the count would be 2.
  Hero().ChangeGold(1000, "gift");
  buy(1);
  EXPECT_EQ(bought, 1);
}
