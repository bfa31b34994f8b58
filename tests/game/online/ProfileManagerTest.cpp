#include "game/online/ProfileManager.h"

#include "tests/support/TestWorld.h"

using online::ServerAnswer;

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

TEST_F(ProfileManagerTest, IsNotWaitedForForEver) {
  server.Answer = ServerAnswer::No;
  const auto refused = server.StartSession();
  server.Answer = ServerAnswer::Never;
  const auto silent = server.Sync();
  world.Seconds(1);
  EXPECT_TRUE(refused.Failed());
  EXPECT_FALSE(silent.Done());
  world.Seconds(30);
  EXPECT_TRUE(silent.Failed());
  EXPECT_FALSE(server.UserLoggedIn());
}
