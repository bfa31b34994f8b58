#include <fmt/format.h>

#include "game/Program.h"

int main(int count, char** arguments) {
  try {
    Program(ReadOptions({arguments + 1, arguments + count})).Run();
    return 0;
  } catch (const WrongOption& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
