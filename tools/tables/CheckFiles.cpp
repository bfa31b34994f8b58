/*
 * Looks up names from tables in the content folder. For effects and icons, it builds a path from
 * each value of the listed columns and tests whether that file exists; sounds are compared with
 * the ids in a text file instead. Each mismatch becomes a fault that names the row and the value,
 * and the search goes on.
 */
#include <set>

#include "engine/core/TextLine.h"
#include "tools/tables/Check.h"

namespace tables {

namespace {

// The value from the column goes between folder and ending: "ice" in the column UIID needs
// icons/ice.svg in the content folder.
struct File {
  std::string_view table, column, folder, ending;
};

const File files[] = {
    {"PlayerAttackResources", "Cast", "templates/Prefabs/Common", ".xml"},
    {"PlayerAttackResources", "Hit", "templates/Prefabs/Common", ".xml"},
    {"PlayerAttackResources", "Hold", "templates/Prefabs/Common", ".xml"},
    {"PlayerAttackResources", "Target_Hit", "templates/Prefabs/Common", ".xml"},
    {"PlayerAttackResources", "Target_Hold", "templates/Prefabs/Common", ".xml"},
    {"PlayerAttackResources", "Projectile", "templates/Prefabs/Common", ".xml"},
    {"MonsterParameters", "ResourcesPath", "templates/Prefabs", ".xml"},
    {"PlayerSkillGroups", "UIID", "icons", ".svg"},
    {"DailyNotifications", "AnyIcon", "icons", ".svg"},
    {"DailyNotifications", "DwarfIcon", "icons", ".svg"},
    {"DailyNotifications", "DrowIcon", "icons", ".svg"},
};

// The skills that have a sound in content/sounds.
std::set<std::string> SkillSounds(const std::filesystem::path& content) {
  std::set<std::string> names;
  engine::ReadLines(content / "sounds/uses.txt", [&](engine::TextLine& line, int) {
    if (line.Take("skill")) names.emplace(line.Word("an id"));
  });
  return names;
}

}  // namespace

void CheckFiles(const PlainTables& tables, const std::filesystem::path& content, Faults& faults) {
  for (const File& file : files) {
    const PlainTable& table = tables[file.table];
    for (const auto& [value, row] : table.Values(file.column)) {
      const std::string path = fmt::format("{}/{}{}", file.folder, value, file.ending);
      // An empty value names no file, so it passes without a look at the disk.
      faults.Require(value.empty() || exists(content / path), "{}: {} \"{}\": there is no {}",
                     NameOfRow(table, table.rows[row]), file.column, value, path);
    }
  }
  const std::set<std::string> sounds = SkillSounds(content);
  for (std::string_view name : {"PlayerSkillGroups", "MonsterSkillGroups"}) {
    const PlainTable& table = tables[name];
    // Unlike in the columns above, an empty value isn't exempt: it must be in the set like any
    // other.
    for (const auto& [value, row] : table.Values("SfxID"))
      faults.Require(sounds.contains(value), "{}: SfxID \"{}\" is not in sounds/uses.txt",
                     NameOfRow(table, table.rows[row]), value);
  }
}

}  // namespace tables
