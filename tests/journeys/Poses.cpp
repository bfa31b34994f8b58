/*
 * Takes screenshots of both heroes, first in seven fixed animation states and then in the middle
 * of their attacks. Each fixture starts a game for its hero, and its Show drives the animator
 * directly instead of waiting for a fight. The attack fixture reads the attacks from the config
 * tables, stops each one while the weapon's trail should be visible, and checks that updating and
 * drawing the trail allocates no memory. The Drow fixtures only pass another hero class, because
 * TEST_F creates its fixture without arguments.
 */
#include <set>

#include "engine/animation/Animator.h"
#include "engine/animation/WeaponTrail.h"
#include "game/app/App.h"
#include "game/config/AttackDefinitions.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/journeys/support/Journey.h"

namespace {

// All animations of a hero at their most telling moment, as the player sees them.
struct Poses : Journey {
  explicit Poses(config::PlayerClass hero = config::PlayerClass::Dwarf) : Journey({.dungeon = 1, .hero = hero}) {}

  void Show(const std::string& hero) {
    WaitForState("GameState", 10);
    Play(3);
    auto& animator = Fighter().Owner().Need<engine::Animator>();
    const std::pair<const char*, float> animations[] = {
        {"idle", 0.2f}, {"move", 0.1f}, {"attack", 0.44f}, {"hit", 0.35f}, {"stun", 0.3f}, {"jump", 1}, {"dead", 1}};
    for (const auto& [state, progress] : animations) {
      animator.Play(std::string("base.") + state, progress);
      TakeScreenshot("pose_" + hero + "_" + state);
    }
  }
};

// A hero in an empty dungeon who attacks in every possible way. The screenshots show the weapon's trail.
struct PosesInAttacks : Journey {
  explicit PosesInAttacks(config::PlayerClass hero = config::PlayerClass::Dwarf)
      : Journey({.hero = hero, .emptyDungeon = config::Theme::Mineshaft}) {}

  void Show(const std::string& hero) {
    WaitForState("GameState", 10);
    Play(2);
    for (const int type : AttackTypes()) {
      Attack(type);
      ExpectNoAllocations();
      TakeScreenshot(fmt::format("attack_{}_{}", hero, type));
      Play(1);
    }
  }

  static std::set<int> AttackTypes() {
    std::set<int> types;
    for (const auto& [id, attack] : app::App::Service<config::Tables>().playerAttacks.animations) {
      // Leaps are told by a negative threshold and left out. The other thresholds serve as attack
      // types, and the set keeps each of them once, so that no two screenshots of a hero get the
      // same name.
      const bool isLeap = attack.Threshold < 0;
      if (attack.PlayerClass == Hero().playerClass && !isLeap) types.insert(attack.Threshold);
    }
    return types;
  }

  void Attack(int type) {
    auto& animator = Fighter().Owner().Need<engine::Animator>();
    animator.Set("moving", false);
    animator.Set("attack_type", type);
    animator.Set("attack_speed", 1);
    animator.SetTrigger("attack");
    // The trigger needs a frame to take effect, so that the clip read below is the one of the
    // attack.
    Frame();
    const engine::Clip& clip = *animator.CurrentClip();
    const float strike = clip.FindEvent("Empty")->time, endOfTrail = clip.FindEvent("TrailHideEvent")->time;
    // Stops at the earlier of the two events, because the trail is hidden after the second. With a
    // strike at 0.5 and the trail's end at 0.4, it stops at 0.4.
    PlayUntil("strike", 2, [&] { return animator.Progress() >= std::min(strike, endOfTrail); });
  }

  static void ExpectNoAllocations() {
    auto& trail = *Fighter().Owner().GetInSubtree<engine::WeaponTrail>();
    engine::DrawList list;
    for (int i = 0; i < 2; ++i) trail.Draw(list);  // reserves memory, because the trail grows in the next update
    list.Clear();
    const long before = Allocations();
    trail.OnLateUpdate();
    trail.Draw(list);
    EXPECT_EQ(Allocations(), before);
    // An invisible trail would pass the allocation check too, as there would be nothing to draw.
    EXPECT_TRUE(list != engine::DrawList()) << "the trail is visible";
  }
};

struct PosesInDrowAttacks : PosesInAttacks {
  PosesInDrowAttacks() : PosesInAttacks(config::PlayerClass::Drow) {}
};

struct PosesOfTheDrow : Poses {
  PosesOfTheDrow() : Poses(config::PlayerClass::Drow) {}
};

}  // namespace

TEST_F(Poses, DwarfShowsAllPoses) {
  Show("dwarf");
}
TEST_F(PosesOfTheDrow, DrowShowsAllPoses) {
  Show("drow");
}

TEST_F(PosesInAttacks, DwarfAttacksLeaveATrail) {
  Show("dwarf");
}
TEST_F(PosesInDrowAttacks, DrowAttacksLeaveATrail) {
  Show("drow");
}
