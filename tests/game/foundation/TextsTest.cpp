#include "game/foundation/Texts.h"

using foundation::CreateMD5;
using foundation::SecondToDateString;

TEST(Texts, ShowMinutesAndSeconds) {
  const std::pair<double, const char*> cases[] = {{0, "0:00"}, {75, "1:15"}, {59.9996, "1:00"}, {3700, "1:40"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(SecondToDateString(seconds), text);
}

TEST(Texts, HaveTheDigestThatAllSystemsKnow) {
  EXPECT_EQ(CreateMD5(""), "D41D8CD98F00B204E9800998ECF8427E");
  EXPECT_EQ(CreateMD5("message digest"), "F96B697D7CB7938D525A2F31AAF161D0");
  EXPECT_EQ(CreateMD5("12345678901234567890123456789012345678901234567890123456789012345678901234567890"),
            "57EDF4A22BE3C955AC49DA2E2107B67A");
}
