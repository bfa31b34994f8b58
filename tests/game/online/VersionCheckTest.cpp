/*
 * Checks that the parts of a version are compared as numbers from left to right: 0.10.0 is above
 * 0.9.9, although as text "10" would sort before "9".
 */
#include "game/online/VersionCheck.h"

#include <gtest/gtest.h>

TEST(VersionCheckTest, VersionsAreComparedNumberByNumber) {
  const struct {
    const char* version;
    online::VersionDto lowest;
    bool isEnough;
  } cases[] = {{"1.4.2", {1, 4, 2}, true},
               {"1.4.1", {1, 4, 2}, false},
               {"1.5", {1, 4, 9}, true},
               {"1.4", {1, 4, 0}, false},  // a missing number is lower than any other
               {"0.10.0", {0, 9, 9}, true}};
  for (const auto& [version, lowest, isEnough] : cases)
    EXPECT_EQ(online::IsAtLeast(version, lowest), isEnough) << version;
}
