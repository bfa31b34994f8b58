/*
 * Checks the strength of a lamp flash over its life. The fixture is itself the test world and
 * starts a flash of strength 2 that lasts 1 second and fades during the second half; Strength then
 * draws the lamp to measure it.
 */
#include "engine/render/components/TimedEffect.h"

#include "engine/render/components/LampFlash.h"
#include "tests/support/TestWorld.h"

namespace {

struct LampFlashTest : testing::Test, TestWorld {
  engine::Object& lamp = Add("lamp");
  engine::LampFlash& flash = lamp.Add<engine::LampFlash>();

  LampFlashTest() {
    flash.strength = 2;
    flash.life = 1;
    flash.fadeOut = 0.5f;
    flash.Play();
  }

  float Strength() {
    engine::DrawList list;
    engine::DrawSubtree(lamp, list);
    // Once the flash is over there may be no lamp in the list, which counts as 0.
    return list.lamps.empty() ? 0 : list.lamps[0].strength;
  }
};

}  // namespace

TEST_F(LampFlashTest, FlashFadesOut) {
  Seconds(0.25);
  EXPECT_NEAR(Strength(), 2, 0.01f);
  Seconds(0.5);
  // After 0.75 seconds the fade from 0.5 to 1 is half done, so 2 has become 1.
  EXPECT_NEAR(Strength(), 1, 0.1f);
  Seconds(0.5);
  EXPECT_EQ(Strength(), 0);
}

TEST_F(LampFlashTest, RepeatingFlashLastsUntilStopped) {
  flash.loops = true;
  flash.fadeOut = 0;
  // More than three lives of 1 second, so a flash that didn't repeat would be over.
  Seconds(3.3);
  EXPECT_NEAR(Strength(), 2, 0.01f);
  flash.Stop();
  Seconds(0.125);
  EXPECT_NEAR(Strength(), 1, 0.2f) << "any effect takes a quarter of a second to stop";
  Seconds(0.2);
  EXPECT_EQ(Strength(), 0);
}
