#pragma once
#include <gtest/gtest.h>

#include "game/Program.h"
#include "game/config/Locations.h"
#include "tests/support/TempFolder.h"

// The real game, played without a display through its own controls. Steps that do not come about fail the journey.
class Journey : public testing::Test {
 protected:
  explicit Journey(const app::StartOptions& start = {}) : start(start) {}

  // What stands here in place of the first dungeon; changed before the first load, it counts.
  config::DungeonLocation& OwnDungeon();

  void Play(double seconds);
  void WaitForState(const std::string& state, double seconds = 60);  // of the game flow
  // Presses what stands at this path of objects, as a player would: it must be in sight and nothing may lie over it.
  void Tap(const std::string& path);
  void TakePicture(const std::string& name);  // into build/gallery

  TempFolder folder;
  const app::StartOptions start;
  std::shared_ptr<config::DungeonLocation> own;
  Program game{{.offscreen = true, .seed = 1, .data = folder.path, .start = start}};
};
