#include "services/Videos.h"

#include <utility>

namespace services {

void LocalVideos::Update() {
  if (!pending || Result == SimulatedResult::Never) return;
  engine::Operation<bool> operation = *std::exchange(pending, std::nullopt);
  if (Result == SimulatedResult::Fail) return operation.Fail("No video is available");
  operation.Succeed(Result == SimulatedResult::Yes);
}

}  // namespace services
