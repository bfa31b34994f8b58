/*
 * Converts small structs to JSON and back and checks the exact text. ToJson and FromJson use the
 * names or keys from the member lists, while ToWire and FromWire use the same members in snake
 * case. Errors are compared through ErrorOf, since a message starts with the path to the member
 * that caused it.
 */
#include "engine/data/Json.h"

#include <limits>

namespace {

// Written as a number, but reading accepts the name as well, in any case.
enum class Kind { Small = -1, Large = 1000000 };

struct Stone {
  // A member that the text doesn't mention keeps its default, so an empty object becomes a stone
  // with Level 3 and Weight 0.5.
  int Level = 3;
  float Weight = 0.5f;
  Kind kind = Kind::Small;
  std::string Name;
  // Not set is written as null, which differs from an empty text.
  std::optional<std::string> Note;
  MEMBERS(Level, Weight, kind, Name, Note)
};

struct Chest {
  std::vector<Stone> stones;
  engine::OrderedMap<std::string, int64_t> counts;
  std::shared_ptr<Stone> best;
  bool open = false;

  // The short keys replace the member names in the text and in the paths of errors.
  KEYED_MEMBERS(("sts", stones), ("cnt", counts), ("bst", best), ("opn", open))
};

struct Parcel {
  int totalWeight = 0;
  std::vector<Stone> Stones;
  engine::OrderedMap<std::string, int> Counts;
  MEMBERS(totalWeight, Stones, Counts)
};

std::string ErrorOf(std::string_view text) {
  try {
    // Any exception other than a JsonError passes through and fails the test.
    engine::FromJson<Chest>(text);
  } catch (const engine::JsonError& error) {
    return error.what();
  }
  return "";
}

}  // namespace

// This has to come before the first conversion of a Kind.
template <>
struct engine::MemberTable<Kind> {
  static constexpr Member<Kind> members[] = {{"Small", Kind::Small}, {"Large", Kind::Large}};
};

TEST(JsonTest, MembersKeepTheirOrderAndRoundTrip) {
  Chest chest;
  chest.stones = {{.Level = -1, .Weight = 0.1f, .kind = Kind::Large, .Name = "a \"b\"\n\x01"},
                  {.Weight = 4, .Note = ""}};
  // This is 2^53 + 1, which a double can't represent, so it would change if numbers were read or
  // written as doubles.
  chest.counts.Add("z", 9007199254740993);
  // Added after "z" and written after it, since the map isn't sorted.
  chest.counts.Add("a", 0);
  const std::string text = engine::ToJson(chest);
  EXPECT_EQ(text, R"({"sts":[{"Level":-1,"Weight":0.1,"kind":1000000,"Name":"a \"b\"\n\u0001","Note":null},)"
                  R"({"Level":3,"Weight":4.0,"kind":-1,"Name":"","Note":""}],)"
                  R"("cnt":{"z":9007199254740993,"a":0},"bst":null,"opn":false})");
  EXPECT_EQ(engine::ToJson(engine::FromJson<Chest>(text)), text);
  EXPECT_EQ(
      engine::ToJson(engine::FromJson<Chest>(R"({"sts":[{}]})").stones, 2),
      "[\n  {\n    \"Level\": 3,\n    \"Weight\": 0.5,\n    \"kind\": -1,\n    \"Name\": \"\",\n    \"Note\": null\n"
      "  }\n]");
}

TEST(JsonTest, WireNamesAreInSnakeCase) {
  // Capitals in a row form one word, up to the last one before a small letter: HTTPServerID gives
  // http_server_id. Digits stay with the word before them.
  const std::pair<const char*, const char*> cases[] = {
      {"fightTokens", "fight_tokens"},
      {"LocallyCreated", "locally_created"},
      {"bodyLz4Base64", "body_lz4_base64"},
      {"HTTPServerID", "http_server_id"},
      {"alias_", "alias_"},
      {"DEFAULT_TRIES", "default_tries"},
  };
  for (const auto& [member, wireName] : cases) EXPECT_EQ(engine::ToSnakeCase(member), wireName);

  const auto parcel =
      engine::FromWire<Parcel>(R"({"counts":{"BigOne":2},"total_weight":7,"totalWeight":8,"stones":[{"level":5}]})");
  EXPECT_EQ(parcel.totalWeight, 7);
  EXPECT_EQ(parcel.Stones.at(0).Level, 5);
  EXPECT_EQ(parcel.Counts.At("BigOne"), 2);
  EXPECT_EQ(engine::ToWire(engine::FromWire<Parcel>(engine::ToWire(parcel))), engine::ToWire(parcel));
  EXPECT_NE(engine::ToWire(parcel).find("BigOne"), std::string::npos) << "map keys aren't renamed like members";
}

TEST(JsonTest, UnknownMembersAreSkippedAndAnyOrderIsAccepted) {
  // The Level inside the unknown "x" must not reach the stone, and "level" is unknown because the
  // case of member names counts. Level therefore stays 7. A whole number is accepted for the float
  // Weight.
  const auto stone = engine::FromJson<Stone>(R"({"x":{"Level":9},"kind":"LARGE","Level":7,"level":8,"Weight":2})");
  EXPECT_EQ(stone.Level, 7);
  EXPECT_EQ(stone.Weight, 2);
  EXPECT_EQ(stone.kind, Kind::Large);
}

TEST(JsonTest, ErrorsContainThePathOfTheMember) {
  // The path counts list elements from 0. The number 2147483648 is one more than the largest
  // 32-bit int.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"sts":[{},{"Level":"x"}]})", "sts[1].Level: expected a whole number, found text"},
      {R"({"sts":[{"Level":1.5}]})", "sts[0].Level: expected a whole number, found a number"},
      {R"({"sts":[{"Level":null}]})", "sts[0].Level: expected a whole number, found null"},
      {R"({"sts":[{"Level":2147483648}]})", "sts[0].Level: 2147483648 is out of range"},
      {R"({"sts":[{"kind":"Huge"}]})", "sts[0].kind: unknown name \"Huge\""},
      {R"({"sts":[null]})", "sts[0]: expected an object, found null"},
      {R"({"sts":{}})", "sts: expected a list, found an object"},
      {R"({"cnt":{"a":1,"a":2}})", "cnt.a: duplicate member"},
      {"[]", "expected an object, found a list"},
  };
  for (const auto& [text, error] : cases) EXPECT_EQ(ErrorOf(text), error) << text;
}

TEST(JsonTest, MalformedAndDeepDocumentsAreRejectedWithThePath) {
  // The brackets are balanced, so the depth is the sole reason to reject this text. Reading it by
  // unlimited recursion could exhaust the stack.
  const std::string deep = R"({"x":)" + std::string(100000, '[') + std::string(100000, ']') + "}";
  const std::pair<std::string, const char*> cases[] = {
      {"", "the document is empty"},
      {"{", ""},
      {R"({"opn":true}})", ""},
      {R"({"sts":[{},{"Level":2)", "sts[1]: "},
      {R"({"sts":[{},{"Name":"ab)", "sts[1].Name: "},
      {R"({"sts":[{"Name":"\"","Level":tru}]})", "sts[0].Level: "},
      {"{\"opn\":true,\"x\":{\"y\":\"\xff\"}}", "x.y: "},
      {deep, "x[0][0]"},
  };
  for (const auto& [text, path] : cases) {
    const std::string error = ErrorOf(text);
    // An empty path matches any message, so this check makes sure that there is one. The texts are
    // shortened because the deep one has over 200,000 characters.
    EXPECT_NE(error, "") << text.substr(0, 40);
    EXPECT_TRUE(error.starts_with(path)) << error.substr(0, 80);
  }
}

TEST(JsonTest, WritingNaNThrows) {
  // JSON has no way to write NaN, and the text couldn't be read back.
  EXPECT_THROW(engine::ToJson(std::numeric_limits<float>::quiet_NaN()), engine::JsonError);
}
