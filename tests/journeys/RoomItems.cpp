/*
 * Tests barrels, interactive items and dropped loot in a running fight. Items come from a pool and
 * are placed relative to the hero. Where a test needs the room to know an item, it also enters it
 * in the room's list. Loot lies on the floor before the hero receives it, so tests either let time
 * pass, collect it at once or end the run. Tests that click on the screen stop time first, because
 * a screen position holds only while the camera stands still.
 */
#include <ranges>

#include "engine/core/Time.h"
#include "engine/render/components/CameraView.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/config/Locations.h"
#include "game/creatures/companion/Companion.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/flow/LocationLoading.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/loot/RunLoot.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/run/items/LootDrop.h"
#include "game/world/rooms/Room.h"
#include "tests/journeys/support/BesideHero.h"
#include "tests/journeys/support/Journey.h"

using world::InteractiveRoomItem;
using world::RoomItem;

using RoomItems = Journey;

static RoomItem& GetBarrel() {
  // Each call takes another barrel out of the pool, so a test that needs the same one again must
  // keep the reference.
  return *ItemsPool().GetItem(world::ItemType::Destructible, {1, 1});
}

TEST_F(RoomItems, ItemsCanBeOpenedAndBroken) {
  WaitForState("GameState", 10);
  Play(1);
  std::vector<InteractiveRoomItem*> used;
  std::vector<RoomItem*> broken;
  engine::Vector3 place{-4.5f, 0, 3};
  // Goes through the enum itself, so a new kind of item is tested without a change here. The items
  // stand in a row, 3 apart: the first at x = -4.5, the second at -1.5, the third at 1.5.
  for (const auto& [name, kind] : engine::Members<config::InteractiveType>()) {
    used.push_back(&ItemsPool().GetInteractiveItem(kind));
    PutBesideHero(*used.back(), place);
    place.x += 3;
  }
  for (const float x : {-3, -1, 1, 3}) {
    broken.push_back(&GetBarrel());
    PutBesideHero(*broken.back(), {x, 0, -2});
  }
  Play(0.5);
  TakeScreenshots("room_items");

  for (InteractiveRoomItem* item : used | std::views::reverse) item->OnClick();  // so the camera ends at the chest
  for (RoomItem* item : broken) item->TakeDamage(&Fighter());
  Play(0.7);
  TakeScreenshots("room_items_used");
  for (InteractiveRoomItem* item : used) EXPECT_FALSE(item->IsAvailable());
  // Gives the loot time to leave the floor and reach the inventory.
  Play(5);
  EXPECT_GT(app::App::SavedGame().Hero().inventory.Count(), 0) << "the chest always has gear";
}

TEST_F(RoomItems, HeroSmashesBarrelsOnTheWay) {
  WaitForState("GameState", 10);
  app::Session<creatures::Companion>().Owner().SetActive(false);  // it breaks barrels, too
  world::Room& room = *Fighter().CurrentRoom();
  RoomItem& barrel = GetBarrel();
  PutBesideHero(barrel, {});
  // The barrel takes the place of an item that the room already lists. at() throws if the room has
  // none.
  room.items.at(0).spawnedItem = barrel;
  room.OnItemsSpawnEnded();
  PlayUntil("a smashed barrel", 5, [&] { return !barrel.IsAvailable(); });
}

TEST_F(RoomItems, SomeBarrelsContainGold) {
  WaitForState("GameState", 10);
  const int gold = Hero().Gold();
  RoomItem& barrel = GetBarrel();
  constexpr int barrels = 30;
  // One barrel is broken 30 times instead of 30 barrels once. A single one may hold no gold, so
  // only the total counts.
  for (int i = 0; i < barrels; ++i) {
    PutBesideHero(barrel, {2, 0, 0});
    barrel.TakeDamage(&Fighter());
    barrel.OnPutToPool();  // repairs it
    barrel.OnGetFromPool();
  }
  // Hands over what lies on the floor without waiting for it.
  run::LootDrop::CollectAll();
  EXPECT_GT(Hero().Gold(), gold);
}

TEST_F(RoomItems, ObeliskSpawnsGuardsBesideIt) {
  WaitForState("GameState", 10);
  Play(0.5);
  InteractiveRoomItem& obelisk = PutBesideHero(config::InteractiveType::Obelisk, {3, 0, 0});
  // Monsters already in the room would be counted as guards below.
  ASSERT_TRUE(creatures::MonstersIn(*obelisk.CurrentRoom()).IsEmpty());
  obelisk.OnClick();
  // No time passes after the click, so the guards must appear within it.
  const auto guards = creatures::MonstersIn(*obelisk.CurrentRoom()).All();
  EXPECT_EQ(guards.size(), 3u);
  for (creatures::BaseMonster* guard : guards) {
    EXPECT_GT(engine::Distance(guard->Position2D(), obelisk.Position2D()), 1) << "no guard is inside the obelisk";
    EXPECT_TRUE(app::Session<presentation::ParticlesManager>().HasEffect(guard->Owner(), "effect/state/elite"));
  }
}

// The camera visits other items for two seconds.
TEST_F(RoomItems, PlayersSeeTheWholeFightWithTheGuards) {
  WaitForState("GameState", 10);
  Play(0.5);
  InteractiveRoomItem& obelisk = PutBesideHero(config::InteractiveType::Obelisk, {5, 0, 0});
  obelisk.OnClick();
  // Looks at the camera 20 times within one second. A single look at the end could miss a short
  // trip away from the hero.
  for (int i = 0; i < 20; ++i) {
    Play(0.05);
    EXPECT_LT(engine::Distance(engine::CameraView::Main()->focus, Fighter().Position()), 0.1f);
  }
}

TEST_F(RoomItems, LootStaysOnTheFloorForAMoment) {
  WaitForState("GameState", 10);
  const model::Hero& hero = app::App::SavedGame().Hero();
  model::Loot loot =
      app::Session<model::RunLoot>().lootRules.GetChestLoot(app::Session<combat::HeroStats>().LootRecipient());
  // Gold and a scroll join the chest's gear, so that each of the three kinds of loot can be
  // checked at the end.
  loot.push_back(model::GoldLoot(50));
  loot.push_back(model::ScrollLoot(1));
  run::LootDrop::Drop(loot, Fighter().Position() + engine::Vector3(2, 0, 2));
  Play(1.4);
  TakeScreenshots("loot");
  // After 1.4 seconds nothing may have been collected yet. The 4 seconds that follow must be
  // enough for everything.
  EXPECT_EQ(hero.Scrolls(), 0);

  Play(4);
  EXPECT_EQ(hero.Scrolls(), 1);
  EXPECT_GE(hero.Gold(), 50);
  EXPECT_GT(hero.inventory.Count(), 0);
}

TEST_F(RoomItems, LootDoesntTakeLongerWhileThePlayerIsInTheHall) {
  WaitForState("GameState", 10);
  run::LootDrop::Drop({model::ScrollLoot(1)}, Fighter().Position());
  // The loot is still on the floor when the hall opens, and must arrive while the player is there.
  app::App::FSM().Event(app::Event::ShowHall);
  Play(4);
  EXPECT_EQ(Hero().Scrolls(), 1);
}

TEST_F(RoomItems, GoldShrinksBeforeItDisappears) {
  WaitForState("GameState", 10);
  run::LootDrop::Drop({model::GoldLoot(50)}, Fighter().Position());
  // This is a reference to the drop itself, so it may only be used while the drop still exists.
  // That is why the test ends before the coins are gone.
  const run::LootDrop& coins = *engine::World::Current().All<run::LootDrop>().front();
  // At 2.7 seconds the coins still have their full size. At 2.9 they must be below 0.6 but still
  // running, so the shrinking has to fall between these moments.
  Play(2.7);
  EXPECT_EQ(coins.Owner().LocalScale().x, 1);
  Play(0.2);
  EXPECT_TRUE(coins.Running());
  EXPECT_LT(coins.Owner().LocalScale().x, 0.6f);
}

// Puts an item beside the hero, where clicks can find it. Returns its position on the screen.
static engine::Vector2 PutInReach(RoomItem& item, engine::Vector3 offset) {
  PutBesideHero(item, offset);
  // Being placed beside the hero does not enter the item in the room's list, so this is done by
  // hand.
  item.CurrentRoom()->items.push_back({{}, &item});
  const engine::Vector3 onScreen = engine::CameraView::Main()->View().WorldToScreen(item.Position());
  return {onScreen.x, onScreen.y};
}

TEST_F(RoomItems, ClickingAChestOpensIt) {
  WaitForState("GameState", 10);
  Play(0.5);
  engine::Time::SetScale(0);  // otherwise, the hero and the camera would move on
  InteractiveRoomItem& chest = ItemsPool().GetInteractiveItem(config::InteractiveType::Chest);
  const engine::Vector2 point = PutInReach(chest, {2, 0, 2});
  // A drag of 100 pixels that ends on the chest must not count as a click, but one of 12 pixels
  // that starts there must.
  Drag(point - engine::Vector2{100, 0}, point);
  EXPECT_TRUE(chest.IsAvailable()) << "the player has only turned the camera";
  Drag(point, point + engine::Vector2{12, 0});
  EXPECT_FALSE(chest.IsAvailable()) << "players in a hurry don't keep the mouse still";
}

// Puts a barrel behind another one. The same click can hit both.
static engine::Vector2 PutInReach(RoomItem& front, RoomItem& back) {
  const engine::Vector3 offset{2, 0, 2};
  const engine::Vector2 point = PutInReach(back, offset);
  const engine::Vector3 toCamera = engine::CameraView::Main()->Owner().Position() - back.Position();
  // Moves the front barrel one unit from the back one towards the camera. Height is left out so
  // that it stays on the floor. If toCamera were {6, 9, 8}, the step would be {0.6, 0, 0.8} and
  // the front barrel would stand at {2.6, 0, 2.8}. The point returned is that of the back barrel.
  PutInReach(front, offset + engine::Normalized(engine::Vector3{toCamera.x, 0, toCamera.z}));
  return point;
}

TEST_F(RoomItems, PlayersWhoKeepClickingSmashOneBarrelAfterTheOther) {
  WaitForState("GameState", 10);
  Play(0.5);
  // All ten clicks use the same point, so the camera must not move between them.
  engine::Time::SetScale(0);
  RoomItem &front = GetBarrel(), &back = GetBarrel();
  const engine::Vector2 point = PutInReach(front, back);
  for (int click = 0; click < 10; ++click) {
    Tap(point);
    Play(0.1);
  }
  EXPECT_FALSE(front.IsAvailable());
  EXPECT_FALSE(back.IsAvailable());
}

TEST_F(RoomItems, LootIsCollectedOnceAtTheEndOfARun) {
  WaitForState("GameState", 10);
  const model::Hero& hero = app::App::SavedGame().Hero();
  const int gold = hero.Gold();
  run::LootDrop::Drop({model::GoldLoot(50), model::ScrollLoot(1)}, {});
  // Must be set before the run ends.
  app::App::Game().nextLocation = std::make_shared<config::Location>();  // the player begins a fight elsewhere
  flow::EndRun();
  // The first pass, after 0 seconds, shows that ending the run hands over the loot at once. The
  // second shows that it isn't paid again: gold must still be 50 above the start, not 100.
  for (const double secondsLater : {0, 5}) {  // by then, the hero would have received it anyway
    Play(secondsLater);
    EXPECT_EQ(hero.Gold(), gold + 50);
    EXPECT_EQ(hero.Scrolls(), 1);
  }
}
