#include "game/app/GlobalLoadingQueue.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/journeys/support/Journey.h"

using Start = Journey;

TEST_F(Start, WaitsAtTheGateWithTheLoadingScreen) {
  WaitForState("InitState", 2);
  Play(3);
  EXPECT_FLOAT_EQ(app::GlobalLoadingQueue::Root()->LoadingProgress(), 300 / 1290.0f);
  TakePicture("loading");
}

TEST_F(Start, AllocatesNothingInAFrameInWhichNothingHappens) {
  WaitForState("InitState", 2);
  Play(1);
  const long before = Allocations();
  ASSERT_GT(before, 0);
  Play(10);
  EXPECT_EQ(Allocations() - before, 0);
}
