/*
 * Operates the equipment windows with taps and keys and checks what this does to the hero's weapon
 * slot, gold and damage. The setup dresses the hero, puts spare weapons in the bag and opens the
 * equipment screen, where each test begins. Tests act mostly through the windows but read the
 * results from the model and the session's combat stats, so both have to agree. Short plays
 * between the steps give windows time to appear or close before the next tap.
 */
#include "engine/core/Enumeration.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/combat/HeroStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/items/BetterGear.h"
#include "game/model/items/Workshop.h"
#include "game/presentation/texts/Localisation.h"
#include "game/ui/screens/items/HeroStatsWindow.h"
#include "game/ui/screens/items/ItemChangingWindow.h"
#include "game/ui/windows/Toast.h"
#include "tests/journeys/support/HeroJourney.h"

using config::GearTypeEnum;
using config::RarityEnum;
using model::Gem;

namespace {

struct Equipment : HeroJourney {
  // An experienced hero with gear in all slots, and more weapons in the bag.
  void SetUp() override {
    HeroJourney::SetUp();
    Hero().SetExperience(static_cast<int>(Hero().Context().tables.levelingExperience.At(34)));
    Hero().UpdateLastSeenLevel();  // no popup for it
    // The position in this list is the numeric value of the gear type, so the first rarity belongs
    // to type 0 and the last to type 6. Reordering the enumeration would give the rarities to
    // other slots.
    constexpr std::array rarities{RarityEnum::Rare, RarityEnum::Unique, RarityEnum::Rare,     RarityEnum::Rare,
                                  RarityEnum::Rare, RarityEnum::Unique, RarityEnum::Legendary};
    Hero().ChangeGold(1'000'000, "gift");
    for (size_t i = 0; i < rarities.size(); ++i)
      model::Workshop(Hero()).Wear(GiveGear(static_cast<GearTypeEnum>(i), rarities[i], 22));
    // These are not worn but stay in the bag, where the search for a better weapon finds them.
    for (const RarityEnum rarity : {RarityEnum::Legendary, RarityEnum::Unique, RarityEnum::Rare, RarityEnum::Common})
      GiveGear(GearTypeEnum::Weapon, rarity, 24);
    // Comes last, so that the screen opens on a hero who already has everything.
    Open(app::Event::ShowEquipment, "EquipmentState");
  }

  static model::GearSlot& Weapon() { return Hero().equipment.At(GearTypeEnum::Weapon); }
  // Writes one gem of each of four types straight into sockets 0 to 3, without unlocking or paying
  // for them. The slot must therefore have at least four sockets.
  static void FillWeapon(int gemLevel) {
    using enum Gem::GemTypeEnum;
    size_t socket = 0;
    for (const Gem::GemTypeEnum type : {VitalityStrength, VitalityDexterity, VitalityIntelligence, Strength})
      Weapon().sockets[socket++].socketedStone.SetValue(Items().GetGem(type, gemLevel));
  }
  static float Damage() { return app::Session<combat::HeroStats>().GetDamagePerSecond(); }
};

}  // namespace

TEST_F(Equipment, EquipmentScreenShowsAllStats) {
  TakeScreenshots("equipment");
  Tap("PlayerAttributes/More");
  Play(0.4);
  TakeScreenshots("equipment-more");
}

TEST_F(Equipment, DoubleClickDoesntCloseTheStats) {
  // The second tap follows after 10/60 to 15/60 of a second, that is about 0.17 to 0.25 seconds.
  for (int frames = 10; frames < 16; ++frames) {  // in one of them, the window has just appeared
    Tap("PlayerAttributes/More");
    // Kept as a position because the second tap must hit whatever is there by then, be it the
    // button or the new window.
    const engine::Vector2 place = engine::Interface::Current().Pointer().position;
    Play(frames / 60.0);
    Tap(place);
    Play(0.5);
    EXPECT_TRUE(Gui().GetWindow<ui::HeroStatsWindow>().IsOpen()) << frames;
    // Closes the window, so that the next round starts from the bare screen again.
    Press(engine::Key::Escape);
    Play(0.5);
  }
}

TEST_F(Equipment, EquippingABetterWeaponRaisesTheDamage) {
  const float before = Damage();
  Tap("Slots/Weapon");
  WaitFor("SlotInfoWindow/Content/Change");
  Play(0.3);
  TakeScreenshots("slot");
  Tap("SlotInfoWindow/Content/Change");
  WaitFor("ItemChangingWindow/Content/CurrentItem/Unequip");
  Play(0.3);
  TakeScreenshots("gear");
  // Has to be found before equipping: afterwards the piece is in the slot and no longer better
  // than what is worn.
  const auto best = model::BetterGear(Hero().inventory, Hero().equipment).Find(GearTypeEnum::Weapon);
  Tap("Card/Equip");
  // The same place again, where the card of another weapon may have moved up.
  Tap(engine::Input::Pointer());
  EXPECT_EQ(Weapon().Held(), best) << "a double click doesn't equip the next piece";
  EXPECT_GT(Damage(), before);

  Play(0.5);
  Tap("CurrentItem/Unequip");
  EXPECT_EQ(Weapon().Held(), nullptr);
  Play(0.3);
  TakeScreenshots("gear-empty");
  Press(engine::Key::Escape);
  WaitFor("SlotInfoWindow/Content/Change");
  Play(0.3);
  TakeScreenshots("slot-empty");
}

TEST_F(Equipment, GearSelectionShowsTheGemsOfTheSlot) {
  FillWeapon(3);
  // Opened directly instead of through the slot's window, since only the selection matters here.
  Gui().ShowPopup<ui::ItemChangingWindow>(GearTypeEnum::Weapon);
  WaitFor("CurrentItem/Unequip");
  Play(0.5);
  TakeScreenshots("gear-gems");
}

TEST_F(Equipment, SlotHasRoomForTheBestGems) {
  Tap("Slots/Weapon");
  WaitFor("SlotInfoWindow/Content/Change");
  EXPECT_FALSE(engine::FindShown("SlotInfoWindow/Content/GemsTitle")) << "a title above an empty column";
  // The slot's window is already open, so it has to notice the change by itself and add the title.
  FillWeapon(10);
  Play(0.3);
  EXPECT_TRUE(engine::FindShown("SlotInfoWindow/Content/GemsTitle"));
  TakeScreenshots("slot-gems");
}

// Names are longest in Russian, and values at the highest level.
TEST_F(Equipment, GearSelectionKeepsStatsAndValuesApart) {
  app::App::Service<presentation::Localisation>().ChangeLanguage("Russian");
  for (const auto& [name, slot] : engine::Members<GearTypeEnum>()) {
    GiveGear(slot, RarityEnum::Legendary, 50);
    Gui().ShowPopup<ui::ItemChangingWindow>(slot);
    Play(0.5);
    const auto& line =
        engine::FindShown("ItemChangingWindow/Content/Inventory/View/Things/Card/Lines/Bonus")->Need<engine::Element>();
    const auto& stat = line.Owner().Find("Name")->Need<engine::Label>();
    const auto& value = line.Owner().Find("Value")->Need<engine::Label>();
    // The name starts at the left and the value ends at the right of the line. A name at 0 that is
    // 120 wide ends at 120, and a value 60 wide that ends at 200 starts at 140, so the two stay
    // apart.
    EXPECT_LT(stat.LocalIn(line).x + stat.VisibleText().Size().x,
              value.LocalIn(line).MaxX() - value.VisibleText().Size().x)
        << stat.Text() << value.Text();
    // Otherwise the next round might find the line of this window instead of its own.
    Gui().CloseAll();
  }
}

TEST_F(Equipment, SocketCanBeUnlockedAndFilled) {
  Give(Items().GetGem(Gem::GemTypeEnum::Strength, 3));
  Give(Items().GetGem(Gem::GemTypeEnum::VitalityStrength, 2));
  Tap("Slots/Weapon");
  WaitFor("SlotInfoWindow/Content/Sockets/Socket0");
  const int gold = Hero().Gold();
  Tap("SlotInfoWindow/Content/Sockets/Socket0");
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  TakeScreenshots("socket-price");
  Tap("MessageWindow/Content/Buttons/Confirm");
  EXPECT_LT(Hero().Gold(), gold);
  ASSERT_TRUE(Weapon().sockets[0].wasUnlocked);

  Play(0.4);
  // The same tap that asked for a price before now opens the list of gems, because the socket is
  // unlocked.
  Tap("SlotInfoWindow/Content/Sockets/Socket0");
  WaitFor("GemsSelectionWindow/Content/List");
  Play(0.4);
  TakeScreenshots("sockets");
  // Measured after the unlocking, so that the gem alone accounts for the difference.
  const float before = Damage();
  Tap("Things/Gem");
  Play(0.1);
  Tap(engine::Interface::Current().Pointer().position);
  EXPECT_TRUE(engine::FindShown("SlotInfoWindow/Content/Sockets")) << "a double click only closes the list of gems";
  ASSERT_TRUE(Weapon().sockets[0].socketedStone.Value());
  EXPECT_GT(Damage(), before);
  Play(0.4);
  TakeScreenshots("socket-filled");
  // On a filled socket, a tap takes the gem out instead of opening the list.
  Tap("SlotInfoWindow/Content/Sockets/Socket0");
  EXPECT_FALSE(Weapon().sockets[0].socketedStone.Value());
  // Exact equality is intended: taking the gem out must leave no trace of its bonus.
  EXPECT_EQ(Damage(), before);
  const engine::Object& toast = Gui().Owner().GetInSubtree<ui::Toast>()->Owner();
  EXPECT_EQ(toast.Find("Content/Text")->Need<engine::Label>().Text(), "Back in your bag: Ruby")
      << "a toast tells players who only wanted to look at the gem";

  Play(0.4);
  Tap("SlotInfoWindow/Content/Sockets/Socket0");
  WaitFor("GemsSelectionWindow/Content/List");
  // With the list of gems on top, Enter goes on to the choice of another weapon, and the Escape
  // below has to leave both behind.
  Press(engine::Key::Enter);
  WaitFor("ItemChangingWindow/Content/Close");
  Press(engine::Key::Escape);
  Play(0.5);
  EXPECT_FALSE(engine::FindShown("GemsSelectionWindow/Content")) << "the gems have closed along with the slot";
}

TEST_F(Equipment, SharpeningASlotRaisesTheDamage) {
  // Worked out before anything is sharpened, so it is the price of the next step from the present
  // sharpness.
  const auto cost = model::ItemPrices(Hero().Context().tables).GetSharpening(Weapon());
  Tap("Slots/Weapon");
  WaitFor("SlotInfoWindow/Content/Sharp");
  Tap("SlotInfoWindow/Content/Sharp");
  WaitFor("Sharped/Sharp");
  Play(0.3);
  TakeScreenshots("sharpen-poor");
  for (const auto& stack : cost.stacks) {
    // The stacks of the price itself are enlarged and then given to the hero, so the price can't
    // be used for comparisons afterwards.
    stack->SetQuantity(10 * stack->Quantity());  // for several steps
    Hero().Gain(*stack, "gift");
  }
  Play(0.1);
  const int sharpness = Weapon().sharpness;
  const float before = Damage();
  Tap("Sharped/Sharp");
  EXPECT_EQ(Weapon().sharpness, sharpness + 1);
  EXPECT_GT(Damage(), before);
  Play(0.4);
  TakeScreenshots("sharpen");

  // Starting from zero makes the final sharpness equal to the number of taps.
  Weapon().sharpness = 0;
  for (int taps = 0; taps < 8; ++taps) {
    // Added before each tap, so that a tap can't fail for want of resources.
    model::Workshop(Hero()).AddResourcesToSharpenSlot(GearTypeEnum::Weapon);
    Tap("Sharped/Sharp");
    // Much shorter than the pauses elsewhere, so that the next tap comes while the window may
    // still be showing the last success.
    Play(0.15);
  }
  EXPECT_EQ(Weapon().sharpness, 8) << "each quick tap counts";
  Press(engine::Key::Escape);
  WaitFor("SlotInfoWindow/Content/Sharp");
}
