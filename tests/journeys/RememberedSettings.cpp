#include "game/presentation/sound/SoundHandler.h"
#include "tests/journeys/support/Journey.h"

using RememberedSettings = Journey;

TEST_F(RememberedSettings, SoundVolumeAndDateSurviveARestart) {
  WaitForState("GameState");
  presentation::SoundHandler sound;
  sound.SetSfxVolume(0.25f);
  const engine::DateTime later(2026, 3, 1, 9);
  SetDate(later);
  Restart();
  WaitForState("GameState");
  EXPECT_FLOAT_EQ(presentation::SoundHandler::GetSfxVolume(), 0.25f);
  EXPECT_EQ(engine::DateTime::UtcNow().Date(), later.Date());
}
