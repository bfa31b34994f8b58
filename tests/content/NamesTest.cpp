#include <gmock/gmock.h>

#include <regex>
#include <set>

#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/data/Placeholders.h"
#include "engine/data/Terms.h"
#include "engine/ui/TextBlock.h"
#include "game/presentation/texts/LKeys.h"

// Checks the names of texts and icons in code, and the languages against each other. Names in templates are checked
// when a template is read, and those in tables when the tables are packed.
namespace {

using std::filesystem::path;

struct Asked {
  std::string name, where;
};
using AskedNames = std::vector<Asked>;

const path& Content() {
  static const path folder = engine::ContentFolder();
  return folder;
}

void FindIn(const std::string& text, const char* pattern, const std::string& where, AskedNames& asked) {
  const std::regex names(pattern);
  for (std::sregex_iterator found(text.begin(), text.end(), names), end; found != end; ++found)
    asked.push_back({found->str(1), where});
}

AskedNames FindBelow(const path& folder, const char* pattern) {
  AskedNames asked;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    const std::string name = entry.path().filename().string();
    FindIn(engine::ReadFile(entry.path()), pattern, name, asked);
  }
  return asked;
}

template <class E>
void AddThings(AskedNames& asked, std::initializer_list<const char*> endings) {
  for (const auto& member : engine::Members<E>()) {
    if (member.name == "Special") continue;  // only marks where special rarities begin
    for (const char* ending : endings)
      asked.push_back({presentation::LKeys::KeyOf(member.value) + ending, std::string(member.name)});
  }
}

AskedNames AskedTerms() {
  AskedNames asked =
      FindBelow(path(PROJECT_FOLDER) / "game", "(?:Translate\\(|(?=\"uilabel_)|(?=\"loading_messages_))\"([^\"]+)\"");
  AddThings<config::AttributeEnum>(asked, {"", "_short"});
  AddThings<config::ParameterEnum>(asked, {"", "_description"});
  AddThings<config::RarityEnum>(asked, {""});
  AddThings<config::GearTypeEnum>(asked, {""});
  AddThings<config::ShopItemMapType>(asked, {""});
  AddThings<model::Gem::GemTypeEnum>(asked, {""});
  return asked;
}

AskedNames AskedIcons() {
  AskedNames asked = FindBelow(Content() / "terms", "<sprite name=\"([^\"]+)\"");
  for (const Asked& call : FindBelow(path(PROJECT_FOLDER) / "game", "(?:SetIcon|Notify)\\(([^;]+);"))
    FindIn(call.name, "\"([a-z-]+)\"", call.where, asked);
  return asked;
}

// A name that ends in "_" is a prefix that the game completes.
bool Has(const engine::Terms& terms, const std::string& name) {
  if (!name.ends_with('_')) return terms.contains(name);
  return std::ranges::any_of(terms, [&](const auto& term) { return term.first.starts_with(name); });
}

std::set<std::string> PlaceholdersOf(const std::string& text) {
  AskedNames found;
  FindIn(text, "\\{(\\w+)", "", found);
  std::set<std::string> names;
  for (const Asked& each : found) names.insert(each.name);
  return names;
}

std::vector<std::string> Differences(const engine::Terms& first, const engine::Terms& second) {
  std::vector<std::string> keys;
  for (const auto& [key, text] : first) {
    const auto other = second.find(key);
    if (other == second.end() || PlaceholdersOf(text) != PlaceholdersOf(other->second)) keys.push_back(key);
  }
  return keys;
}

std::map<std::string, engine::Terms> Languages() {
  std::map<std::string, engine::Terms> languages;
  for (const auto& folder : std::filesystem::directory_iterator(Content() / "terms"))
    languages[folder.path().filename().string()] = engine::ReadTerms(folder.path());
  return languages;
}

}  // namespace

TEST(Terms, ThatCodeAsksForHaveAText) {
  const engine::Terms terms = engine::ReadTerms(Content() / "terms/English");
  const AskedNames asked = AskedTerms();
  EXPECT_GT(asked.size(), 100u);
  for (const Asked& term : asked) EXPECT_TRUE(Has(terms, term.name)) << term.name << ", " << term.where;
}

TEST(Terms, AskForTheSameValuesInEachLanguage) {
  const engine::Terms english{{"points", "{0} {0:point|points}"}, {"place", "{0} of {1}"}, {"new", "New"}};
  const engine::Terms german{{"points", "{0:Punkt|Punkte}: {0}"}, {"place", "{0}"}};
  EXPECT_THAT(Differences(english, german), testing::UnorderedElementsAre("place", "new"));

  const auto languages = Languages();
  for (const auto& [language, terms] : languages)
    EXPECT_THAT(Differences(languages.at("English"), terms), testing::IsEmpty()) << language;
}

TEST(Terms, CanBeFilled) {
  const engine::PlaceholderValues values{{"0", "1"},     {"1", "1"},      {"2", "1"},
                                         {"LEVEL", "1"}, {"POINTS", "1"}, {"COST", "1"}};
  for (const auto& [language, terms] : Languages()) {
    for (const auto& [key, text] : terms)
      EXPECT_EQ(engine::Filled(text, values).find_first_of("{|}"), std::string::npos) << language << ": " << key;
  }
}

// The narrowest card is that of the equipped item.
TEST(Terms, NameGearInTwoLinesOnTheNarrowestCard) {
  constexpr float besideCell = 112, size = 15;
  for (const auto& [language, terms] : Languages()) {
    for (const auto& [key, text] : terms) {
      if (!key.starts_with("gear_")) continue;
      engine::TextBlock name;
      name.Set(text, {.font = engine::Font::Title, .size = size, .width = besideCell});
      EXPECT_LE(name.Lines(), 2) << language << ": " << text;
      EXPECT_LE(name.Size().x, besideCell) << language << ": " << text;
    }
  }
}

TEST(Icons, ThatCodeAndTextsAskForAreThere) {
  const AskedNames asked = AskedIcons();
  EXPECT_GT(asked.size(), 3u);
  for (const Asked& icon : asked)
    EXPECT_TRUE(exists(Content() / "icons" / (icon.name + ".svg"))) << icon.name << ", " << icon.where;
}
