/*
 * Plays the lessons for new players and checks what the game permits at chosen steps. A test picks
 * the hero's class first, because LearnUntil then follows the lessons from there up to a named
 * step. At that step it looks at the buttons, the state or the hero's belongings.
 * NewPlayer::Target gives the button that the lesson wants pressed, and NewPlayer::Now the step
 * that is running.
 */
#include "engine/ui/Button.h"
#include "game/model/items/ItemFactory.h"
#include "tests/journeys/support/Learning.h"

using Lessons = Learning;

TEST_F(Lessons, LeadWhoeverFollowsThemToTheirEnd) {
  TakePicturesInto("lessons");
  player.ChooseHero(config::PlayerClass::Dwarf);
  player.LearnUntil("TutorialEnded");
}

// A player who could close the window now, or buy something, would go into battle without the first skill.
TEST_F(Lessons, LeaveNothingElseToPressWhereTheFirstSkillIsTaken) {
  player.ChooseHero(config::PlayerClass::Dwarf);
  player.LearnUntil("SkillUnlocking.PressEquipButton");
  // Comparing the whole list fails on any second button that can be pressed, not only on a missing
  // target.
  EXPECT_EQ(Buttons(), std::vector{NewPlayer::Target()});
}

TEST_F(Lessons, LetNoQuickKeySlipPastTheDark) {
  player.ChooseHero(config::PlayerClass::Dwarf);
  player.LearnUntil("ItemEquiping.PressEquipButtonForItemEquip");
  Tap(*NewPlayer::Target());
  // Pressed right after the tap, without any Play between them, to catch a key that gets through
  // while the lesson moves on.
  Press(engine::Key::I);
  EXPECT_EQ(State(), "EquipmentState");
}

// The lesson provides an item for this, at the end of a long list.
TEST_F(Lessons, TakeNothingApartThatThePlayerHasFound) {
  player.ChooseHero(config::PlayerClass::Dwarf);
  player.LearnUntil("ItemRecycling.PressInventoryFooterButton");
  const model::ItemFactory items(Hero().Context().stuff);
  for (int i = 0; i < 40; ++i)
    Hero().Gain(
        items.GetGear(config::GearTypeEnum::Weapon, config::RarityEnum::Rare, 1, {Hero().Class, Hero().Sex}, false, {}),
        "found");
  // Taken after the loop, so that the 40 weapons are in it. The lesson may add its own item later,
  // but has to use up that one and leave the rest in the same order.
  const auto found = Hero().Inventory.Gears();
  player.LearnUntil("ItemRecycling.Summary");
  EXPECT_EQ(Hero().Inventory.Gears(), found);
}

TEST_F(Lessons, FindThePortalAsOpenAsItWasAtTheNextStart) {
  player.ChooseHero(config::PlayerClass::Dwarf);
  player.LearnUntil("FitstBossFight.AwaitingLevel3");
  player.ComeBack();
  WaitForState("GameState");
  EXPECT_GT(Hero().CurrentScrolls, 0);
}

// No quest of the new day is complete yet.
TEST_F(Lessons, GoOnThoughTheDayEndsBeforeTheQuestsAreOpened) {
  player.ChooseHero(config::PlayerClass::Dwarf);
  player.LearnUntil("Achievments.PressAchievementsButton");
  // Counts from the hero's own clock, so the day changes at whatever time the test runs.
  SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
  player.LearnUntil("Shop.PressIngameMenuButton");
}

TEST_F(Lessons, TakeTheBackKeyWhereAWindowIsToBeClosed) {
  player.ChooseHero(config::PlayerClass::Drow);
  player.LearnUntil("ItemSelling.AwaitingReturnEquipment");
  Play(1);
  Press(engine::Key::Escape);
  Play(1);
  EXPECT_EQ(NewPlayer::Now().name, "ItemSelling.PressInventoryFooterButton");
}

TEST_F(Lessons, DontAskAgainForTheElementThatIsStillChosen) {
  player.ChooseHero(config::PlayerClass::Drow);
  player.LearnUntil("SkillUnlocking.PressUnlockButton");
  Play(1);
  Press(engine::Key::Escape);
  Play(1);
  EXPECT_EQ(NewPlayer::Now().name, "SkillUnlocking.PressEquipmentButtonForUnlock");
  Press(engine::Key::I);
  Play(1);
  EXPECT_EQ(NewPlayer::Now().name, "SkillUnlocking.PressUnlockButton");
}

TEST_F(Lessons, ShutTheWayToTheGearUntilASkillIsBetter) {
  player.ChooseHero(config::PlayerClass::Drow);
  player.LearnUntil("SkillUpgrading.SelectSkillCardOrPressUpgrade");
  const auto answers = [](const char* screen) { return engine::FindShown(screen)->Need<engine::Button>().Answers(); };
  Play(1);
  // One button that answers is already too much here, while after the summary both have to answer:
  // hence "or" here and "and" below.
  EXPECT_FALSE(answers("Footer/Equipment") || answers("Footer/Inventory"));
  player.LearnUntil("SkillUpgrading.Summary");
  EXPECT_TRUE(answers("Footer/Equipment") && answers("Footer/Inventory"));
}
