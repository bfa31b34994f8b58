#include "game/presentation/camera/CameraControl.h"

#include <gtest/gtest.h>

#include "engine/data/Settings.h"
#include "engine/render/seen/CameraView.h"
#include "game/Components.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/geometry/Ground.h"
#include "tests/support/DrawnLocation.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"

using engine::Vector2;
using engine::Vector3;

namespace {

// The camera looks at a hero in the middle of a room.
class Sight : public TestWorld {
 public:
  Sight() {
    RegisterComponents();
    app::App::SetGame(game);
    game.IsInLocation = true;
    room = &pool.GetRoom("room_straight");
    hero.SetCurrentRoom(room);
    game.SetPlayer(&hero);
    camera.SetTarget(&hero);
    Frames(2);
  }

  Vector3 Under(Vector2 screen) const {
    const engine::Ray ray = view.View().ScreenToRay(screen);
    return ray.At(-ray.origin.y / ray.direction.y);
  }
  float BearingUnder(Vector2 screen) const { return engine::Yaw(Under(screen) - Under(middle)); }

  static constexpr Vector2 middle{640, 360};
  TempFolder folder;
  engine::Settings settings{folder.path};
  app::Game& game = Add("Game").Add<app::Game>();
  DrawnLocation& pool = Add("LocalPool").Add<DrawnLocation>();
  creatures::Player& hero = Add("Hero").Add<creatures::Player>();
  engine::CameraView& view = Add("Camera").Add<engine::CameraView>();
  presentation::CameraControl& camera = view.Owner().Add<presentation::CameraControl>();
  world::Room* room;
};

}  // namespace

TEST(CameraControl, LooksDownBeyondTheHero) {
  Sight sight;
  const Vector3 ahead{0.4f * std::sqrt(0.5f), 0, 0.4f * std::sqrt(0.5f)};
  EXPECT_LT(engine::Distance(sight.Under(Sight::middle), ahead), 0.001f);
  EXPECT_NEAR(engine::Distance(sight.view.Owner().Position(), ahead), 14.5f, 0.001f);
  EXPECT_NEAR(sight.view.fieldOfView, 39.1f, 0.05f);

  sight.hero.Owner().SetPosition({3, 0, 4});
  sight.Frames();
  EXPECT_LT(engine::Distance(sight.Under(Sight::middle), ahead + Vector3{3, 0, 4}), 0.001f);
}

TEST(CameraControl, TurnsTheGroundWithThePointer) {
  Sight sight;
  const Vector2 pressed{900, 360}, dragged{640, 600};
  const float bearing = sight.BearingUnder(pressed);
  sight.camera.OnInitializePotentialDrag();
  sight.camera.OnBeginDrag(pressed);
  sight.Frames();
  sight.camera.OnDrag(dragged);
  sight.Frames();
  EXPECT_NEAR(sight.BearingUnder(dragged), bearing, 0.1f);

  sight.camera.OnEndDrag();
  sight.Frames(10);
  const float coasting = sight.BearingUnder(dragged);
  EXPECT_GT(std::abs(engine::DeltaAngle(coasting, bearing)), 10);
  sight.camera.OnInitializePotentialDrag();  // pressing stops the movement
  sight.Frames(10);
  EXPECT_NEAR(sight.BearingUnder(dragged), coasting, 0.1f);
}

TEST(CameraControl, DoesNotWhirlRoundFromTheMiddle) {
  Sight sight;
  const float before = engine::Yaw(sight.view.Owner().Forward());
  sight.camera.OnBeginDrag(Sight::middle + Vector2{1, 0});
  sight.Frames();
  sight.camera.OnDrag(Sight::middle - Vector2{1, 0});
  sight.Frames();
  EXPECT_NEAR(engine::Yaw(sight.view.Owner().Forward()), before, 0.01f);
}

TEST(CameraControl, GlancesAtWhatTheHeroHasOpened) {
  Sight sight;
  auto& chest = sight.Add("Chest").Add<creatures::Player>();
  chest.Owner().SetPosition({5, 0, 0});
  chest.SetCurrentRoom(sight.room);
  EXPECT_THROW(sight.camera.FocusInteractiveItem(nullptr), std::invalid_argument);

  sight.camera.FocusInteractiveItem(&chest);
  const struct {
    double after;
    float from, to;  // where the camera looks: 0 is the hero, 5 the chest
  } looks[] = {{0.2, 1, 4.99f}, {0.3, 5, 5}, {1.3, 5, 5}, {0.3, 0.01f, 4}, {0.4, 0, 0}};
  for (auto& look : looks) {
    sight.Seconds(look.after);
    EXPECT_GE(sight.view.focus.x, look.from - 0.001f);
    EXPECT_LE(sight.view.focus.x, look.to + 0.001f);
  }
}

TEST(CameraControl, GoesAlongWithAHeroWhoIsCarriedOffMeanwhile) {
  Sight sight;
  sight.game.SetCamera(sight.camera);
  auto& entrance = sight.Add("Entrance").Add<creatures::Player>();
  entrance.SetCurrentRoom(sight.room);
  sight.camera.FocusInteractiveItem(&entrance);
  sight.Seconds(0.6);

  const Vector3 below{0, 0, -200};
  world::Room& bonusRoom = sight.pool.GetRoom(world::RoomTypes::Bonus);
  bonusRoom.Place(bonusRoom.CurrentRotation(), foundation::To2(below), 0);
  sight.hero.Owner().SetPosition(below);
  sight.hero.SetCurrentRoom(&bonusRoom);
  for (const double after : {0.02, 1.5, 0.2}) {
    sight.Seconds(after);
    EXPECT_LT(engine::Distance(sight.view.focus, below), 0.001f);
  }
}

TEST(CameraControl, KeepsWallsOpenBeforeANearEnemy) {
  Sight sight;
  auto& enemy = sight.Add("Enemy").Add<creatures::Player>();
  enemy.SetCurrentRoom(sight.room);
  enemy.SetAlive(true);
  enemy.Owner().SetPosition({3, 0, 0});
  sight.hero.SetCurrentTarget(&enemy);
  sight.Seconds(0.5);
  EXPECT_LT(engine::Distance(sight.view.toSecondFocus, {3, 0, 0}), 0.001f);

  enemy.Owner().SetPosition({9, 0, 0});
  sight.Seconds(1.6);
  EXPECT_EQ(sight.view.toSecondFocus, Vector3{});
}

TEST(CameraControl, KnowsWhoIsSeenFromHeadToFoot) {
  Sight sight;
  const Vector3 ahead = engine::Normalized(Vector3{1, 0, 1}), right = engine::Normalized(Vector3{1, 0, -1});
  const struct {
    const char* why;
    Vector3 place;
    bool seen;
  } cases[] = {{"beside the hero", right * 6, true}, {"beyond the right edge", right * 10, false},
               {"behind him", ahead * 3, true},      {"his head is above the picture", ahead * 6, false},
               {"before him", ahead * -2, true},     {"below the picture", ahead * -5, false}};
  for (auto& [why, place, seen] : cases) EXPECT_EQ(sight.camera.Shows(place, 2), seen) << why;
}

TEST(CameraControl, ShakesAndCalmsDown) {
  Sight sight;
  const float height = sight.view.Owner().Position().y;
  sight.camera.Shake(0.1f, 0.3f, 0.3f);
  sight.Frames(2);
  EXPECT_FLOAT_EQ(sight.view.Owner().Position().y, height);
  float lowest = height;
  for (int i = 0; i < 20; ++i) {
    sight.Frames();
    lowest = std::min(lowest, sight.view.Owner().Position().y);
  }
  EXPECT_LT(lowest, height - 0.1f);
  EXPECT_GT(lowest, height - 0.3f);
  sight.Seconds(3);
  EXPECT_FLOAT_EQ(sight.view.Owner().Position().y, height);
}
