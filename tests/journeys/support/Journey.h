#pragma once
#include <gtest/gtest.h>

#include "game/app/App.h"
#include "game/model/account/Data.h"
#include "tests/support/GameDriver.h"

// The real game, played without a display. Starts right in the first dungeon, with a temporary hero. `Journey({})`
// starts like a player does, with hero selection and the hall.
class Journey : public testing::Test, protected GameDriver {
 protected:
  explicit Journey(const app::StartOptions& start = {.dungeon = 1})
      : GameDriver({.offscreen = true, .seed = 1, .start = start}) {}

  static model::Character& Hero() { return app::App::Data().Hero(); }
};
