/*
 * These tests check how preferences turn values into stored text and back. They write either
 * through a preference or straight into Settings::Current(), then look at the other side. Each
 * test gets its own TestWorld, so no stored value leaks into the next.
 */
#include "game/model/save/PlayerPrefsWrapper.h"

#include <gtest/gtest.h>

#include "engine/data/Settings.h"
#include "game/online/PlayerRecords.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TestWorld.h"

using engine::Settings;
using Prefs = model::PlayerPrefsWrapper;

namespace {
struct PlayerPrefs : testing::Test {
  TestWorld world;  // with an empty store of its own
};
}  // namespace

TEST_F(PlayerPrefs, ReadNumbersOfEveryCountry) {
  const struct {
    const char *why, *stored;
    float read;
  } cases[] = {{"nothing stored", "", 64.5f}, {"a point", "60.5", 60.5f}, {"a comma", "60,5", 60.5f}};
  // Both "60.5" and "60,5" must give 60.5, whichever sign the system's language uses for decimals.
  const foundation::Preference<float> view{"view", 64.5f};
  for (const auto& [why, stored, read] : cases) {
    Settings::Current().Set("view", stored);
    EXPECT_EQ(view.Get(), read) << why;
  }
}

TEST_F(PlayerPrefs, AnswerTheDefaultForABrokenNumber) {
  Settings::Current().Set("seen_privacy_policy_version", "new");
  // The message has to be announced before Get, which causes it.
  ExpectLog("Exception while converting seen_privacy_policy_version Player Pref");
  EXPECT_EQ(Prefs::SeenPrivacyPolicyVersion.Get(), -1);
}

TEST_F(PlayerPrefs, WriteSomeChoicesButNeverReadThem) {
  Prefs::YesNoView.Set(true);
  EXPECT_EQ(Settings::Current().Get("yes_no_view"), "True");
  EXPECT_FALSE(Prefs::YesNoView.Get());
}

TEST_F(PlayerPrefs, KeepLoginsExactlyButSealed) {
  // Contains a comma, a point and the word True, which the conversions of other preferences treat
  // specially; a login must come back unchanged.
  const std::string login = "a,b.c True";
  Prefs::AuthenticationKey.Set(login);
  Prefs::PlayerId.Set(std::make_shared<online::PlayerId>(online::PlayerId{"17", "secret"}));
  EXPECT_EQ(Prefs::AuthenticationKey.Get(), login);
  EXPECT_EQ(Prefs::PlayerId.Get()->secret, "secret");
  for (const char* key : {"authentification_key", "player_id"}) {
    const std::string stored = Settings::Current().Get(key);
    EXPECT_FALSE(stored.empty());
    // The stored text must not show the login in readable form.
    EXPECT_EQ(stored.find("secret"), std::string::npos) << key;
    EXPECT_EQ(stored.find("True"), std::string::npos) << key;
  }
  // Setting null removes the player, and reading then gives null again.
  Prefs::PlayerId.Set(nullptr);
  EXPECT_EQ(Prefs::PlayerId.Get(), nullptr);
}
