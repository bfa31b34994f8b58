#include "game/app/GlobalLoadingQueue.h"
#include "tests/support/Journey.h"

namespace {

long allocations = 0;

}  // namespace

// Counts what the whole program asks for.
void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
  std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
  std::free(memory);
}

using Start = Journey;

TEST_F(Start, WaitsAtTheGateWithTheLoadingScreen) {
  WaitForState("InitState", 2);
  Play(3);
  EXPECT_FLOAT_EQ(app::GlobalLoadingQueue::Root()->LoadingProgress(), (300 + 990 * 20 / 120.0f) / 1290);
  TakePicture("loading");
}

TEST_F(Start, AllocatesNothingInAFrameInWhichNothingHappens) {
  WaitForState("InitState", 2);
  Play(1);
  const long before = allocations;
  ASSERT_GT(before, 0);
  Play(10);
  EXPECT_EQ(allocations - before, 0);
}
