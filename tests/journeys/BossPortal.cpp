/*
 * Opens the portal to the boss and checks the journey, the arrival, and what follows when the boss
 * or the hero dies. The fixture waits until the run has started; most tests then call Open()
 * directly, play until the hero is in the boss room, and change health to force a victory or a
 * defeat. Sending LoadLocation to the state machine starts the location again within the same
 * test. The hero's scrolls, experience and gear live in the model, while the boss and the
 * companion are looked up in the session.
 */
#include "engine/scene/World.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/creatures/companion/Companion.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/hero/Portal.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/model/items/BetterGear.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/run/Run.h"
#include "game/run/items/LootDrop.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/BesideHero.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct BossPortal : Journey {
  void SetUp() override {
    WaitForState("GameState", 10);
    Play(2);
  }
  // The boss exists only for a part of the run, so this looks it up at each call and throws if
  // there is none. Tests play on after opening the portal before they use it.
  static creatures::BaseMonster& Boss() {
    creatures::BaseMonster* boss = app::Session<run::Run>().Boss();
    if (!boss) throw std::runtime_error("The boss is dead or hasn't spawned yet");
    return *boss;
  }
};

}  // namespace

TEST_F(BossPortal, PortalLeadsToTheBossRoomAndCostsTheScrolls) {
  // Some scrolls are needed at the start, or the zero below would prove nothing.
  Hero().SetScrolls(3);
  Fighter().BossPortal().Open();
  Play(1);
  TakeScreenshots("portal");
  Play(2);
  EXPECT_TRUE(Fighter().IsInBossRoom());
  EXPECT_EQ(Hero().Scrolls(), 0) << "otherwise, players could quit and try the boss again";
  EXPECT_TRUE(Fighter().AcceptsInput()) << "the skills work again";
  TakeScreenshots("boss_room");
}

TEST_F(BossPortal, CameraTurnsBackSoThatTheBossIsVisible) {
  const auto direction = [] { return engine::Yaw(app::Session<presentation::CameraControl>().Owner().Forward()); };
  const float usual = direction();
  Drag({900, 300}, {600, 300});
  Play(3);
  // If the drag hadn't turned the camera, the comparison at the end would pass without the portal
  // doing anything.
  ASSERT_GT(std::abs(direction() - usual), 10);
  Fighter().BossPortal().Open();
  PlayUntil("boss room", 10, [] { return Fighter().IsInBossRoom(); });
  Play(0.1);
  EXPECT_NEAR(direction(), usual, 0.1f);
}

TEST_F(BossPortal, ScrollsMakeWayForTheBossImmediately) {
  // Makes sure that the scrolls were visible before, so that their absence later means something.
  ASSERT_TRUE(engine::FindShown("PortalProgress/Scrolls"));
  Fighter().BossPortal().Open();
  PlayUntil("boss room", 10, [] { return Fighter().IsInBossRoom(); });
  EXPECT_FALSE(engine::FindShown("PortalProgress/Scrolls"));
}

TEST_F(BossPortal, HeroNeverGetsMoreScrollsThanNeeded) {
  const int needed = app::App::Game().Location()->scrollsAmount;
  // One scroll is missing, but two are dropped. If 10 are needed, the hero has 9 and would reach
  // 11 without a limit; the test expects 10.
  Hero().SetScrolls(needed - 1);
  run::LootDrop::Drop({model::ScrollLoot(1), model::ScrollLoot(1)}, Fighter().Position());
  Play(5);  // they rest for a while, then fly to the player
  EXPECT_EQ(Hero().Scrolls(), needed);
}

TEST_F(BossPortal, CompanionArrivesBesideTheHeroNotInside) {
  Hero().SetCompanionID("lantern_moth");
  for (int i = 0; i < 4; ++i) {  // different rooms
    app::App::FSM().Event(app::Event::LoadLocation);
    Frame();
    WaitForState("GameState", 10);
    Play(2);
    Fighter().BossPortal().Open();
    PlayUntil("boss room", 10, [] { return Fighter().IsInBossRoom(); });
    EXPECT_GT(engine::Distance(app::Session<creatures::Companion>().Position2D(), Fighter().Position2D()), 0.5f);
  }
}

TEST_F(BossPortal, PortalAppearsOnTheFloorWhileTheHeroJumps) {
  // Read before the hero is lifted by one unit. The portal is checked without playing a frame in
  // between, so the hero has no time to fall back to this height.
  const float floor = Fighter().Position().y;
  Fighter().Owner().SetPosition(Fighter().Position() + engine::up);
  Fighter().BossPortal().Open();
  EXPECT_NEAR(engine::World::Current().All<creatures::Portal>().at(0)->Owner().Position().y, floor, 0.01f);
}

TEST_F(BossPortal, PortalDisappearsIfAnotherFightBegins) {
  Fighter().BossPortal().Open();
  // Short enough that the portal is still open when the location is loaded again.
  Play(0.5);
  app::App::FSM().Event(app::Event::LoadLocation);
  WaitForState("GameState", 10);
  EXPECT_TRUE(engine::World::Current().All<creatures::Portal>().empty());
}

// Beginners get their scrolls for experience. Once they have all, the next dungeon starts with a full bar, and the
// portal can be pressed before the hero has landed.
TEST_F(BossPortal, PortalCanBeOpenedAfterATooEarlyKeyPress) {
  app::App::Service<app::Gates>().Set(app::LessonRule::ScrollsForExperience, true);
  model::Hero& hero = Hero();
  hero.OverrideExperience(static_cast<int>(hero.Context().tables.levelingExperience.At(3)));
  hero.SetScrolls(app::App::Game().Location()->scrollsAmount);
  Play(1);
  app::App::FSM().Event(app::Event::LoadLocation);
  WaitForState("GameState", 10);
  // The first press follows GameState directly, without the pause that SetUp grants, so it comes
  // too early. It must not keep the second press from opening the portal.
  for (int i = 0; i < 2; ++i) {
    Press(engine::Key::E);
    Play(1);
  }
  Play(2);
  EXPECT_TRUE(Fighter().IsInBossRoom());
}

TEST_F(BossPortal, FirstBossGrantsALevelAndGloves) {
  auto& gates = app::App::Service<app::Gates>();
  // Without loot from monsters, the inventory should hold only what the boss grants, which the
  // count of two below relies on.
  gates.Set(app::Feature::LootOfMonsters, false);
  gates.Set(app::LessonRule::FirstBossIsSpecial, true);
  model::Hero& hero = Hero();
  // Puts the hero slightly past their current total, to tell filling up from adding a whole level.
  // If levels began at 100 and 250, a hero with 101 must end at exactly 250, not at 251.
  hero.SetExperience(hero.Experience() + 1);  // the boss only fills up the rest of the level
  const int level = hero.Level();
  Fighter().BossPortal().Open();
  Play(4);
  Boss().ChangeHealth(-100000);
  WaitForState("BossVictoryState", 2);
  EXPECT_EQ(hero.Level(), level + 1);
  EXPECT_EQ(hero.Experience(), static_cast<int>(hero.Context().tables.levelingExperience.At(level + 1)));
  ASSERT_EQ(hero.inventory.Gears().size(), 2u) << "a rare and a common pair of gloves";
  for (const auto& gear : hero.inventory.Gears()) EXPECT_EQ(gear->slot, config::GearTypeEnum::Armguard);
  // Compares the inventory with the worn equipment: the gloves must also be an improvement.
  const model::BetterGear better(hero.inventory, hero.equipment);
  EXPECT_TRUE(better.Has(config::GearTypeEnum::Armguard));
}

TEST_F(BossPortal, HeroStopsIfTheBossDiesWhileTheyWalk) {
  Fighter().BossPortal().Open();
  // Being in the boss room isn't enough here. The boss has to die while the hero is moving, or
  // there would be no walk to stop.
  PlayUntil("walk to the boss", 10, [] { return Fighter().IsInBossRoom() && Fighter().IsMoving(); });
  Boss().ChangeHealth(-100000);
  Gui().CloseAll();  // the hero has reached a new level
  Play(0.5);
  EXPECT_EQ(Fighter().StateName(), "IdleState");
}

TEST_F(BossPortal, PotionIsDisabledAfterTheVictory) {
  Fighter().BossPortal().Open();
  Play(4);
  // Takes 70% of the maximum: a full hero with 100 life keeps 30, which is low enough for the
  // urgent display.
  Fighter().ChangeHealth(-0.7f * Fighter().Stats().MaximumLife());
  Play(0.1);
  EXPECT_TRUE(engine::FindShown("HealthBar/Urgent"));
  Boss().ChangeHealth(-100000);
  Gui().CloseAll();  // the hero has reached a new level
  Play(0.5);
  EXPECT_FALSE(engine::FindShown("HealthBar/Urgent")) << "nobody needs to heal the hero any more";
  Press(engine::Key::Q);
  // A used potion would have to cool down, so one that is still ready shows that the key did
  // nothing.
  EXPECT_TRUE(Fighter().Potion().IsReady());
}

TEST_F(BossPortal, BossIsInvulnerableUntilTheHeroIsResurrected) {
  Fighter().BossPortal().Open();
  Play(4);
  Fighter().ChangeHealth(-100000);
  WaitForState("DefeatedByBossState", 1);
  EXPECT_TRUE(Boss().Stats().invulnerable);
  // This hit would kill a vulnerable boss. Whether it had an effect is checked after the
  // resurrection, when the boss must be alive and vulnerable again.
  Boss().ChangeHealth(-100000);

  app::App::FSM().Event(app::Event::Resurrect);
  Play(1);
  EXPECT_TRUE(Fighter().IsAlive());
  EXPECT_TRUE(Boss().IsAlive());
  EXPECT_FALSE(Boss().Stats().invulnerable);
}

TEST_F(BossPortal, NoBuffIsShownAfterAResurrection) {
  PutBesideHero(config::InteractiveType::Bowl, {3, 0, 0}).OnClick();
  Fighter().BossPortal().Open();
  Play(4);
  // The buff has to be visible before the hero dies, or its absence at the end would say nothing
  // about the resurrection.
  EXPECT_TRUE(engine::FindShown("Buffs/haste"));
  Fighter().ChangeHealth(-100000);
  app::App::FSM().Event(app::Event::Resurrect);
  // A single frame leaves hardly any time for the buff to run out by itself, so it must be gone
  // because of the resurrection.
  Frame();
  EXPECT_FALSE(engine::FindShown("Buffs/haste"));
}
