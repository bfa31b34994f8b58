/*
 * Checks how the game starts: its loading screen, clicks during loading, the text of an error, and
 * a separate run of the program without its terms.
 */
#include <sys/wait.h>

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/input/Application.h"
#include "game/flow/ErrorHandler.h"
#include "tests/journeys/support/Journey.h"

using Start = Journey;

TEST_F(Start, LoadingScreenAppearsBeforeTheDungeon) {
  WaitForState("LocationLoadingState", 5);
  TakeScreenshots("loading");
}

// The loading screen must cover even the topmost row of pixels: a click that misses it would crash the game.
TEST_F(Start, ClicksAtTheEdgeAreIgnoredWhileTheGameLoads) {
  PlayUntil("dungeon", 60, [this] {
    // Taps again at each step until the dungeon is there, so the whole loading time is covered.
    Tap(engine::Vector2{640, 720});
    return State() == "GameState";
  });
}

TEST_F(Start, LoadingErrorIsPrintedOnOneLine) {
  WaitForState("LocationLoadingState", 5);
  app::App::Service<flow::ErrorHandler>().Handle("Can't read the tables.\r\nUnexpected end.");
  // The line break of two characters, \r\n, becomes a single space.
  EXPECT_EQ(engine::Application::Failure(), "Can't read the tables. Unexpected end.");
}

TEST(StartWithoutTexts, GameExitsAndNamesTheMissingFile) {
  const TempFolder copy;
  const std::filesystem::path program = copy.path / "buried_king", content = copy.path / "content";
  copy_file(engine::ContentFolder().parent_path() / "buried_king", program);
  create_directory(content);
  for (const auto& entry : std::filesystem::directory_iterator(engine::ContentFolder())) {
    // Links everything except the terms, which makes them the one thing that the copied program
    // lacks.
    if (entry.path().filename() != "terms") create_symlink(canonical(entry), content / entry.path().filename());
  }
  const std::string command =
      fmt::format("{0}/buried_king --offscreen --frames 600 --data {0}/data >{0}/output 2>&1", copy.path.string());
  // std::system returns a wait status, from which the macro takes the program's own exit code.
  EXPECT_EQ(WEXITSTATUS(std::system(command.c_str())), 1);
  EXPECT_EQ(engine::Files(copy.path).Read("output"),
            fmt::format("ERROR: {}/terms/English is missing\n", content.string()));
  EXPECT_FALSE(exists(copy.path / "data")) << "offscreen runs save nothing";
}
