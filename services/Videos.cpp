#include "services/Videos.h"

#include <utility>

namespace services {

void LocalVideos::Update() {
  if (!shown || Answer == services::Answer::Never) return;
  engine::Operation<> answered = *std::exchange(shown, std::nullopt);
  if (Answer == services::Answer::Fail) return answered.Fail("No video is available");
  answered.Succeed(Answer == services::Answer::Yes);
}

}  // namespace services
