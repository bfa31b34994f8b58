/*
 * Encodes and decodes the lengths 0 to 8, which covers every kind of padding.
 */
#include "engine/data/Base64.h"

TEST(Base64Test, BytesRoundTripAndInvalidTextThrows) {
  // The explicit length keeps the zero byte at the start. The literal is split because "abcde"
  // would otherwise be read as more hexadecimal digits.
  const std::string bytes(
      "\0\xFF\x7F"
      "abcde",
      8);
  for (size_t length = 0; length <= bytes.size(); ++length) {
    EXPECT_EQ(engine::FromBase64(engine::ToBase64(bytes.substr(0, length))), bytes.substr(0, length));
  }
  EXPECT_EQ(engine::ToBase64("ab"), "YWI=");
  EXPECT_THROW(engine::FromBase64("YWI"), std::invalid_argument);
  EXPECT_THROW(engine::FromBase64("Y?I="), std::invalid_argument);
}
