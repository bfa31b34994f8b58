#pragma once
#include <filesystem>

namespace app {
class Game;
}

// Only in developer builds.
namespace devtools {

void AddPanels();                   // available as long as the program runs
void AddPanelsTo(app::Game& game);  // those that need a session, for as long as it lasts

std::filesystem::path NewScreenshot();  // unused file name in "Screenshots" in the working directory

}  // namespace devtools
