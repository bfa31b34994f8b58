/*
 * Checks how ParticlesManager starts, extends, ends and reuses effects on a target. The fixture
 * writes two effect templates to a temporary folder, the instant "sparks" and the continuous
 * "glow", and gives them to the manager through Templates. PlayOn returns the running effect, and
 * the tests let time pass to see when it stops. A continuous effect first leaves the manager's
 * list and then fades, so HasEffect and Running can differ.
 */
#include "game/presentation/effects/ParticlesManager.h"

#include <fstream>

#include "engine/core/Time.h"
#include "engine/scene/ComponentClass.h"
#include "game/assets/Templates.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"

namespace {

struct ParticlesManagerTest : testing::Test {
  TempFolder folder;
  TestWorld world;
  std::unique_ptr<engine::Assets> assets;
  std::unique_ptr<assets::Templates> templates;
  presentation::ParticlesManager& particles = world.Add("game").Add<presentation::ParticlesManager>();
  engine::Object& goblin = world.Add("goblin");

  ParticlesManagerTest() {
    // The class must be registered and the files written before the templates are used, because
    // the files name ParticlesControl as their component.
    engine::Register<presentation::ParticlesControl>();
    Write("sparks", "lifeTime='.5'");
    Write("glow", "isInstant='false' lifeTime='1'");
    assets = std::make_unique<engine::Assets>(std::vector{folder.path});
    templates = std::make_unique<assets::Templates>(*assets);
    particles.Init(*templates);
  }

  void Write(const std::string& name, const std::string& fields) {
    const auto effects = folder.path / "templates/Prefabs/Common/effect";
    std::filesystem::create_directories(effects);
    std::ofstream(effects / (name + ".xml")) << "<object><ParticlesControl " << fields << "/></object>";
  }
};

}  // namespace

TEST_F(ParticlesManagerTest, FinishedInstantEffectIsReused) {
  auto* first = particles.PlayOn(goblin, "effect/sparks");
  EXPECT_TRUE(first->Running());
  world.Seconds(0.6);
  EXPECT_FALSE(first->Running());
  // Getting the same pointer again shows that the finished effect was restarted, not created anew.
  EXPECT_EQ(particles.PlayOn(goblin, "effect/sparks"), first);
}

TEST_F(ParticlesManagerTest, ContinuousEffectEndsOnTimeAndFades) {
  auto* glow = particles.PlayOn(goblin, "effect/glow", 2);
  goblin.SetPosition({5, 0, 0});
  world.Seconds(1);
  EXPECT_NEAR(glow->Owner().Position().x, 5, 1e-4f);
  // The same effect can't be started twice on one target while it runs; its end has to be moved
  // instead.
  EXPECT_THROW(particles.PlayOn(goblin, "effect/glow", 2), std::logic_error);

  // One second has passed, so the end moves from 2 to 4 seconds. The glow is still there at 3.5,
  // has ended at 4.1, and its particles, which live for one second, are gone at 5.2.
  particles.UpdateEffectEndTime(goblin, "effect/glow", engine::Time::Now() + 3);
  world.Seconds(2.5);
  EXPECT_TRUE(particles.HasEffect(goblin, "effect/glow"));
  world.Seconds(0.6);
  EXPECT_FALSE(particles.HasEffect(goblin, "effect/glow"));
  EXPECT_TRUE(glow->Running()) << "it is still fading";
  world.Seconds(1.1);
  EXPECT_FALSE(glow->Running());
}

TEST_F(ParticlesManagerTest, EffectsEndWithTheirTarget) {
  auto* glow = particles.PlayOn(goblin, "effect/glow", 100);
  goblin.DestroyNow();
  // Nobody stops the glow here, although it had 100 seconds to go: the manager has to notice by
  // itself that the target is gone.
  world.Frames(2);
  EXPECT_EQ(particles.Count(), 0u);
  EXPECT_FALSE(glow->Running());
}

TEST_F(ParticlesManagerTest, EffectsEndWithTheirTargetInAnyUpdateOrder) {
  auto* glow = particles.PlayOn(goblin, "effect/glow", 100);
  constexpr bool immediately = true;
  // Stopping immediately skips the fading, so the glow is finished at once and can be reused
  // below.
  particles.StopAllEffectsOn(goblin, immediately);
  // Managers share finished effects. This one reuses the glow, but is updated after it.
  auto& later = world.Add("next game").Add<presentation::ParticlesManager>();
  later.Init(*templates);
  EXPECT_EQ(later.PlayOn(goblin, "effect/glow", 100), glow);
  goblin.DestroyNow();
  world.Frames(2);
  EXPECT_EQ(later.Count(), 0u);
  EXPECT_FALSE(glow->Running());
}

TEST_F(ParticlesManagerTest, MissingEffectIsLoggedOnce) {
  ExpectLog("No particles for effect/none");
  // Each of the three attempts returns null, but only one message may appear in the log.
  for (int i = 0; i < 3; ++i) EXPECT_FALSE(particles.PlayOn(goblin, "effect/none", 1));
}
