#include "engine/animation/Animator.h"
#include "engine/animation/SwingArc.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/journeys/support/Journey.h"

namespace {

// All animations of a hero at their most telling moment, as the player sees them.
struct Poses : Journey {
  explicit Poses(config::PlayerClass hero = config::PlayerClass::Dwarf) : Journey({.dungeon = 1, .hero = hero}) {}

  void Show(const std::string& hero) {
    WaitForState("GameState", 10);
    Play(3);
    auto& animator = app::App::Game().Player()->Owner().Need<engine::Animator>();
    const std::pair<const char*, float> moments[] = {{"idle", 0.2f}, {"move", 0.1f}, {"attack", 0.44f}, {"hit", 0.35f},
                                                     {"stun", 0.3f}, {"jump", 1},    {"dead", 1}};
    for (const auto& [state, moment] : moments) {
      animator.Play(std::string("base.") + state, moment);
      TakePicture("pose_" + hero + "_" + state);
    }
  }
};

// A hero on an empty floor who attacks in every possible way. The screenshots show the weapon's trail.
struct PosesInBlows : Journey {
  explicit PosesInBlows(config::PlayerClass hero = config::PlayerClass::Dwarf)
      : Journey({.hero = hero, .floor = config::LevelClass::Mineshaft}) {}

  void Show(const std::string& hero, int types) {
    WaitForState("GameState", 10);
    Play(2);
    for (int type = 0; type < types; ++type) {
      Strike(type);
      ExpectThrift();
      TakePicture(fmt::format("blow_{}_{}", hero, type));
      Play(1);
    }
  }

  void Strike(int type) {
    auto& animator = app::App::Game().Player()->Owner().Need<engine::Animator>();
    animator.Set("moving", false);
    animator.Set("attack_type", type);
    animator.Set("attack_speed", 1);
    animator.SetTrigger("attack");
    Frame();
    const engine::Clip& clip = *animator.CurrentClip();
    const float moment = std::min(clip.FindEvent("Empty")->time, clip.FindEvent("TrailHideEvent")->time);
    PlayUntil("strike", 2, [&] { return animator.Share() >= moment; });
  }

  static void ExpectThrift() {
    auto& trail = *app::App::Game().Player()->Owner().GetBelow<engine::SwingArc>();
    engine::DrawList list;
    for (int i = 0; i < 2; ++i) trail.Draw(list);
    list.Clear();  // keeps its capacity for both
    const long before = Allocations();
    trail.OnLateUpdate();
    trail.Draw(list);
    EXPECT_EQ(Allocations(), before);
    EXPECT_TRUE(list != engine::DrawList()) << "the trail is visible";
  }
};

struct PosesInHerBlows : PosesInBlows {
  PosesInHerBlows() : PosesInBlows(config::PlayerClass::Drow) {}
};

struct PosesOfTheDrow : Poses {
  PosesOfTheDrow() : Poses(config::PlayerClass::Drow) {}
};

}  // namespace

TEST_F(Poses, OfTheDwarf) {
  Show("dwarf");
}
TEST_F(PosesOfTheDrow, AreHerOwn) {
  Show("drow");
}

TEST_F(PosesInBlows, LeaveATrail) {
  Show("dwarf", 9);
}
TEST_F(PosesInHerBlows, LeaveOneToo) {
  Show("drow", 7);
}
