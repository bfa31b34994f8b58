#pragma once
#include <filesystem>

namespace app {
class Game;
}

// In builds for developers.
namespace devtools {

void AddPanels();                   // from the program's first frame to its last
void AddPanelsTo(app::Game& game);  // those that need a session, as long as it lasts

std::filesystem::path NewScreenshot();  // a name for it, in "Screenshots" where the program was started

}  // namespace devtools
