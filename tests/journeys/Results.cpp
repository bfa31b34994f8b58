/*
 * Checks what players see and can do when a fight ends: victory, level-up, defeat, death and a
 * lost connection. Each test starts in a dungeon and gets to a result either by raising an event
 * of the state machine or by changing the health of the hero or boss. It then taps through the
 * windows and checks the state, the hero and the components that are shown. Time only passes while
 * a test plays or waits, so the lengths of these steps are part of what is tested.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/config/Locations.h"
#include "game/config/SkillDefinitions.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/loot/RunLoot.h"
#include "game/run/Run.h"
#include "game/shop/Advertisements.h"
#include "game/ui/common/CellView.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"

using app::Event;

namespace {

struct Results : Journey {
  void SetUp() override { WaitForState("GameState", 10); }
  // The four seconds leave time for the window of the result to open.
  void RaiseAndWait(Event event) {
    app::App::FSM().Event(event);
    Play(4);
  }
  static app::Game& Game() { return app::App::Game(); }
  int Dungeon() const { return Game().Location()->LevelToDisplay(); }
  // The visible components below this path, in the open windows.
  template <class T>
  static std::vector<T*> Shown(std::string_view path) {
    // The path has to exist, even if it is hidden, because the result of Find is used without a
    // check. Hidden components below it are sorted out in the next step.
    std::vector<T*> shown = Gui().Owner().Find(path)->AllInSubtree<T>();
    std::erase_if(shown, [](const T* each) { return !each->Owner().Active(); });
    return shown;
  }
};

}  // namespace

TEST_F(Results, BossVictoryBringsLootAndTheNextDungeon) {
  Play(2);
  Fighter().BossPortal().Open();
  Play(4);
  auto& resurrection = app::Session<shop::Advertisements>().resurrection;
  // Uses up the offer in this fight. Otherwise, the check after the victory couldn't tell whether
  // it was renewed.
  resurrection.Show();
  Play(0.5);
  ASSERT_FALSE(resurrection.IsAvailable());

  const int level = Hero().Level();
  // The bag is made exactly full and the hero gets gear of level 20, so the loot from this first
  // dungeon neither fits nor is worth wearing. That makes the game sell it.
  Hero().inventory.capacity = Hero().inventory.Count();
  model::EquipTypicalGear(Hero().equipment, {Hero().playerClass, Hero().sex}, 20, Hero().Context().tables);
  app::Session<run::Run>().Boss()->ChangeHealth(-100000);
  WaitForState("BossVictoryState", 2);
  EXPECT_TRUE(resurrection.IsAvailable()) << "for the next boss";
  ASSERT_GT(Hero().Level(), level);
  const model::Resource soul(model::Resource::ResourceEnum::Soul);
  // The souls are there as soon as the boss is defeated, before any window is confirmed.
  EXPECT_EQ(Hero().resources.Peek(soul), Game().Location()->bossSouls);
  Play(2.5);
  EXPECT_FALSE(engine::FindShown("LevelUpWindow")) << "players want to see the boss fall";
  WaitFor("LevelUpWindow/Content/Confirm");
  Play(0.5);
  // The level comes first. The result has to wait until the level-up is confirmed.
  EXPECT_FALSE(engine::FindShown("VictoryWindow"));
  TakeScreenshots("new_level");
  Tap("LevelUpWindow/Content/Confirm");

  WaitFor("VictoryWindow/Content/Buttons/Next");
  Play(2);
  TakeScreenshots("victory");
  EXPECT_TRUE(engine::FindShown("VictoryWindow/Content/Panel/Experience"));
  EXPECT_FALSE(Shown<ui::CellView>("VictoryWindow/Content/Panel/Items").empty());
  const auto texts = Shown<engine::Label>("VictoryWindow/Content/Panel/Items");
  EXPECT_TRUE(std::ranges::any_of(texts, [](auto* label) { return label->Text() == "Sold"; }))
      << "the bag was full, and the hero has better gear";

  // One point more than the next level needs, while the victory is already on the screen. The
  // level-up must interrupt it, and the plate must show the new level afterwards.
  Hero().SetExperience(static_cast<int>(Hero().Context().tables.levelingExperience.At(Hero().Level() + 1)) + 1);
  WaitFor("LevelUpWindow/Content/Confirm");
  Tap("LevelUpWindow/Content/Confirm");
  WaitFor("VictoryWindow/Content/Buttons/Next");
  EXPECT_EQ(Shown<engine::Label>("VictoryWindow/Content/Panel/Plate").front()->Text(), std::to_string(Hero().Level()))
      << "gained while the player was away";
  Tap("VictoryWindow/Content/Buttons/Next");
  WaitForState("GameState", 10);
  EXPECT_EQ(Dungeon(), 2);

  // Ends the next fight at once, without loot, so any item in the window would be left over from
  // the first victory.
  RaiseAndWait(Event::BossDefeated);
  EXPECT_TRUE(Shown<ui::CellView>("VictoryWindow/Content/Panel/Items").empty()) << "items are only shown once";
}

TEST_F(Results, EscapeLeadsFromAVictoryToTheHall) {
  RaiseAndWait(Event::BossDefeated);
  Press(engine::Key::Escape);
  WaitForState("MenuState", 10);
}

TEST_F(Results, LastDungeonCanBeFoughtAgain) {
  const auto last = static_cast<int>(app::App::Service<config::Tables>().dungeons.Count());
  model::MakeTypicalHero(Hero(), Hero().Context().tables.levels.highest, Hero().Context().tables);
  // Dungeons are counted from 0 here but shown from 1. If there were 30, this would set 29, and
  // Dungeon() would return 30.
  Hero().SetCurrentDungeon(last - 1);
  app::App::FSM().Event(Event::LoadLocation);
  WaitForState("GameState", 10);
  // There is experience to show, so its absence from the window can only be due to the hero's
  // level.
  app::Session<model::RunLoot>().victoryReward.experience = 1000;
  RaiseAndWait(Event::BossDefeated);
  EXPECT_FALSE(engine::FindShown("VictoryWindow/Content/Panel/Experience")) << "the hero has the highest level";
  Tap("VictoryWindow/Content/Buttons/Next");
  WaitForState("GameState", 10);
  // There is no dungeon after the last one, so Next has to lead to the same one again.
  EXPECT_EQ(Dungeon(), last);
}

TEST_F(Results, MuchLootCanBeScrolled) {
  // Fills the reward with nine chests, so that the items don't fit the panel, and then shows the
  // victory. It clears the loot first, so both calls start from nothing.
  const auto showVictory = [this] {
    model::Loot& loot = app::Session<model::RunLoot>().victoryReward.loot;
    loot.clear();
    for (int i = 0; i < 9; ++i) {
      const model::Loot chest =
          app::Session<model::RunLoot>().lootRules.GetChestLoot(app::Session<combat::HeroStats>().LootRecipient());
      loot.insert(loot.end(), chest.begin(), chest.end());
    }
    RaiseAndWait(Event::BossDefeated);
  };
  showVictory();
  TakeScreenshots("victory-loot");
  EXPECT_TRUE(engine::FindShown("Panel/Items/Bar")) << "otherwise, players wouldn't know that there is more";
  // Kept for the second victory as well, so this relies on the window being used again and not
  // rebuilt.
  const auto& row = engine::FindShown("Panel/Items/View/Row")->Need<engine::Element>();
  const float start = row.Position().x;
  Drag({1150, 370}, {750, 370});
  // The pointer moves 400 to the left. The row must follow by more than 300, which leaves some
  // room for the start of the drag.
  EXPECT_LT(row.Position().x, start - 300);

  app::App::FSM().Event(Event::NextFight);
  WaitForState("GameState", 10);
  showVictory();
  // The next victory must start with the first items again, not where the player stopped
  // scrolling.
  EXPECT_NEAR(row.Position().x, start, 0.1f);
}

TEST_F(Results, CoinStaysInPlaceWhileTheGoldCountsUp) {
  app::Session<model::RunLoot>().victoryReward.loot = {model::GoldLoot(15'000)};
  app::App::FSM().Event(Event::BossDefeated);
  WaitFor("VictoryWindow/Content/Buttons/Next");
  const auto coin = [] { return engine::FindShown("VictoryWindow/Content/Panel/Purse/Icon")->Position(); };
  const engine::Vector3 place = coin();
  // Compares the position in every frame that is played. The text grows with the number, and a
  // layout centred around both would push the coin aside.
  onFrame = [&] { EXPECT_EQ(coin(), place); };
  Play(1);
  EXPECT_EQ(Shown<engine::Label>("VictoryWindow/Content/Panel/Purse").front()->Text(), "+15K");
}

TEST_F(Results, LevelUpPopupHasRoomForAllSkills) {
  // One skill of each group is the longest list that the popup can get from these tables.
  for (const auto& [id, skill] : app::App::Service<config::Tables>().playerAttacks.skillGroups)
    Hero().skills.push_back(std::make_shared<model::Skill>(id, 1));
  Hero().AddExperience(100);
  WaitFor("LevelUpWindow/Content/Confirm");
  Play(0.5);
  // The y axis points up and the screen starts at 0, so a lower edge below 0 would be cut off.
  const float bottom = engine::FindShown("LevelUpWindow/Content")->Need<engine::Element>().Corners()[0].y;
  EXPECT_GE(bottom, 0) << "the button there must stay on the screen";
}

// If the popup lists several skills, its button covers those of the HUD. Players who fight with the mouse still click
// there until they notice.
TEST_F(Results, ClicksMeantForSkillsDontCloseTheLevelUpPopup) {
  Play(2);
  Hero().skills.clear();
  // Enough skills to make the popup so tall that its button covers the HUD.
  for (const char* id : {"dwarf_fire_1", "dwarf_fire_2", "dwarf_water_1", "dwarf_air_1"})
    Hero().skills.push_back(std::make_shared<model::Skill>(id, 1));
  Tap("ActiveSkills/Skill1");
  // Remembers where the player clicks, for the tap after the popup has opened.
  const engine::Vector2 skill = engine::Interface::Current().Pointer().position;
  Play(1);
  Hero().AddExperience(100);
  PlayUntil("the popup", 5, [] { return engine::FindShown("LevelUpWindow/Content/Confirm") != nullptr; });
  // The tap follows soon after the popup appears, as from a player who hasn't noticed it yet.
  Play(0.3);
  Tap(skill);
  Play(0.5);
  const engine::Object* button = engine::FindShown("LevelUpWindow/Content/Confirm");
  ASSERT_TRUE(button);
  // Proves that the tap really hit the button. If it had missed, the popup would have stayed open
  // anyway.
  EXPECT_TRUE(button->Need<engine::Element>().Contains(skill));
}

TEST_F(Results, VictoryDoesntLeadToALockedHall) {
  app::App::Service<app::Gates>().Set(app::Feature::Hall, false);
  RaiseAndWait(Event::BossDefeated);
  Tap("VictoryWindow/Content/Buttons/Back");
  Play(1);
  // The tap on Back must have no effect while the Hall is locked.
  EXPECT_EQ(app::App::FSM().StateName(), "BossVictoryState");
}

TEST_F(Results, DefeatedHeroCanUpgradeAndRetry) {
  Play(2);
  Fighter().BossPortal().Open();
  Play(4);
  // Otherwise, the hero could rise again and fight on.
  app::Session<run::Run>().heroWasResurrected = true;
  Fighter().ChangeHealth(-100000);
  WaitForState("DefeatedByBossState", 10);
  for (const auto& [button, state] :
       {std::pair{"Equipment", "EquipmentState"}, {"Craft", "CraftState"}, {"Skills", "SkillsState"}}) {
    // The last shortcut led to another state, so each round has to return to the defeat first.
    RaiseAndWait(Event::DefeatedByBoss);
    Tap(std::string("Shortcuts/") + button);
    EXPECT_EQ(app::App::FSM().StateName(), state);
  }
  // Continues from the last of the three screens, back through the Hall and into the next fight.
  WaitFor("ScreenFrame/Corner");
  Tap("ScreenFrame/Corner");
  WaitFor("HallScreen/Battle");
  Tap("HallScreen/Battle");
  WaitForState("GameState", 10);
  EXPECT_TRUE(Fighter().IsAlive());
}

TEST_F(Results, ResumingImmediatelySkipsTheResult) {
  app::App::FSM().Event(Event::DefeatedByBoss);
  // Resumes after one second, when the result may still be about to open. The four seconds later
  // on would reveal a window that appears too late, over the new fight.
  Play(1);
  app::App::FSM().Event(Event::NextFight);
  WaitForState("GameState", 10);
  Play(4);
  EXPECT_EQ(Gui().Top(), nullptr);
}

TEST_F(Results, DeadHeroRisesAutomatically) {
  RaiseAndWait(Event::PlayerDeath);
  TakeScreenshots("death");
  EXPECT_EQ(app::App::FSM().StateName(), "DeathState");
  // The hero must be back within ten seconds of the death, four of which have already passed,
  // without any tap.
  Play(6);
  EXPECT_EQ(app::App::FSM().StateName(), "GameState");
  EXPECT_EQ(Gui().Top(), nullptr);
}

TEST_F(Results, ReconnectingRestartsTheGame) {
  // The game stops with a panel whose button is the way back into the dungeon.
  RaiseAndWait(Event::StopGame);
  TakeScreenshots("connection");
  Tap("Panel/Reconnect");
  WaitForState("GameState", 10);
}
