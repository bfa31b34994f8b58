/*
 * Searches source files and texts with regular expressions for the names they use, and looks each
 * one up among the English terms, the icon files or the states. Other tests compare the languages
 * with English, fill their placeholders, and measure gear names in a real label. Since the search
 * only sees literals, terms whose keys come from enum members are added separately.
 */
#include <gmock/gmock.h>

#include <regex>
#include <set>

#include "engine/assets/Assets.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Placeholders.h"
#include "engine/data/Terms.h"
#include "engine/ui/Label.h"
#include "game/Components.h"
#include "game/app/States.h"
#include "game/creatures/CreatureStates.h"
#include "game/presentation/texts/TermKeys.h"
#include "tests/support/TestWorld.h"

// Checks the names of texts, icons and states in code, and the languages against each other. Names in templates are
// checked when a template is read, and those in tables when the tables are packed.
namespace {

using std::filesystem::path;

// For a name found in a file, `where` is the file's name without its folder; for a term of an
// enum, it is the member's name. It only serves the failure messages.
struct UsedName {
  std::string name, where;
};
using UsedNames = std::vector<UsedName>;

const path& Content() {
  static const path folder = engine::ContentFolder();
  return folder;
}

// The pattern needs a group, since only what the first group matches is kept.
void FindIn(const std::string& text, const char* pattern, const std::string& where, UsedNames& used) {
  const std::regex names(pattern);
  for (std::sregex_iterator found(text.begin(), text.end(), names), end; found != end; ++found)
    used.push_back({found->str(1), where});
}

UsedNames FindBelow(const path& folder, const char* pattern) {
  UsedNames used;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    const std::string name = entry.path().filename().string();
    FindIn(engine::ReadFile(entry.path()), pattern, name, used);
  }
  return used;
}

template <class E>
void AddMemberTerms(UsedNames& used, std::initializer_list<const char*> endings) {
  // Each member gives one name per ending, so the endings "" and "_short" ask for both the plain
  // key and its short form.
  for (const auto& member : engine::Members<E>()) {
    if (member.name == "Special") continue;  // only marks where special rarities begin
    for (const char* ending : endings)
      used.push_back({presentation::LKeys::KeyOf(member.value) + ending, std::string(member.name)});
  }
}

// The texts passed to `Translate`, and all others that begin like the name of a term.
UsedNames TermsInCode() {
  // The second alternative only looks ahead at the beginning of the literal and consumes nothing,
  // so the group holds the whole name either way. `Translate(key)` has no literal and isn't found.
  UsedNames used =
      FindBelow(path(PROJECT_FOLDER) / "game",
                "(?:Translate\\(|(?=\"(?:uilabel|loading_messages|refusal|newplace|league|ads)_))\"([^\"]+)\"");
  AddMemberTerms<config::AttributeEnum>(used, {"", "_short"});
  AddMemberTerms<config::ParameterEnum>(used, {"", "_description"});
  AddMemberTerms<config::RarityEnum>(used, {""});
  AddMemberTerms<config::GearTypeEnum>(used, {""});
  AddMemberTerms<config::PackCurrency>(used, {""});
  AddMemberTerms<model::Gem::GemTypeEnum>(used, {""});
  return used;
}

UsedNames IconsInCodeAndTexts() {
  // Icons in code take two passes. The first takes everything from the call to the next semicolon,
  // the second each literal of small letters and hyphens in it. So `SetIcon(isOpen ? "door-open" :
  // "door");` gives both names.
  UsedNames used = FindBelow(Content() / "terms", "<sprite name=\"([^\"]+)\"");
  for (const UsedName& call : FindBelow(path(PROJECT_FOLDER) / "game", "(?:SetIcon|Notify)\\(([^;]+);"))
    FindIn(call.name, "\"([a-z-]+)\"", call.where, used);
  return used;
}

// A name that ends in "_" is a prefix that the game completes.
bool Has(const engine::Terms& terms, const std::string& name) {
  if (!name.ends_with('_')) return terms.contains(name);
  // One term with this prefix is enough. Whether each completed name exists isn't checked here.
  return std::ranges::any_of(terms, [&](const auto& term) { return term.first.starts_with(name); });
}

// Order and repetition don't matter, and the forms after a colon are ignored: "{0}
// {0:point|points}" gives just "0".
std::set<std::string> PlaceholdersOf(const std::string& text) {
  UsedNames found;
  FindIn(text, "\\{(\\w+)", "", found);
  std::set<std::string> names;
  for (const UsedName& each : found) names.insert(each.name);
  return names;
}

// Lists the keys of `first` that `second` lacks or that have other placeholders there. Keys that
// only `second` has are not reported.
std::vector<std::string> Differences(const engine::Terms& first, const engine::Terms& second) {
  std::vector<std::string> keys;
  for (const auto& [key, text] : first) {
    const auto other = second.find(key);
    if (other == second.end() || PlaceholdersOf(text) != PlaceholdersOf(other->second)) keys.push_back(key);
  }
  return keys;
}

// The folder names become the keys, so they must match the tabs and document folders that other
// tests look up by language.
std::map<std::string, engine::Terms> Languages() {
  std::map<std::string, engine::Terms> languages;
  for (const auto& folder : std::filesystem::directory_iterator(Content() / "terms"))
    languages[folder.path().filename().string()] = engine::ReadTerms(folder.path());
  return languages;
}

}  // namespace

TEST(TermsTest, EveryTermUsedInCodeExists) {
  const engine::Terms terms = engine::ReadTerms(Content() / "terms/English");
  const UsedNames used = TermsInCode();
  EXPECT_GT(used.size(), 100u);
  for (const UsedName& term : used) EXPECT_TRUE(Has(terms, term.name)) << term.name << ", " << term.where;
}

TEST(TermsTest, EveryLanguageUsesTheSamePlaceholders) {
  // First tries the comparison itself on a small example: "points" differs only in order, "place"
  // lacks {1}, and "new" is missing.
  const engine::Terms english{{"points", "{0} {0:point|points}"}, {"place", "{0} of {1}"}, {"new", "New"}};
  const engine::Terms german{{"points", "{0:Punkt|Punkte}: {0}"}, {"place", "{0}"}};
  EXPECT_THAT(Differences(english, german), testing::UnorderedElementsAre("place", "new"));

  const auto languages = Languages();
  for (const auto& [language, terms] : languages)
    EXPECT_THAT(Differences(languages.at("English"), terms), testing::IsEmpty()) << language;
}

TEST(TermsTest, EveryPlaceholderCanBeFilled) {
  // Lists the placeholders that texts may use. A brace or bar that remains after filling is an
  // error, so texts can't show these characters either.
  const engine::PlaceholderValues values{{"0", "1"},     {"1", "1"},      {"2", "1"},
                                         {"LEVEL", "1"}, {"POINTS", "1"}, {"COST", "1"}};
  for (const auto& [language, terms] : Languages()) {
    for (const auto& [key, text] : terms)
      EXPECT_EQ(engine::FillPlaceholders(text, values).find_first_of("{|}"), std::string::npos)
          << language << ": " << key;
  }
}

TEST(TermsTest, PlayersCanChooseEveryLanguageAndReadItsDocuments) {
  const TestWorld world;
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});
  const engine::Object& tabs = assets.Template("Prefabs/UI/Screens/LanguageWindow")->Child("Content/Languages");
  for (const auto& [language, terms] : Languages()) {
    EXPECT_TRUE(tabs.Find(language)) << language;
    EXPECT_TRUE(exists(Content() / "documents" / language)) << language;
  }
}

// The narrowest card is that of the equipped item.
TEST(TermsTest, GearNamesFitInTwoLines) {
  TestWorld world;
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});
  const engine::Object& view = *assets.Template("Prefabs/UI/Screens/ItemChangingWindow");
  auto& name = view.Find("Content/CurrentItem/Title")->Need<engine::Label>();
  for (const auto& [language, terms] : Languages()) {
    for (const auto& [key, text] : terms) {
      if (!key.starts_with("gear_")) continue;
      // The same label is measured with one text after another, so the text must be set before
      // each measurement. A name can keep to two lines and still be too wide, hence both checks.
      name.SetText(text);
      EXPECT_LE(name.VisibleText().LineCount(), 2) << language << ": " << text;
      EXPECT_LE(name.VisibleText().Size().x, name.Local().width) << language << ": " << text;
    }
  }
}

TEST(IconsTest, EveryIconUsedInCodeAndTextsExists) {
  const UsedNames used = IconsInCodeAndTexts();
  // Guards against a pattern that no longer matches anything, as the loop would then pass without
  // checking an icon.
  EXPECT_GT(used.size(), 3u);
  for (const UsedName& icon : used)
    EXPECT_TRUE(exists(Content() / "icons" / (icon.name + ".svg"))) << icon.name << ", " << icon.where;
}

// Journeys and tools compare the names of states, such as "MenuState". With a wrong one, some checks would always pass.
TEST(StatesTest, EveryStateNamedInTestsAndToolsExists) {
  std::vector<std::string> states;
  for (const auto& state : engine::Members<app::State>()) states.push_back(foundation::StateName(state.value));
  for (const auto& state : engine::Members<creatures::State>()) states.push_back(foundation::StateName(state.value));

  UsedNames used;
  // Finds literals that consist of one word, begin with a capital and end in "State".
  for (const char* folder : {"tests", "tools", "bench"})
    std::ranges::move(FindBelow(path(PROJECT_FOLDER) / folder, "\"([A-Z]\\w*State)\""), std::back_inserter(used));
  EXPECT_GT(used.size(), 100u);
  for (const UsedName& name : used) {
    const auto isMeant = [&](const std::string& state) { return state.ends_with(name.name); };  // "VictoryState": any
    EXPECT_TRUE(std::ranges::any_of(states, isMeant)) << name.name << ", " << name.where;
  }
}
