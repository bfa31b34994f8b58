/*
 * Checks that the volume of sound effects, set in one run of the game, is kept after a restart.
 */
#include "game/presentation/sound/SoundHandler.h"
#include "tests/journeys/support/Journey.h"

using RememberedSettings = Journey;

TEST_F(RememberedSettings, SoundVolumeSurvivesARestart) {
  WaitForState("GameState");
  presentation::SoundHandler sound;
  sound.SetSfxVolume(0.25f);
  Restart();
  WaitForState("GameState");
  EXPECT_FLOAT_EQ(presentation::SoundHandler::GetSfxVolume(), 0.25f);
}
