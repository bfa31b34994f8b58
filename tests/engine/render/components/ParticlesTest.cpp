/*
 * Counts the sprites a particle component draws, for a single burst and for a steady rate. Make
 * prepares the component on an inactive object, world frames advance it, and VisibleCount draws it
 * into the list that the fixture shares between counts.
 */
#include "engine/render/components/Particles.h"

#include "tests/support/TestWorld.h"

using engine::Particles;

namespace {

struct ParticlesTest : testing::Test {
  // Sets fields before the component first runs, as content does.
  Particles& Make(void (*set)(Particles&)) {
    engine::Object& object = world.Add("Effect");
    object.SetActive(false);
    auto& particles = object.Add<Particles>();
    set(particles);
    object.SetActive(true);
    return particles;
  }
  size_t VisibleCount(Particles& particles) {
    // The list is reused, so without this the sprites of earlier counts could be included.
    list.Clear();
    particles.Draw(list);
    return list.sprites.size();
  }

  TestWorld world;
  engine::DrawList list;
};

}  // namespace

TEST_F(ParticlesTest, BurstEmitsOnceAndFades) {
  Particles& sparks = Make([](Particles& p) {
    p.burst = 12;
    p.life = {0.3f, 0.3f};
  });
  world.Frames(2);
  EXPECT_EQ(VisibleCount(sparks), 12u);
  world.Frames(60);
  EXPECT_EQ(VisibleCount(sparks), 0u);
  EXPECT_FALSE(sparks.Alive());

  // Play starts the burst again, and its 12 particles are drawn before another frame has passed.
  sparks.Play();
  EXPECT_EQ(VisibleCount(sparks), 12u);
}

TEST_F(ParticlesTest, ParticleCountIsSteadyUntilStopped) {
  Particles& dust = Make([](Particles& p) {
    p.rate = 10;
    p.life = {2, 2};
    p.prewarmed = true;
  });
  world.Frames(2);
  // 10 particles a second that live for 2 seconds make 20. Without prewarming, two frames would
  // yield hardly any.
  EXPECT_NEAR(VisibleCount(dust), 20, 1) << "prewarmed";
  world.Frames(300);
  EXPECT_NEAR(VisibleCount(dust), 20, 1);

  dust.Stop();
  world.Frames(60);
  // 60 frames are half of the 2 second lifetime, and the ages are evenly spread, so half of the 20
  // are left.
  EXPECT_NEAR(VisibleCount(dust), 10, 1) << "living particles finish their lifetime";
}
