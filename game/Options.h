#pragma once
#include <filesystem>
#include <optional>
#include <span>
#include <stdexcept>

#include "game/app/StartOptions.h"

// What the player of the command line asks for.
struct Options {
  bool offscreen = false;         // no display; the clock is stepped, as fast as the machine can
  bool controls = false;          // the pages with every control lie over the first dungeon
  std::optional<int> frames;      // ends after them
  std::optional<double> seconds;  // also while the run is held
  std::filesystem::path picture;  // of the last frame
  std::optional<int> seed;
  std::filesystem::path data;   // where settings and saves lie; empty: the player's own folder
  std::filesystem::path sound;  // what is heard, as a WAV file; offscreen only
  std::string server;           // where the game server answers; empty: services.xml knows
  app::StartOptions start;

  std::filesystem::path DataFolder() const;
};

// Something on the command line that makes no sense.
class WrongOption : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

Options ReadOptions(std::span<const char* const> arguments);
