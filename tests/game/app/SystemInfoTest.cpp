/*
 * Checks that the version code follows from the three numbers of the name: 1.2.3 gives 10203.
 */
#include "game/app/SystemInfo.h"

TEST(SystemInfoTest, VersionCodeMatchesTheVersionName) {
  const app::SystemInfo system;
  int major = 0, minor = 0, patch = 0;
  ASSERT_EQ(std::sscanf(system.GetVersionName().c_str(), "%d.%d.%d", &major, &minor, &patch), 3);
  EXPECT_EQ(system.GetVersionCode(), 10000 * major + 100 * minor + patch);
}
