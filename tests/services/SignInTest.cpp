/*
 * Checks that a configured sign-in is handed out only for the configured game server, and that any
 * other address gets one with an empty name.
 */
#include "services/SignIn.h"

#include "tests/support/TempFolder.h"

TEST(ConfiguredSignInTest, SignInIsUsedOnlyWithTheServerThatSignedIt) {
  const TempFolder folder;
  const engine::Files files(folder.path);
  files.Replace("services.xml",
                R"(<services><GameServer address="https://king.test"/><SignIn name="Helga" proof="1"/></services>)");
  const engine::ServiceSettings settings(files);
  // Matches although the setting lacks the final slash.
  EXPECT_EQ(services::ConfiguredSignIn(settings, "https://king.test/").Name(), "Helga");
  for (const char* other : {"", "https://king.test.org/", "http://localhost:8080/"})
    EXPECT_EQ(services::ConfiguredSignIn(settings, other).Name(), "") << other;
}
