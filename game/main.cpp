#include <fmt/format.h>

#include "engine/input/Application.h"
#include "game/Program.h"

int main(int count, char** arguments) {
  Options options;
  try {
    options = ReadOptions({arguments + 1, arguments + count});
    Program(options).Run();
    return 0;
  } catch (const WrongOption& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    if (!options.offscreen) engine::Application::ShowFault(error.what());
    return 1;
  }
}
