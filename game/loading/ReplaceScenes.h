#pragma once
#include <string>

namespace loading {

// Loads a scene and unloads all others. If that fails, there is nothing left to play, so the program quits with the
// error.
void ReplaceScenes(const std::string& scene);

}  // namespace loading
