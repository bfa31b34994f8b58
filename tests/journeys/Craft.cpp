/*
 * Plays through crafting gear, upgrading and merging gems, and putting a gem into a socket. The
 * fixture gives the hero plenty of gold, and each test adds the materials or gems it needs
 * straight to the model. Then it taps through the screens as a player would, and compares the
 * hero's inventory, gold and resources with what they were before. Several screens are only
 * reached through others, so the order of the events and taps matters.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/items/Workshop.h"
#include "game/ui/screens/craft/GemsSelectionWindow.h"
#include "game/ui/windows/Toast.h"
#include "tests/journeys/support/HeroJourney.h"

using config::AttributeEnum;
using config::GearTypeEnum;
using config::RarityEnum;
using model::Gem;

namespace {

// A hero with gold and materials.
struct Craft : HeroJourney {
  void SetUp() override {
    HeroJourney::SetUp();
    Hero().ChangeGold(500000, "gift");
  }

  static void GiveGems(Gem::GemTypeEnum type, int level, int amount) {
    const auto gems = Items().GetGem(type, level);
    gems->SetQuantity(amount);
    Give(gems);
  }
  // Gives the materials for a piece, and returns what it costs.
  static model::ItemPrices::Resources GiveMaterialsFor(GearTypeEnum slot, RarityEnum rarity = RarityEnum::Rare) {
    // The price depends on the hero's level at this moment. Only the stacks are handed over. The
    // gold in the result is for the caller to compare or to provide.
    const model::ItemPrices itemPrices(Hero().Context().tables);
    auto cost = itemPrices.GetCraftingCost(slot, rarity, Hero().Level());
    for (const auto& stack : cost.stacks) Give(stack);
    return cost;
  }
  // Opens the first gem in the bag.
  void ChooseGem() {
    Open(app::Event::ShowEquipment, "EquipmentState");
    Open(app::Event::ShowInventory, "InventoryState");
    Tap("Tabs/Resources");
    Play(0.1);
    Tap("Things/Cell");
  }
  // A gem made on the spot serves as the key: type and level decide which stack is counted.
  static int CountGems(Gem::GemTypeEnum type, int level) { return Hero().resources.Peek(Gem(type, level)); }

  void AcceptResult(const char* screenshot) {
    WaitFor("CraftResultWindow/Content/Agree");
    TakeScreenshots(screenshot);
    Tap("CraftResultWindow/Content/Agree");
    Play(0.4);
  }
};

}  // namespace

TEST_F(Craft, GearIsCraftedFromMaterials) {
  const auto cost = GiveMaterialsFor(GearTypeEnum::Weapon);
  Open(app::Event::ShowEquipment, "EquipmentState");
  Tap("Footer/Hall");
  WaitForState("MenuState");
  Open(app::Event::ShowCraft, "CraftState");
  const auto& button = Gui().Owner().Find("CraftScreen/Content/Chosen/Craft")->Need<engine::Button>();
  TakeScreenshots("craft-lacking");
  Tap("Tabs/Rare");
  Play(0.1);
  const auto pictureAlpha = [](const char* cell) { return engine::FindShown(cell)->Need<engine::Group>().Alpha(); };
  // The cards show at a glance what can be made: full alpha if the materials are there, less if
  // they aren't.
  EXPECT_EQ(pictureAlpha("Cards/Weapon/Cell"), 1);
  EXPECT_LT(pictureAlpha("Cards/Helmet/Cell"), 1) << "the hero has no materials for it";
  Tap("Tabs/Common");
  Play(0.1);
  EXPECT_FALSE(button.CanBePressed());
  // A copy, because the same button gives another reason as soon as the next tab is open.
  const std::string whyNotCommon = button.DisabledReason();
  Tap("Tabs/Unique");
  Play(0.1);
  EXPECT_NE(button.DisabledReason(), whyNotCommon) << "only finer materials can be made from plainer ones";

  Tap("Tabs/Rare");
  Tap("Cards/Weapon");
  Play(0.2);
  TakeScreenshots("craft");
  // Read after the materials were given and right before the tap, so that the differences below
  // come from crafting alone.
  const int gold = Hero().Gold(), pieces = Hero().inventory.Count();
  Tap("Chosen/Craft");
  AcceptResult("craft-result");
  EXPECT_EQ(Hero().inventory.Count(), pieces + 1);
  EXPECT_EQ(Hero().Gold(), gold - cost.gold);
  // The hero was given exactly the materials for one piece, so nothing may be left over.
  EXPECT_EQ(Hero().resources.Count(), 0);

  // Without gold, the player can pay the rest in crystals. While they are asked, the hero reaches a new level.
  for (const auto& stack : cost.stacks) Give(stack);
  // ChangeGold takes a difference, so this leaves exactly 0.
  Hero().ChangeGold(-Hero().Gold(), "gift");
  app::App::SavedGame().Account().ChangeCrystals(1000, "gift");
  Play(0.1);
  Tap("Chosen/Craft");
  // One point more than the table asks for the next level. As the price depends on the level, it
  // would be another one if it were worked out again after the question.
  Hero().SetExperience(static_cast<int>(Hero().Context().tables.levelingExperience.At(Hero().Level() + 1)) + 1);
  WaitFor("LevelUpWindow/Content/Confirm");
  Tap("LevelUpWindow/Content/Confirm");
  WaitFor("ShortageWindow/Content/Buttons/Buy");
  Tap("ShortageWindow/Content/Buttons/Buy");
  EXPECT_EQ(Hero().inventory.Count(), pieces + 2) << "a new level doesn't change what the player has paid for";
}

TEST_F(Craft, PlayersWhoHammerOnEnterCraftPieceAfterPieceButNeitherBuyGoldNorUseAPresent) {
  // Materials for 1 + 2 * 2 = 5 pieces. Two rounds use up four sets, and the fifth makes sure that
  // gold is what runs out, even at the end of the second round.
  const int price = GiveMaterialsFor(GearTypeEnum::Weapon).gold;
  constexpr int affordable = 2;
  for (int piece = 0; piece < 2 * affordable; ++piece) GiveMaterialsFor(GearTypeEnum::Weapon);
  app::App::SavedGame().Account().ChangeCrystals(1000, "gift");
  Open(app::Event::ShowEquipment, "EquipmentState");
  Tap("Footer/Hall");
  WaitForState("MenuState");
  Open(app::Event::ShowCraft, "CraftState");
  Tap("Tabs/Rare");
  Tap("Cards/Weapon");
  Play(1);
  for (const int missing : {price, 1}) {  // a present only pays for small amounts
    // Sets the gold to 3 * price - missing, whatever the hero had. With a price of 100, that is
    // 200 in the first round, where the third piece lacks its whole price, and 299 in the second,
    // where it lacks 1.
    Hero().ChangeGold((affordable + 1) * price - missing - Hero().Gold(), "gift");
    const int pieces = Hero().inventory.Count();
    // 60 presses are far more than two pieces need. The rest of them fall on the question about
    // the lacking gold, where Enter must not buy anything.
    for (int press = 0; press < 60; ++press) {
      Press(engine::Key::Enter);
      Play(0.2);
    }
    EXPECT_EQ(Hero().inventory.Count(), pieces + affordable) << missing;
    EXPECT_EQ(engine::FindShown("ShortageWindow/Content/Buttons/Video") != nullptr, missing == 1);
    EXPECT_EQ(app::App::SavedGame().Account().Crystals(), 1000);
    // Closes the question, so that the next round starts on the craft screen again.
    Press(engine::Key::Escape);
    Play(1);
  }
}

TEST_F(Craft, GemUpgradeCanFailWithoutLosingTheGem) {
  // Peek leaves the coming roll where it is and Take moves on to the next. So the loop ends with a
  // roll of at least 0.9 waiting for the first attempt. The key names the level that the upgrade
  // leads to.
  while (Hero().rolls.Peek("gem Strength 10").NextDouble() < 0.9)
    Hero().rolls.Take("gem Strength 10");  // bad luck first
  GiveGems(Gem::GemTypeEnum::Strength, 9, 1);
  ChooseGem();
  WaitFor("GemInfoWindow/Content/Buttons/Upgrade");
  TakeScreenshots("gem-info");
  Tap("GemInfoWindow/Content/Buttons/Upgrade");
  WaitFor("GemUpgradeWindow/Content/Buttons/Upgrade");
  TakeScreenshots("gem-upgrade");

  int taps = 0;
  for (; CountGems(Gem::GemTypeEnum::Strength, 10) == 0; ++taps) {
    // A failed attempt must leave the gem as it was, neither lost nor lowered.
    ASSERT_EQ(CountGems(Gem::GemTypeEnum::Strength, 9), 1);
    ASSERT_LT(taps, 50) << "players who keep tapping want to try again";
    // Attempts cost gold, so it is topped up before each one. Otherwise the loop could end up at a
    // question about gold.
    Hero().ChangeGold(5000000, "gift");
    Tap("GemUpgradeWindow/Content/Buttons/Upgrade");
    Play(0.1);
    if (taps == 0) TakeScreenshots("gem-failure");
  }
  // A success at the first tap would leave taps at 1. Failing once and then succeeding makes it 2.
  EXPECT_GT(taps, 1);
  Play(0.4);
  EXPECT_FALSE(Gui().Owner().GetInSubtree<ui::Toast>()->Running()) << "still says that it failed";
  AcceptResult("gem-result");
  TakeScreenshots("gem-highest");
  EXPECT_TRUE(engine::FindShown("InventoryScreen/Content/Main/List/View/Things/Cell/Chosen"))
      << "the new gem is selected";
  EXPECT_EQ(CountGems(Gem::GemTypeEnum::Strength, 9), 0);
}

TEST_F(Craft, GemsAreMergedInPairs) {
  GiveGems(Gem::GemTypeEnum::Dexterity, 1, 3);
  GiveGems(Gem::GemTypeEnum::Vitality, 1, 5);
  ChooseGem();
  WaitFor("GemInfoWindow/Content/Buttons/Merge");
  Tap("GemInfoWindow/Content/Buttons/Merge");
  WaitFor("GemUpgradeWindow/Content/Buttons/MakeAll");
  Play(0.4);  // a tap right after the last one would be ignored
  TakeScreenshots("gem-merging");
  Tap("GemUpgradeWindow/Content/Buttons/MakeAll");
  AcceptResult("gem-merged");
  // Each pair takes one gem of both kinds, so 3 and 5 make min(3, 5) = 3 merged gems, and 5 - 3 =
  // 2 of the more common kind remain.
  EXPECT_EQ(CountGems(Gem::GemTypeEnum::VitalityDexterity, 1), 3);
  EXPECT_EQ(CountGems(Gem::GemTypeEnum::Vitality, 1), 2);

  // No Dexterity gem is left for another pair, so the same window now answers with a message.
  Tap("GemUpgradeWindow/Content/Buttons/Upgrade");
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  TakeScreenshots("gem-missing");
}

TEST_F(Craft, SocketedGemRaisesItsAttribute) {
  // Unlocked in the model, because this test is about the gem and not about paying for the socket.
  Hero().equipment.At(GearTypeEnum::Weapon).sockets[1].Unlock();
  Open(app::Event::ShowEquipment, "EquipmentState");
  Tap("Slots/Weapon");
  WaitFor("SlotInfoWindow/Content/Sockets/Socket1");
  Tap("SlotInfoWindow/Content/Sockets/Socket1");
  Play(0.4);
  EXPECT_FALSE(Gui().GetWindow<ui::GemsSelectionWindow>().IsOpen()) << "there is no gem to choose";
  TakeScreenshots("gems-none");

  // One gem of each type. The test taps the first one in the window and relies on that being
  // Strength.
  for (const auto& [name, type] : engine::Members<Gem::GemTypeEnum>()) GiveGems(type, 3, 1);
  // Asks the fighter in the dungeon and not the equipment, so the gem must have reached the stats
  // that count in a fight.
  const auto strength = [] { return Fighter().Stats().GetAttributeValue(AttributeEnum::Strength, Hero().Level()); };
  const float before = strength();
  Tap("SlotInfoWindow/Content/Sockets/Socket1");
  WaitFor("Things/Gem");
  TakeScreenshots("gems");
  Tap("Things/Gem");
  Play(0.4);
  EXPECT_EQ(Hero().equipment.At(GearTypeEnum::Weapon).sockets[1].socketedStone.Value()->gemType,
            Gem::GemTypeEnum::Strength);
  EXPECT_GT(strength(), before);
  EXPECT_FALSE(Gui().GetWindow<ui::GemsSelectionWindow>().IsOpen());
}
