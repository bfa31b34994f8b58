/*
 * Checks typed preferences on top of the text settings: conversion, defaults and encrypted
 * storage. Get reads the current settings on each call, so a test can store a text first and then
 * look at what the preference makes of it.
 */
#include "game/foundation/Preference.h"

#include <gtest/gtest.h>

#include "engine/data/Settings.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TestWorld.h"

using engine::Settings;
using foundation::Storage;

namespace {
struct PreferenceTest : testing::Test {
  TestWorld world;  // has its own, empty settings
};
}  // namespace

TEST_F(PreferenceTest, NumbersMayHaveADecimalPointOrComma) {
  const struct {
    const char *why, *stored;
    float read;
  } cases[] = {{"nothing stored", "", 64.5f}, {"a point", "60.5", 60.5f}, {"a comma", "60,5", 60.5f}};
  // Created once before the loop. The later stores are still seen, and an empty text counts as no
  // value.
  const foundation::Preference<float> view{"view", 64.5f};
  for (const auto& [why, stored, read] : cases) {
    Settings::Current().Set("view", stored);
    EXPECT_EQ(view.Get(), read) << why;
  }
}

TEST_F(PreferenceTest, BrokenNumberGivesTheDefault) {
  Settings::Current().Set("seen_version", "new");
  // A text that can't be converted is logged, and the caller gets the default without an
  // exception.
  ExpectLog("Exception while converting seen_version Player Pref");
  EXPECT_EQ(foundation::Preference<int>("seen_version", -1).Get(), -1);
}

TEST_F(PreferenceTest, SecretsAreStoredEncrypted) {
  const std::string login = "dwarf,secret";
  const foundation::Preference<std::string> key{"key", {}, Storage::Encrypted};
  key.Set(login);
  EXPECT_EQ(key.Get(), login);
  const std::string stored = Settings::Current().Get("key");
  // Needed for the next check, as an empty text wouldn't contain the secret either.
  EXPECT_FALSE(stored.empty());
  EXPECT_EQ(stored.find("secret"), std::string::npos);
}
