#include "engine/data/LZ4.h"

using engine::LZ4;
using namespace std::string_literals;

// A header has the length of the document, 7 bits per byte and the lowest first: "\x80\x01" is 128, "\x96\x01" is 150.
// A length of 0 or less means that the document isn't compressed.
TEST(LZ4Test, ShortDocumentsAreStoredUncompressed) {
  const std::string document(127, 'x');
  EXPECT_EQ(LZ4::Compress(document), "\0"s + document);
  EXPECT_EQ(LZ4::Decompress("\0abc"s), "abc");
  EXPECT_EQ(LZ4::Decompress("\0"s), "");
  EXPECT_EQ(LZ4::Decompress("\x80\x80\x80\x80\x08"
                            "abc"s),
            "abc")
      << "a length of 2^31 reads as negative";
}

TEST(LZ4Test, LongDocumentsRoundTrip) {
  std::string document;
  for (int i = 0; i < 300; ++i) document += static_cast<char>(i);
  for (const size_t length : {128u, 300u}) {
    const std::string framed = LZ4::Compress(document.substr(0, length));
    EXPECT_EQ(framed.substr(0, 2), length == 128 ? "\x80\x01"s : "\xAC\x02"s);
    EXPECT_EQ(LZ4::Decompress(framed), document.substr(0, length));
  }
}

TEST(LZ4Test, DataOfTheWrongLengthIsRejected) {
  const std::string framed = LZ4::Compress(std::string(150, 'x'));
  const std::string block = framed.substr(2);
  const std::string cases[] = {
      "\x95\x01"s + block,  // 149: the document has one byte too many
      "\x97\x01"s + block,  // 151: it has one byte too few
      framed + "x",         // trailing data
      framed.substr(0, framed.size() - 1),
      "\xFF\xFF\xFF\xFF\x07"s + block,  // claims to hold 2 GB; must fail without allocating them
  };
  for (const std::string& bad : cases) EXPECT_THROW(LZ4::Decompress(bad), std::invalid_argument);
  EXPECT_THROW(LZ4::Decompress(""), std::out_of_range);
  EXPECT_THROW(LZ4::Decompress("\x80"), std::out_of_range);
}
