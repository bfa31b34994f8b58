/*
 * Ends the pending video's operation with the simulated result, or leaves it open for Never.
 */
#include "services/Videos.h"

#include <utility>

namespace services {

void LocalVideos::Update() {
  if (!pending || result == SimulatedResult::Never) return;
  // Emptied first, so that a listener can call Show again without losing the new operation.
  engine::Operation<bool> operation = *std::exchange(pending, std::nullopt);
  if (result == SimulatedResult::Fail) return operation.Fail("No video is available");
  operation.Succeed(result == SimulatedResult::Yes);
}

}  // namespace services
