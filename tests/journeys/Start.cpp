#include "tests/journeys/support/Journey.h"

using Start = Journey;

TEST_F(Start, ShowsTheLoadingScreenOnTheWayDown) {
  WaitForState("LocationLoadingState", 5);
  TakePicture("loading");
}
