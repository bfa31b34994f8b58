#pragma once
#include <string>

namespace presentation {

// Plays sounds by the names of what happens.
class SoundHandler {
 public:
  void RaiseEvent(const std::string& /*name*/, int /*index*/ = -1) {}
};

}  // namespace presentation
