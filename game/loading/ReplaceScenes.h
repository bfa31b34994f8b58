#pragma once
#include <string>

namespace loading {

// Loads a scene in place of all others. If it fails there is nothing to play: the program ends and says why.
void ReplaceScenes(const std::string& scene);

}  // namespace loading
