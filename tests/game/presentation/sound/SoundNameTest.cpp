/*
 * Checks that sound events named in the game's code or derived from its monster list are known to
 * SoundKind. Literal names are found by searching the source text, while names composed at run
 * time are composed here again from the same parts. Both tests count their finds, so that a search
 * which finds nothing fails instead of passing.
 */
#include "game/presentation/sound/SoundName.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <fstream>
#include <regex>
#include <sstream>

#include "engine/core/Enumeration.h"
#include "engine/data/Folders.h"
#include "game/config/InteractiveType.h"

namespace {

// A file that can't be opened gives an empty text.
std::string TextOf(const std::filesystem::path& file) {
  std::stringstream text;
  text << std::ifstream(file).rdbuf();
  return text.str();
}

void ExpectSound(const std::string& event) {
  EXPECT_TRUE(presentation::SoundKind::Exists(event)) << event << " is silent";
}

}  // namespace

// Sound events in templates are checked when a template is read. In code they are either written out or put together
// from parts.
TEST(SoundNameTest, EveryRaisedEventHasASound) {
  // Matches a quoted name with a capital first letter and an underscore, such as "Loot_Gold", and
  // captures it without the quotes. "hit_iron" and "{}_Attack" don't match.
  const std::regex event("\"([A-Z][A-Za-z]*_[A-Za-z_]+)\"");
  int found = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(PROJECT_FOLDER "/game")) {
    if (file.path().extension() != ".cpp") continue;
    const std::string text = TextOf(file);
    // Limits the search to files that raise events. Within them each matching literal is checked,
    // even one that isn't an argument of a raise.
    if (text.find("RaiseEvent(") == std::string::npos && text.find(" Raise(\"") == std::string::npos) continue;
    for (std::sregex_iterator next(text.begin(), text.end(), event), end; next != end; ++next, ++found)
      ExpectSound((*next)[1]);
  }
  EXPECT_GT(found, 5);

  for (const auto& kind : engine::Members<config::InteractiveType>()) {
    for (const char* what : {"Play", "Stop", "OnActivate"}) ExpectSound(fmt::format("{}_{}", kind.name, what));
  }
  for (const char* what : {"Gold", "Gear", "Scroll"}) ExpectSound(fmt::format("Loot_{}", what));
  // Gives 18 names, from "Hero_Attack" to "Boss_Death". A new kind of creature has to be added by
  // hand.
  for (const char* who : {"Hero", "Zerg", "Melee", "Range", "Heavy", "Boss"}) {
    for (const char* what : {"Attack", "Hurt", "Death"}) ExpectSound(fmt::format("{}_{}", who, what));
  }
  for (const char* weapon : {"DwarfAxe", "DwarfMace", "DwarfSword", "DrowBow"}) {
    for (const char* what : {"Attack", "Alternative"}) ExpectSound(fmt::format("{}_{}", weapon, what));
  }
}

TEST(SoundNameTest, EveryKindOfMonsterHasAVoice) {
  std::ifstream monsters(engine::ContentFolder() / "tables/lists/Monsters.txt");
  int found = 0;
  for (std::string line; std::getline(monsters, line);) {
    // The kind is what precedes the first underscore. Without one, find returns npos and kind
    // equals the whole line, so the next line skips it, as it does with empty lines.
    const std::string kind = line.substr(0, line.find('_'));
    if (line.starts_with('#') || line.starts_with("Id") || kind == line) continue;
    ExpectSound(kind + "_Hurt");
    ExpectSound(kind + "_Death");
    ++found;
  }
  EXPECT_GT(found, 10);
}
