/*
 * Checks where CameraControl puts the camera while it follows a hero, is dragged, shows an item or
 * shakes. CameraScene builds a room with a hero at the origin and lets the camera follow him. The
 * tests then call the camera or move creatures, run frames, and read the result from the view: its
 * focus, its position or the ground under a point on the screen. A visit to an item is a timed
 * journey there and back, which a fight, a teleport or a new target cuts short.
 */
#include "game/presentation/camera/CameraControl.h"

#include <gtest/gtest.h>

#include "engine/data/Settings.h"
#include "engine/render/components/CameraView.h"
#include "game/Components.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/geometry/Ground.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestPools.h"
#include "tests/support/TestWorld.h"

using engine::Vector2;
using engine::Vector3;

namespace {

// The two overrides let a test switch a fight on and off directly, without any real combat.
struct Fighter : creatures::HeroBody {
  bool isInFight = false;
  IPlaceable* opponent = nullptr;
  bool IsInFight() const override { return isInFight; }
  IPlaceable* Opponent() override { return opponent; }
};

// The camera looks at a hero in the middle of a room.
class CameraScene : public TestWorld {
 public:
  CameraScene() {
    RegisterComponents();
    app::App::SetGame(game);
    game.isInLocation = true;
    room = &rooms.GetRoom("room_straight");
    hero.SetCurrentRoom(room);
    game.services.AddUnowned(hero);
    camera.Follow(&hero);
    Frames(2);
  }

  creatures::HeroBody& AddItem(Vector3 position) {
    auto& item = Add("Item").Add<creatures::HeroBody>();  // any IPlaceable would do
    item.Owner().SetPosition(position);
    item.SetCurrentRoom(room);
    return item;
  }
  // The first hero stays where he is, but the camera no longer follows him.
  Fighter& AddFighter() {  // in the place of the hero
    auto& fighter = Add("Fighter").Add<Fighter>();
    fighter.SetCurrentRoom(room);
    camera.Follow(&fighter);
    return fighter;
  }
  Vector3 GroundAt(Vector2 screen) const {
    const engine::Ray ray = view.View().ScreenToRay(screen);
    // The ground is the plane y = 0, so the ray meets it where origin.y + t * direction.y = 0.
    // From a height of 10 with direction.y = -0.5, t is 20. The point must lie below the horizon:
    // a level ray would divide by zero.
    return ray.At(-ray.origin.y / ray.direction.y);
  }
  // The angle is measured around the ground point in the middle of the screen, so the argument
  // must be another point than the middle.
  float BearingAt(Vector2 screen) const { return engine::Yaw(GroundAt(screen) - GroundAt(middle)); }

  static constexpr Vector2 middle{640, 360};
  TempFolder folder;
  engine::Settings settings{folder.path};
  app::Game& game = Add("Game").Add<app::Game>();
  TestRoomsPool& rooms = Add("Rooms").Add<TestRoomsPool>();
  creatures::HeroBody& hero = Add("Hero").Add<creatures::HeroBody>();
  engine::CameraView& view = Add("Camera").Add<engine::CameraView>();
  // The view has to be declared before this, since the control is added to the view's object and
  // members are initialized in order.
  presentation::CameraControl& camera = view.Owner().Add<presentation::CameraControl>();
  world::Room* room;
};

}  // namespace

TEST(CameraControlTest, CameraLooksSlightlyBeyondTheHero) {
  CameraScene scene;
  const presentation::CameraControl::Pose pose;
  // The camera looks diagonally across the room, along (1, 0, 1). The point it aims at lies that
  // way, the pose's offset away from the hero.
  const Vector3 ahead = engine::Normalized(Vector3{1, 0, 1}) * pose.offset;
  EXPECT_LT(engine::Distance(scene.GroundAt(CameraScene::middle), ahead), 0.001f);
  EXPECT_NEAR(engine::Distance(scene.view.Owner().Position(), ahead), pose.distance, 0.001f);
  // Half of 64.5 degrees has the tangent 0.631. Divided by 16/9, that is 0.355, the tangent of
  // 19.54 degrees, and twice this angle is 39.1.
  EXPECT_NEAR(scene.view.fieldOfView, 39.1f, 0.05f) << "64.5 degrees horizontally, at 16:9";

  scene.hero.Owner().SetPosition({3, 0, 4});
  scene.Frames();
  EXPECT_LT(engine::Distance(scene.GroundAt(CameraScene::middle), ahead + Vector3{3, 0, 4}), 0.001f);
}

TEST(CameraControlTest, DraggingTurnsTheCamera) {
  CameraScene scene;
  const Vector2 pressed{900, 360}, dragged{640, 600};
  const float bearing = scene.BearingAt(pressed);
  scene.camera.OnInitializePotentialDrag();
  scene.camera.OnBeginDrag(pressed);
  scene.Frames();
  scene.camera.OnDrag(dragged);
  scene.Frames();
  // The direction that was under the finger at the start is under it again. The finger went from
  // beside the middle to straight above or below it, so the camera has made about a quarter turn.
  EXPECT_NEAR(scene.BearingAt(dragged), bearing, 0.1f);

  scene.camera.OnEndDrag();
  scene.Frames(10);
  const float coasting = scene.BearingAt(dragged);
  // After the release, the camera goes on turning by itself, here by more than 10 degrees in ten
  // frames.
  EXPECT_GT(std::abs(engine::DeltaAngle(coasting, bearing)), 10);
  scene.camera.OnInitializePotentialDrag();  // pressing stops the movement
  scene.Frames(10);
  EXPECT_NEAR(scene.BearingAt(dragged), coasting, 0.1f);
}

// For example, the hero may reach a new level while the player turns the camera.
TEST(CameraControlTest, CameraStandsStillDuringAPauseAndAfterIt) {
  CameraScene scene;
  const auto yaw = [&scene] { return engine::Yaw(scene.view.Owner().Forward()); };
  const float before = yaw();
  scene.camera.OnBeginDrag({900, 360});
  scene.Frames();
  scene.game.PauseIngame();
  // Movements during the pause are ignored. They must not be saved up either, or the camera would
  // jump when the game goes on.
  scene.camera.OnDrag({900, 380});
  scene.Frames();
  EXPECT_NEAR(yaw(), before, 0.01f);
  // The release falls into the pause too, so it must not set off the coasting that normally
  // follows a drag.
  scene.camera.OnEndDrag();
  scene.game.UnpauseIngame();
  scene.Frames(10);
  EXPECT_NEAR(yaw(), before, 0.01f);
}

TEST(CameraControlTest, DragAcrossTheCentreDoesntSpinTheCamera) {
  CameraScene scene;
  const float before = engine::Yaw(scene.view.Owner().Forward());
  // The finger moves by only two pixels, but its bearing from the middle changes by 180 degrees.
  // Followed literally, this would turn the camera right round.
  scene.camera.OnBeginDrag(CameraScene::middle + Vector2{1, 0});
  scene.Frames();
  scene.camera.OnDrag(CameraScene::middle - Vector2{1, 0});
  scene.Frames();
  EXPECT_NEAR(engine::Yaw(scene.view.Owner().Forward()), before, 0.01f);
}

TEST(CameraControlTest, CameraBrieflyShowsOpenedItems) {
  CameraScene scene;
  auto& chest = scene.AddItem({5, 0, 0});
  EXPECT_THROW(scene.camera.VisitItem(nullptr), std::invalid_argument);

  scene.camera.VisitItem(&chest);
  // The times add up: the camera is on its way after 0.2 seconds, at the chest from 0.5 to 1.8, on
  // its way back at 2.1 and with the hero again at 2.5. The chest lies on the x axis, so x alone
  // shows the progress.
  const struct {
    double after;
    float from, to;  // where the camera looks: 0 is the hero, 5 the chest
  } looks[] = {{0.2, 1, 4.99f}, {0.3, 5, 5}, {1.3, 5, 5}, {0.3, 0.01f, 4}, {0.4, 0, 0}};
  for (auto& look : looks) {
    scene.Seconds(look.after);
    EXPECT_GE(scene.view.focus.x, look.from - 0.001f);
    EXPECT_LE(scene.view.focus.x, look.to + 0.001f);
  }
}

TEST(CameraControlTest, CameraStaysWithAHeroWhoFights) {
  CameraScene scene;
  auto& fighter = scene.AddFighter();
  auto& chest = scene.AddItem({5, 0, 0});
  fighter.isInFight = true;
  // The visit is refused during a fight. Otherwise, the camera would be at the chest half a second
  // later.
  scene.camera.VisitItem(&chest);
  scene.Seconds(0.5);
  EXPECT_EQ(scene.view.focus, fighter.Position());

  fighter.isInFight = false;
  scene.camera.VisitItem(&chest);
  scene.Seconds(0.5);
  EXPECT_NEAR(scene.view.focus.x, 5, 0.001f);
  // A fight that begins during a visit ends it early. Undisturbed, the camera would still be at
  // the chest after this half second.
  fighter.isInFight = true;  // a monster has come
  scene.Seconds(0.5);
  EXPECT_NEAR(scene.view.focus.x, 0, 0.001f);
}

TEST(CameraControlTest, HeroMovesUpIfTheSkillsWouldHideTheEnemy) {
  CameraScene scene;
  auto& fighter = scene.AddFighter();
  // Makes a new item the opponent, gives the camera two seconds to settle and returns the hero's
  // height in the viewport, where larger values are further up.
  const auto heightOnScreen = [&](Vector3 enemy) {
    fighter.opponent = &scene.AddItem(enemy);
    scene.Seconds(2);
    return scene.view.View().WorldToViewport(fighter.Position()).y;
  };
  const float usual = heightOnScreen({3, 0, 3});
  EXPECT_NEAR(heightOnScreen({3, 0, -3}), usual, 0.001f) << "beside the hero";
  EXPECT_GT(heightOnScreen({-2, 0, -2}), usual + 0.08f) << "below the hero";
  EXPECT_NEAR(heightOnScreen({3, 0, 3}), usual, 0.001f);
}

TEST(CameraControlTest, CameraMovesToASecondItemFromWhereItIs) {
  CameraScene scene;
  auto &first = scene.AddItem({5, 0, 0}), &second = scene.AddItem({0, 0, 5});
  // A visit reaches its item within 0.5 seconds and starts back after 1.8, so the camera is
  // between hero and item at both times.
  for (const double after : {0.1, 2.0}) {  // on the way to the first item, and on the way back
    scene.camera.VisitItem(&first);
    scene.Seconds(after);
    const Vector3 focus = scene.view.focus;
    EXPECT_GT(focus.x, 0.5f);
    EXPECT_LT(focus.x, 4.5f);

    scene.camera.VisitItem(&second);
    scene.Frames();
    // One frame later, the focus has hardly moved. Starting again from the hero or from the first
    // item would show up here as a jump.
    EXPECT_LT(engine::Distance(scene.view.focus, focus), 0.001f);
    scene.Seconds(0.5);
    EXPECT_LT(engine::Distance(scene.view.focus, second.Position()), 0.001f);
    scene.Seconds(2);  // back to the hero
  }
}

TEST(CameraControlTest, CameraFollowsATeleportedHero) {
  CameraScene scene;
  scene.game.services.AddUnowned(scene.camera);
  auto& entrance = scene.Add("Entrance").Add<creatures::HeroBody>();
  entrance.SetCurrentRoom(scene.room);
  scene.camera.VisitItem(&entrance);
  scene.Seconds(0.6);  // the hero is teleported while the camera still shows the entrance

  const Vector3 farAway{0, 0, -200};
  world::Room& bonusRoom = scene.rooms.GetRoom(world::RoomTypes::Bonus);
  // The room has to be in its new place before the hero enters it.
  bonusRoom.Place(bonusRoom.CurrentRotation(), foundation::To2(farAway), 0);
  scene.hero.Owner().SetPosition(farAway);
  scene.hero.SetCurrentRoom(&bonusRoom);
  // The first check shows that the camera jumps instead of gliding. The later ones fall into the
  // time when the visit would have led it back, and no rest of that may pull it away.
  for (const double after : {0.02, 1.5, 0.2}) {
    scene.Seconds(after);
    EXPECT_LT(engine::Distance(scene.view.focus, farAway), 0.001f);
  }
}

// For example, a new dungeon may start just after a chest was opened in the last one.
TEST(CameraControlTest, CameraJumpsToANewTargetEvenIfItIsLookingAtAnItem) {
  for (const double after : {0.1, 1.0}) {  // on the way to the item, and while it looks at it
    CameraScene scene;
    scene.camera.VisitItem(&scene.AddItem({5, 0, 0}));
    scene.Seconds(after);
    auto& newHero = scene.AddItem({0, 0, 9});
    scene.camera.Follow(&newHero);
    // These 2.5 seconds outlast a whole visit, so the journey back is covered too.
    for (int i = 0; i < 25; ++i) {
      scene.Seconds(0.1);
      EXPECT_LT(engine::Distance(scene.view.focus, newHero.Position()), 0.001f) << after << ", " << i;
    }
  }
}

// Walls must hide neither the hero nor this second focus.
TEST(CameraControlTest, NearbyEnemyIsTheSecondFocus) {
  CameraScene scene;
  auto& enemy = scene.Add("Enemy").Add<creatures::HeroBody>();
  enemy.SetCurrentRoom(scene.room);
  enemy.SetAlive(true);
  enemy.Owner().SetPosition({3, 0, 0});
  scene.hero.SetCurrentTarget(&enemy);
  scene.Seconds(0.5);
  // The hero stands at the origin, so the enemy's position is also the way from him to the enemy.
  EXPECT_LT(engine::Distance(scene.view.toSecondFocus, {3, 0, 0}), 0.001f);

  enemy.Owner().SetPosition({9, 0, 0});
  // At a distance of nine, the enemy no longer counts, even though it is still the hero's target.
  // After this time, the vector must be exactly zero.
  scene.Seconds(1.6);
  EXPECT_EQ(scene.view.toSecondFocus, Vector3{});
}

TEST(CameraControlTest, OnlyFullyVisibleCreaturesCountAsShown) {
  CameraScene scene;
  // The camera looks along (1, 0, 1), so this is up the screen, and (1, 0, -1) points to its right
  // edge.
  const Vector3 ahead = engine::Normalized(Vector3{1, 0, 1}), right = engine::Normalized(Vector3{1, 0, -1});
  const struct {
    const char* why;
    Vector3 position;
    bool isShown;
  } cases[] = {{"beside the hero", right * 6, true},
               {"beyond the right edge", right * 10, false},
               {"farther away than the hero", ahead * 3, true},
               {"the head is above the screen", ahead * 6, false},
               {"closer than the hero", ahead * -2, true},
               {"below the screen", ahead * -5, false}};
  constexpr float height = 2;
  for (auto& [why, position, isShown] : cases) EXPECT_EQ(scene.camera.Shows(position, height), isShown) << why;
}

TEST(CameraControlTest, CameraShakesAndCalmsDown) {
  CameraScene scene;
  const float height = scene.view.Owner().Position().y;
  constexpr float delay = 0.1f, force = 0.3f, duration = 0.3f;
  scene.camera.Shake(delay, force, duration);
  // Two frames are still within the delay, so nothing may move yet.
  scene.Frames(2);
  EXPECT_FLOAT_EQ(scene.view.Owner().Position().y, height);
  float lowest = height;
  for (int i = 0; i < 20; ++i) {
    scene.Frames();
    lowest = std::min(lowest, scene.view.Owner().Position().y);
  }
  EXPECT_LT(lowest, height - 0.1f);
  // The force of 0.3 is the limit of the movement: the camera dips by more than 0.1 but never by
  // the full force.
  EXPECT_GT(lowest, height - force);
  scene.Seconds(3);
  EXPECT_FLOAT_EQ(scene.view.Owner().Position().y, height);
}
