/*
 * Lets a bot follow the tutorial to a named step, and then takes over to do what a real player
 * might: wait, tap twice, press a key, quit, restart or run out of gold. PlayUntilStep brings the
 * game to the step, TutorialBot::Target gives the object to press there, and CurrentStep tells
 * whether the lesson has moved on. Several tests count gifts, items or spending across a restart,
 * because a lesson must not be repeated. Others compare rectangles on the screen, so that the
 * tutorial's pictures don't cover what players need.
 */
#include <set>

#include "engine/render/device/Screen.h"
#include "engine/ui/Interface.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/items/ItemFactory.h"
#include "game/shop/Shop.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/screens/hud/NotificationsView.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/Toast.h"
#include "game/ui/windows/Window.h"
#include "tests/journeys/support/TutorialJourney.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/ReadOnlyFolder.h"

// Some steps have misspelt names, because saves and analytics contain them.
using Tutorial = TutorialJourney;

TEST_F(Tutorial, FollowingTheTutorialLeadsToItsEnd) {
  TakeScreenshotsOfSteps("tutorial");
  WaitForState("CharacterSelectionState");
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("TutorialEnded");
}

TEST_F(Tutorial, LessonsCanBeDoneWithKeys) {
  bot.usesKeys = true;
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("Tower.DefeatTheBoss");  // nothing has to be pressed after that
}

// The moth teaches new players. It must notice the window even if rounding leaves the edge of the screen uncovered.
TEST_F(Tutorial, MothGreetsThePlayerOnceNoWindowIsOpen) {
  // The documents are left unaccepted, so their window stays open until it is tapped below.
  AcceptLegalDocuments(false);
  WaitFor("GDPRWindow/Content/Accept");
  for (const float height : {720, 674}) {  // full screen, and a window below a title bar
    engine::Screen::Resize({1280, height});
    Play(1);
    EXPECT_FALSE(engine::FindShown("Screen/Mascot")) << height;
  }
  Tap("GDPRWindow/Content/Accept");
  Play(1);
  EXPECT_TRUE(engine::FindShown("Screen/Mascot"));
}

TEST_F(Tutorial, PlayersLearnTheFirstSkillWithOneClickAndLeaveWhenTheyLike) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("SkillUnlocking.PressUnlockButton");
  // The step can begin before there is something to press, so the test waits for the target before
  // using it.
  PlayUntil("hand at the skill", 5, [] { return TutorialBot::Target(); });
  EXPECT_EQ(Buttons(), std::vector{TutorialBot::Target()}) << "nobody goes on without the skill";
  Tap(*TutorialBot::Target());
  EXPECT_TRUE(Hero().EquippedSkills().at(1)) << "like every new skill, it gets a free button";
  // Twenty seconds without input show that the lesson doesn't push the player out of the skills
  // screen. Only the next tap leads back to the game.
  Play(20);
  EXPECT_EQ(State(), "SkillsState");
  Tap(*TutorialBot::Target());
  WaitForState("GameState");
}

// The button leads to the equipment screen, which the next step darkens except for one button. The key I would open the
// inventory there.
TEST_F(Tutorial, KeysAreBlockedWhileTheScreenIsDark) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("SkillUpgrading.PressEquipButtonForSkillUpgrade");
  PlayUntil("hand at the bag", 5, [] { return TutorialBot::Target(); });
  // The key is added in every frame, so it also arrives in the frame in which the screen changes.
  // The equipment screen must still be the one that is open afterwards.
  onFrame = [] { engine::Input::AddKey(engine::Key::I, true); };  // arrives together with the click, and after it
  Tap(*TutorialBot::Target());
  EXPECT_EQ(State(), "EquipmentState");
}

TEST_F(Tutorial, DoubleTapDoesntSkipTheNextStep) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("ItemSharpening.SlotInfoPressSharpButton");
  Tap(*TutorialBot::Target());
  Play(0.25);
  // The second tap lands where the first one did, half of a half second later, when the next step
  // may already have its own button under the pointer.
  Tap(engine::Input::Pointer());
  Play(0.25);
  EXPECT_EQ(TutorialBot::CurrentStep().id.name, "ItemSharpening.PressSharpButton") << "nothing has been sharpened yet";
}

// Below the buttons at which the hand points are the notices of chests and hatches, which only appear for a few
// seconds.
TEST_F(Tutorial, HandAndKeyDontHideWhatPlayersNeed) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  const auto isHandShown = [] { return engine::FindShown("Finger/Hand/Picture"); };
  bot.PlayUntilStep("SkillUnlocking.PressEquipmentButtonForUnlock");
  PlayUntil("hand at the bag", 5, isHandShown);
  const auto& notices = engine::FindShown("Notifications/Notices")->Need<engine::Element>();
  // Both rectangles must be in the same coordinates to be compared, so the key's is converted to
  // those of the notices. A width of 0 means that they don't overlap.
  const engine::Rect key = engine::FindShown("Finger/Key")->Need<engine::Element>().LocalIn(notices);
  EXPECT_EQ(key.Intersection(notices.Local()).width, 0);

  bot.PlayUntilStep("FitstBossFight.PressBossFightButton");
  PlayUntil("hand at the portal", 5, isHandShown);
  const auto& praise = engine::FindShown("KillingSpree")->Need<engine::Element>();
  const auto& hand = engine::FindShown("Finger/Hand/Picture")->Need<engine::Element>();
  // The hand is converted to the coordinates of the praise in the same way. Here a height of 0
  // shows that they don't overlap.
  EXPECT_EQ(hand.LocalIn(praise).Intersection(praise.Local()).height, 0) << "the player is praised for quick kills";

  bot.PlayUntilStep("Shop.PressIngameMenuButton");
  PlayUntil("hand at the door", 5, isHandShown);
  const auto corners = engine::FindShown("Notifications/Notices")->Need<engine::Element>().Corners();
  // The middles of the lower and the upper edge. The point a tenth of the way down from the top
  // stands for the first notice: with the top at 200 and the bottom at 100, it is at 190.
  const engine::Vector3 bottom = (corners[0] + corners[3]) / 2, top = (corners[1] + corners[2]) / 2;
  const engine::Vector3 first = top + (bottom - top) * 0.1f;
  EXPECT_FALSE(engine::FindShown("Finger/Hand/Picture")->Need<engine::Element>().Contains({first.x, first.y}));
}

TEST_F(Tutorial, LowLifeCallsForThePotionFromTheFirstBossOn) {
  const auto callsForPotion = [this] {
    // Sets the damage rather than adding to it, so 30% of life is left however often this is
    // called and whatever happened in between.
    Fighter().Stats().damageTaken = 0.7f * Fighter().Stats().MaximumLife();
    Play(0.1);
    return engine::FindShown("HealthBar/Urgent") != nullptr;
  };
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("FitstBossFight.DefeatTheBoss");
  // Waits until the hero is in the boss room and moving, since the step may begin before the fight
  // does.
  PlayUntil("boss fight", 10, [] { return Fighter().IsInBossRoom() && Fighter().IsMoving(); });
  EXPECT_TRUE(callsForPotion());

  bot.PlayUntilStep("ItemEquiping.PressEquipButtonForItemEquip");
  PlayUntil("hand at the bag", 5, [] { return engine::FindShown("Finger/Hand/Picture"); });
  EXPECT_TRUE(callsForPotion()) << "the lesson can wait";
}

TEST_F(Tutorial, PlayersMayClickTheEntranceItselfInsteadOfItsNotice) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("InteractiveItem.PressOnInteractiveItem");
  PlayUntil("hand at the notice", 60, [] { return TutorialBot::Target(); });
  const auto& notices = app::Session<ui::RunScreens>().Hud().View<ui::NotificationsView>();
  // Clicks the objects to which the notices belong, and not the notices, which must complete the
  // step just the same.
  for (const auto& object : notices.Objects()) object->OnClick();
  EXPECT_EQ(TutorialBot::CurrentStep().id.name, "Achievments.AwaitingLevel7");
}

// The lesson gives the player an item to recycle, and must find it even in a full bag.
TEST_F(Tutorial, RecyclingLessonSparesThePlayersGear) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("ItemRecycling.PressInventoryFooterButton");
  for (const auto& gear : Hero().inventory.Gears()) Hero().inventory.TakeByInstance(*gear);  // there may be such gloves
  const model::ItemFactory items(Hero().Context().tables);
  const auto weapon =
      items.GetGear(config::GearTypeEnum::Weapon, config::RarityEnum::Rare, 1, {Hero().playerClass, Hero().sex});
  // Forty copies crowd the bag before the lesson adds its own item.
  for (int i = 0; i < 40; ++i) Hero().Gain(weapon->Copy(), "found");
  // A snapshot from before the lesson's gift. One weapon is added to it below, to match the one
  // found during the lesson. At the end the bag must hold exactly these items in this order: the
  // gift is gone, and nothing of the player's is.
  auto found = Hero().inventory.Gears();
  bot.PlayUntilStep("ItemRecycling.SelectItem");
  Play(1);
  Hero().Gain(weapon, "found");  // in the run, which continues
  found.push_back(weapon);
  bot.PlayUntilStep("Craft.PressIngameEquipmentButtonForRecycling");
  EXPECT_EQ(Hero().inventory.Gears(), found);
}

TEST_F(Tutorial, RecyclingLessonGivesTheGlovesOnce) {
  bot.ChooseHero(config::PlayerClass::Drow);
  bot.PlayUntilStep("ItemRecycling.SelectItem");
  // Counted when the gift is already in the bag, so a second gift after the restart would raise
  // the number.
  const int count = Hero().inventory.Count();
  bot.RestartGame();
  bot.PlayUntilStep("ItemRecycling.SelectItem");
  EXPECT_EQ(Hero().inventory.Count(), count) << "the restart has repeated the lesson";
}

TEST_F(Tutorial, LessonsProvideWhatAPlayerWithoutGoldNeeds) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("SkillUnlocking.AwaitingLevel2");
  std::set<std::string> paid;
  const auto connection = Hero().Context().analytics.onResource.Connect(
      [&paid](std::string_view kind, int amount, const online::Reason& reason, auto&) {
        // Negative amounts are spending. The test's own withdrawals have the reason "wasted" and
        // are left out, so the set holds only what the lessons charge for.
        if (kind == "gold" && amount < 0 && reason.name != "wasted") paid.emplace(reason.name);
      });
  // Takes all gold and resources away whenever the bot acts between two lessons. Within a lesson
  // nothing is taken, or the hero would lose what the lesson has just provided.
  bot.beforeAction = [] {
    const bool isBetweenLessons = TutorialBot::CurrentStep().IsWaiting();
    if (!isBetweenLessons) return;
    Hero().ChangeGold(-Hero().Gold(), "wasted");
    while (Hero().resources.Count() > 0) Hero().resources.TakeByInstance(*Hero().resources.Cells()[0]->Held());
  };
  bot.PlayUntilStep("TutorialEnded");
  // Reaching the end isn't enough. The exact set also proves that these five payments were really
  // made, and no other kind.
  EXPECT_EQ(paid, (std::set<std::string>{"skill_upgrade", "in_game_payment", "sharp_item", "item_craft",
                                         "unlock_socket_item"}));
}

// Players can't refuse to buy something in this lesson. So it mustn't cost them anything, even if they are rich.
TEST_F(Tutorial, ShopLessonGivesItsPriceOnce) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("Shop.PressIngameMenuButton");
  // Makes the hero rich, so that a lesson which only topped up missing gold would give nothing and
  // fail the check below.
  Hero().ChangeGold(10'000, "gift");
  int given = 0;
  engine::Connection connection;
  onFrame = [&] {  // connects in each frame, because a restart creates a new hero
    // At the start and during a restart there may be no game or no chosen hero, and then there is
    // nothing to connect to.
    const bool hasHero = app::App::HasGame() && app::App::SavedGame().Account().IsHeroSelected();
    if (!hasHero) return;
    connection = Hero().Context().analytics.onResource.Connect(
        [&given](std::string_view, int amount, const online::Reason& reason, auto&) {
          if (reason.name.starts_with("tutorial_shop")) given += amount;
        });
  };
  bot.PlayUntilStep("Shop.SelectShopItemCard");
  EXPECT_EQ(given, 0) << "the player could still spend it elsewhere, and would get it again";
  bot.PlayUntilStep("Shop.ClosePopup");
  // The gift equals the lowest price of the first product on the market, so the purchase leaves
  // the player's own gold untouched.
  EXPECT_EQ(given, app::Session<shop::Shop>().market.GetProducts().front().LowestPrice());

  // Starts the count anew, so that anything above 0 after the restart would be a second gift.
  given = 0;
  bot.RestartGame();
  bot.PlayUntilStep("ItemSharpening.AwaitingLevel10Menu");
  EXPECT_EQ(given, 0) << "the restart has repeated the lesson";
}

TEST_F(Tutorial, LessonLightsTheSignOfAPlaceInTheHall) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("Shop.PressShopButton");
  PlayUntil("light on the shop", 5, [] { return TutorialBot::Target(); });
  Play(0.5);
  TakeScreenshots("lesson-shop");
  Tap("HallScreen/Shop/Sign");
  WaitForState("ShopState");
}

TEST_F(Tutorial, PlayersWhoDontQuitAfterAllCanGoOnWithTheLesson) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("Shop.PressShopButton");
  PlayUntil("light on the shop", 5, [] { return TutorialBot::Target(); });
  ui::AskToQuit(Gui());
  WaitFor("MessageWindow/Content/Buttons/Cancel");
  TakeScreenshots("lesson-quit");
  Tap("MessageWindow/Content/Buttons/Cancel");
  // The target must come back by itself once the question is closed, with the step unchanged.
  PlayUntil("light on the shop", 5, [] { return TutorialBot::Target(); });
  EXPECT_EQ(TutorialBot::CurrentStep().id.name, "Shop.PressShopButton");
}

// The question uses the same window as the message.
TEST_F(Tutorial, HandComesBackAfterTheQuitQuestionHasCoveredAMessage) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("Shop.PressIngameMenuButton");
  Gui().ShowNotice("Something went wrong.");
  Play(1);
  ui::AskToQuit(Gui());
  WaitFor("MessageWindow/Content/Buttons/Cancel");
  Tap("MessageWindow/Content/Buttons/Cancel");
  Play(0.5);
  // Cancelling closed only the question. This tap works only if the covered message is shown
  // again, and the hand has to wait until that is closed too.
  Tap("MessageWindow/Content/Buttons/Confirm");  // the message is back
  PlayUntil("hand at the door", 5, [] { return TutorialBot::Target(); });
}

TEST_F(Tutorial, LessonGoesOnWithItsQuestionAfterTheOneWhetherToQuit) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("Socceting.ConfirmSocceting");
  PlayUntil("hand at the question", 5, [] { return TutorialBot::Target(); });
  ui::AskToQuit(Gui());
  Play(0.5);
  // While the quit question is open, the hand must not point at it as if it were the lesson's own.
  EXPECT_FALSE(TutorialBot::Target());
  Tap("MessageWindow/Content/Buttons/Cancel");
  PlayUntil("hand at the question", 5, [] { return TutorialBot::Target(); });
  bot.PlayUntilStep("Socceting.SelectUnlockedGemSoccet");
}

TEST_F(Tutorial, CraftingLessonStaysAffordableIfTheHeroReachesALevel) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("Craft.PressCraftButton");
  // Lifts the hero to the next level after the lesson has prepared the crafting, but before the
  // button is pressed.
  Hero().SetExperience(static_cast<int>(Hero().Context().tables.levelingExperience.At(Hero().Level() + 1)));
  Play(1);
  Tap(*TutorialBot::Target());
  Play(1);
  EXPECT_TRUE(engine::FindShown("CraftResultWindow"));
}

TEST_F(Tutorial, NotificationsDontCoverTheTextOfALesson) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("FitstBossFight.PressBossFightButton");
  // Pressing the key of an empty slot brings up a toast, which is then compared with the bubble in
  // the bubble's coordinates.
  Press(engine::Key::Digit3);  // no skill there
  Play(0.5);
  const auto& bubble = engine::FindShown("Mascot/Bubble")->Need<engine::Element>();
  const auto* notification = engine::World::Current().All<ui::Toast>().front();
  EXPECT_FALSE(bubble.Local().Overlaps(notification->Owner().Find("Content")->Need<engine::Element>().LocalIn(bubble)));
}

TEST_F(Tutorial, TutorialScrollsSurviveARestart) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("FitstBossFight.AwaitingLevel3");
  Hero().SetScrolls(3);
  bot.RestartGame();
  WaitForState("GameState");
  EXPECT_EQ(Hero().Scrolls(), 3);
}

// The first lessons also give heroes a second skill, their first boss and gear.
TEST_F(Tutorial, EachHeroTakesTheFirstLessonsUnlessAnotherHasFinishedThemAll) {
  // Restarts with the dwarf and tells at which step that hero's tutorial stands. It leaves the
  // dwarf in play, so the test has to restart with the drow before going on.
  const auto stepOfDwarf = [this] {
    Restart({.hero = config::PlayerClass::Dwarf});
    WaitForState("GameState");
    return TutorialBot::CurrentStep().id.name;
  };
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("SkillUnlocking.AwaitingLevel2");
  Restart({.hero = config::PlayerClass::Drow});
  bot.PlayUntilStep("SkillUpgrading.AwaitingLevel5Ingame");
  // The drow is ahead but hasn't finished the first lessons, so the dwarf is still at the step
  // where he stopped.
  EXPECT_EQ(stepOfDwarf(), "SkillUnlocking.AwaitingLevel2");
  Restart({.hero = config::PlayerClass::Drow});
  bot.PlayUntilStep("InteractiveItem.AwaitingLevel6");
  // Now the drow has finished them, and the dwarf skips ahead to the same step.
  EXPECT_EQ(stepOfDwarf(), "InteractiveItem.AwaitingLevel6");
}

// No quest of the new day is complete yet.
TEST_F(Tutorial, TutorialContinuesIfTheDayEndsBeforeTheQuestLesson) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("Achievments.PressAchievementsButton");
  // Moves the clock on by a day between reaching the step and continuing, so the bot has to finish
  // the lesson with new quests.
  SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
  bot.PlayUntilStep("Shop.PressIngameMenuButton");
}

TEST_F(Tutorial, NewPlayersAreWarnedThatNothingIsSaved) {
  WaitForState("CharacterSelectionState");
  const std::filesystem::path folder = app::App::SavedGame().Folder();
  const std::string button = "MessageWindow/Content/Buttons/Confirm";
  // Quits before the folder becomes read-only, and returns the lock to the caller. The folder
  // stays read-only for as long as the caller keeps that object.
  const auto restartLocked = [&] {
    Quit();
    ExpectLog("nothing will be saved");
    auto locked = std::make_unique<ReadOnlyFolder>(folder);
    Restart();
    return locked;
  };
  auto locked = restartLocked();
  WaitFor(button);
  Play(0.5);
  TakeScreenshots("first_readonly");
  Tap(button);
  // Makes the folder writable again, so that the chosen hero can be saved and the next restart
  // leads into a run instead of the selection.
  locked.reset();
  bot.ChooseHero(config::PlayerClass::Dwarf);
  WaitForState("GameState");
  Play(5);

  locked = restartLocked();
  WaitForState("GameState");
  WaitFor(button);
  Play(0.5);
  TakeScreenshots("run_readonly");
  Tap(button);
  Play(5);
  // Five seconds after the warning was confirmed, it must not have come back.
  EXPECT_EQ(TopWindow(), nullptr) << "once is enough";
}
