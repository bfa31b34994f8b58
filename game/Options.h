#pragma once
#include <filesystem>
#include <optional>
#include <span>
#include <stdexcept>

#include "game/app/StartOptions.h"

// Command-line options.
struct Options {
  bool offscreen = false;         // no window; the clock advances in fixed steps, as fast as the machine allows
  bool controls = false;          // show the pages with all UI controls over the first dungeon
  std::optional<int> frames;      // quit after this many
  std::optional<double> seconds;  // quit after this many, even if the game is paused
  std::filesystem::path picture;  // where to save the last frame
  int seed = 1;                   // offscreen only; otherwise, players could choose their luck
  std::filesystem::path data;     // folder for settings and saves; empty: see `DataFolder`
  std::filesystem::path sound;    // WAV file to record the sound to; offscreen only
  std::string server;             // address of the game server; empty: the one in services.xml
  app::StartOptions start;
  std::string answer;  // the text that --help or --version asked for; if it isn't empty, print it instead of playing

  std::filesystem::path DataFolder() const;
};

// An invalid command line.
class WrongOption : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

Options ReadOptions(std::span<const char* const> arguments);
