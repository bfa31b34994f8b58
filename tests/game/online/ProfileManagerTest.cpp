#include "game/online/ProfileManager.h"

#include "engine/data/Settings.h"
#include "tests/support/TestWorld.h"

using services::Answer;

struct ProfileManagerTest : testing::Test {
  TestWorld world;
  online::ProfileManager server;
};

TEST_F(ProfileManagerTest, GivesEachNewPlayerAnIdOfHisOwn) {
  const auto one = server.Register(), other = server.Register();
  EXPECT_FALSE(one.Done()) << "the answer comes in a later frame";
  world.Frames(3);
  EXPECT_TRUE(server.UserLoggedIn());
  EXPECT_NE(one.Value().player.id, other.Value().player.id);
  EXPECT_NE(one.Value().player.secret, other.Value().player.secret);
}

TEST_F(ProfileManagerTest, KeepsThePlayersSecretSealed) {
  EXPECT_FALSE(server.Player());
  server.Keep({{.id = "17", .secret = "secret"}, "login"});
  EXPECT_EQ(server.Player()->secret, "secret");
  // Both values must have been written, and neither may contain the secret or the login as plain
  // text.
  for (const char* key : {"authentification_key", "player_id"}) {
    const std::string stored = engine::Settings::Current().Get(key);
    EXPECT_FALSE(stored.empty());
    EXPECT_EQ(stored.find("secret"), std::string::npos) << key;
    EXPECT_EQ(stored.find("login"), std::string::npos) << key;
  }
}

TEST_F(ProfileManagerTest, IsNotWaitedForForEver) {
  server.Answer = Answer::Fail;
  const auto refused = server.StartSession();
  // The refused call has already been made and still fails; the new setting applies to the next
  // one. That stays open after one second but has failed after 31.
  server.Answer = Answer::Never;
  const auto silent = server.Sync();
  world.Seconds(1);
  EXPECT_TRUE(refused.Failed());
  EXPECT_FALSE(silent.Done());
  world.Seconds(30);
  EXPECT_TRUE(silent.Failed());
  EXPECT_FALSE(server.UserLoggedIn());
}
