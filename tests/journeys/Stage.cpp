/*
 * Puts each kind of monster, and the hero, through attacks, a hit, a walk and death on the stage,
 * and breaks each placeable item there. A callback counts the sounds as they are played.
 * PlayAnimation sets that count to zero before it starts an animation, so ExpectSounds hears only
 * what has come since.
 */
#include "game/devtools/Stage.h"
#include "game/config/MonsterRecords.h"

#include <set>

#include "engine/audio/Audio.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/Attack.h"
#include "game/config/Tables.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/ui/screens/results/RunScreens.h"
#include "tests/journeys/support/Journey.h"

namespace {

using enum devtools::Stage::AnimationsEnum;

// The stage is a tool for developers: it shows any monster or item in an empty room.
struct Stage : Journey {
  void SetUp() override {
    WaitForState("GameState", 10);
    TheStage().Load(config::Theme::Mineshaft);
    PlayUntil("stage", 10, [] { return TheStage().IsOpen(); });
    app::Session<ui::RunScreens>().HideHud();
    Play(1);
    engine::Audio::Current()->onPlayed = [this](const std::string&) { ++sounds; };
  }
  // The callback refers to this fixture, so it must be gone before the fixture is.
  void TearDown() override { engine::Audio::Current()->onPlayed = {}; }

  static devtools::Stage& TheStage() { return devtools::Stage::Of(app::App::Game()); }
  static creatures::BaseMonster& Monster() { return *TheStage().Monster(); }

  // Puts the monster in the middle of the frame.
  void Show(const std::string& kind) {
    TheStage().SetMonster(kind);
    auto& camera = app::Session<presentation::CameraControl>();
    camera.Follow(&Monster());
    // Steps back for tall monsters: a height of 2 gives a distance of 9.
    camera.SetPose({.angle = 40, .distance = 5 + 2 * Monster().Height()});
  }

  static std::set<std::string> Kinds() {
    std::set<std::string> kinds = {devtools::Stage::heroId};
    for (const auto& monster : app::App::Service<config::Tables>().monstersParameters) kinds.insert(monster.Id);
    return kinds;
  }

  void PlayAnimation(devtools::Stage::AnimationsEnum animation, const std::string& state,
                     const devtools::Stage::Attack& attack = nullptr) {
    // The monster must have finished its last animation, and the count is reset only then, so that
    // late sounds of the old one aren't counted.
    PlayUntil("idle monster", 10, [] { return Monster().IsIdling(); });
    sounds = 0;
    TheStage().PlayMobAnimation(animation, attack);
    PlayUntil(state, 3, [&] { return Monster().StateName() == state; });
  }
  void ExpectSounds(int count = 1) {
    // Waits, because a sound may come later than the state it belongs to. More sounds than
    // expected are fine.
    PlayUntil("sounds in the " + Monster().StateName(), 3, [&] { return sounds >= count; });
  }

  int sounds = 0;
};

}  // namespace

TEST_F(Stage, EveryMonsterAttacksStaggersWalksAndDies) {
  for (const std::string& kind : Kinds()) {
    SCOPED_TRACE(kind);
    Show(kind);
    for (const auto& attack : TheStage().Attacks()) {
      PlayAnimation(Attack, "AttackState", attack);
      // Lets the wind-up pass, so that the picture shows the blow itself.
      Play(attack->WindUpDuration());
      TakeScreenshot("stage/" + attack->id);
      ExpectSounds();
    }
    PlayAnimation(GotHit, "GotHitState");
    ExpectSounds(2);  // the blow, and the monster's cry

    const engine::Vector2 home = Monster().Position2D();
    TheStage().PlayMobAnimation(Move);
    // A walk is judged by the way covered, more than 1 from where it began, and not by a state.
    PlayUntil("walk", 3, [&] { return engine::Distance(Monster().Position2D(), home) > 1; });
    // Death comes last, since every PlayAnimation needs an idle monster first.
    PlayAnimation(Dead, "DieState");
    ExpectSounds();
  }
}

TEST_F(Stage, PlaceableItemsBreakWithASound) {
  for (const std::string& path : TheStage().PlaceableItems()) {
    SCOPED_TRACE(path);
    TheStage().LoadPlaceableItem(path);
    Play(0.5);
    // Sounds from loading the item don't count. No time passes after the break, so its sound must
    // start at once.
    sounds = 0;
    TheStage().BreakItem();
    EXPECT_GT(sounds, 0);
  }
}
