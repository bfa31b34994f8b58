// Sends damaged files through the whole pipeline, from the file's bytes to the finished tables. Each must either load
// or be rejected with an error; the sanitisers watch for anything else.
#include "engine/core/Random.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/data/LZ4.h"
#include "game/config/Tables.h"
#include "tools/tables/Tables.h"

namespace {

constexpr int rounds = 1000;

// The game's own tables, but only their first rows, so that a round takes just a millisecond.
std::string ShortDocument() {
  config::TablesDocument data = tables::ReadTables(engine::ContentFolder() / "tables");
  config::TablesDocument::Members(data, [](std::string_view, auto& table) {
    if (table->size() > 2) table->erase(table->begin() + 2, table->end());
  });
  return engine::ToJson(data);
}

// Replaces the value after the next colon, usually with one of the same type so that it gets past the parser.
void ChangeValue(std::string& document, size_t at, engine::Random& random) {
  const char* texts[] = {R"("")", R"("None")", R"(" , ,")", R"("boss_marrow")"};
  const char* numbers[] = {"-1", "0", "7", "2147483647"};
  const char* others[] = {"null", "true", "1e300", "[[[]]]"};
  const size_t value = std::min(document.find(':', at), document.size() - 1) + 1;
  const size_t end = std::min(document.find_first_of(",}]", value), document.size());
  const auto& values = random.Next(8) == 0 ? others : document[value] == '"' ? texts : numbers;
  document.replace(value, end - value, values[random.Next(4)]);
}

// Overwrites a byte, removes or repeats a few, or truncates the file.
void Damage(std::string& bytes, size_t at, engine::Random& random) {
  const size_t length = static_cast<size_t>(random.Next(40));
  switch (random.Next(4)) {
    case 0:
      bytes[at] = static_cast<char>(random.Next(256));
      break;
    case 1:
      bytes.erase(at, length);
      break;
    case 2:
      bytes.insert(at, bytes.substr(at, length));
      break;
    default:
      bytes.resize(at + 1);
  }
}

}  // namespace

TEST(BadFilesTest, DamagedFilesLoadOrAreRejected) {
  const std::string document = ShortDocument();
  const std::string file = engine::LZ4::Compress(document);
  engine::Random random(7);
  int rejected = 0;
  for (int round = 0; round < rounds; ++round) {
    const bool isPacked = round % 4 == 0, changesValue = round % 4 >= 2;
    std::string bytes = isPacked ? file : document;
    const size_t at = static_cast<size_t>(random.Next(static_cast<int>(bytes.size())));
    if (changesValue)
      ChangeValue(bytes, at, random);
    else
      Damage(bytes, at, random);
    try {
      config::MakeTables(engine::LZ4::Decompress(isPacked ? bytes : engine::LZ4::Compress(bytes)));
    } catch (const std::exception& error) {
      EXPECT_STRNE(error.what(), "");
      ++rejected;
    }
  }
  EXPECT_GT(rejected, rounds / 4);
  EXPECT_LT(rejected, rounds * 3 / 4) << "too few files got past the parser";
}
