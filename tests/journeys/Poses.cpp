#include "engine/animation/Animator.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "tests/journeys/support/Journey.h"

namespace {

// Every movement of a hero, in its most telling moment, seen as the player sees it.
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
