/*
 * Follows the number of sprites that a particle component draws, after one burst and at a constant
 * rate. The component gets its fields on an inactive object in Make, lives through some world
 * frames, and is then drawn and counted by Seen.
 */
#include "engine/render/seen/Particles.h"

#include "tests/support/TestWorld.h"

using engine::Particles;

namespace {

struct ParticlesTest : testing::Test {
  // Sets fields before the component first runs, as content does.
  Particles& Make(void (*set)(Particles&)) {
    engine::Object& object = world.Add("Effect");
    object.SetActive(false);
    auto& made = object.Add<Particles>();
    set(made);
    object.SetActive(true);
    return made;
  }
  size_t Seen(Particles& particles) {
    // Each count needs an empty list, because the fixture keeps the same one for the whole test.
    list.Clear();
    particles.Draw(list);
    return list.sprites.size();
  }

  TestWorld world;
  engine::DrawList list;
};

}  // namespace

TEST_F(ParticlesTest, BurstsOnceAndFadesAway) {
  Particles& sparks = Make([](Particles& p) {
    p.burst = 12;
    p.life = {0.3f, 0.3f};
  });
  world.Frames(2);
  EXPECT_EQ(Seen(sparks), 12u);
  world.Frames(60);
  EXPECT_EQ(Seen(sparks), 0u);
  EXPECT_FALSE(sparks.Alive());

  sparks.Play();
  // No frame has passed since Play, so the new burst must be there at once.
  EXPECT_EQ(Seen(sparks), 12u);
}

TEST_F(ParticlesTest, KeepsItsNumberWhileItBearsAndLosesItWhenStopped) {
  Particles& dust = Make([](Particles& p) {
    p.rate = 10;
    p.life = {2, 2};
    p.settled = true;
  });
  world.Frames(2);
  // The settled number is rate times life, 10 x 2 = 20, and it's reached after only two frames
  // because of `settled`.
  EXPECT_NEAR(Seen(dust), 20, 1) << "prewarmed";
  world.Frames(300);
  EXPECT_NEAR(Seen(dust), 20, 1);

  dust.Stop();
  world.Frames(60);
  // Half of the 2 second lifetime has passed with nothing new emitted, so about half of the 20
  // remain.
  EXPECT_NEAR(Seen(dust), 10, 1) << "living particles finish their lifetime";
}
