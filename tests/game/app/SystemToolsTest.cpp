/*
 * Checks that the code combines the three numbers of the version name: 2.14.5 gives 21405.
 */
#include "game/app/SystemTools.h"

TEST(SystemToolsTest, VersionCodeMatchesTheVersionName) {
  const app::SystemTools tools;
  int major = 0, minor = 0, patch = 0;
  ASSERT_EQ(std::sscanf(tools.GetVersionName().c_str(), "%d.%d.%d", &major, &minor, &patch), 3);
  EXPECT_EQ(tools.GetVersionCode(), 10000 * major + 100 * minor + patch);
}
