#include "game/app/GlobalLoadingQueue.h"
#include "tests/journeys/support/Journey.h"

using Start = Journey;

TEST_F(Start, WaitsAtTheGateWithTheLoadingScreen) {
  WaitForState("InitState", 2);
  Play(3);
  EXPECT_FLOAT_EQ(app::GlobalLoadingQueue::Root()->LoadingProgress(), 300 / 1290.0f);
  TakePicture("loading");
}
