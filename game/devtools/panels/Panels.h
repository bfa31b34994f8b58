#pragma once
#include <filesystem>

namespace app {
class Game;
}

// Only in developer builds.
namespace devtools {

void AddPanels();                   // available as long as the program runs
void AddPanelsTo(app::Game& game);  // panels that need a session; removed when it ends

std::filesystem::path NewScreenshot();  // unused file name in "Screenshots" in the working directory

}  // namespace devtools
