/*
 * Command line tool that checks, prints and packs the tables. `Run` picks a command by its name
 * and the number of arguments, and commands that need the tables build them anew from the content
 * folder. Checking and packing share `FaultsOf`, so a table that fails the plain check can't be
 * packed either. The exit code is 0 for success, 1 for faults or an exception and 2 for wrong
 * usage, which lets a build stop on failure.
 */
#include <algorithm>
#include <iterator>
#include <string_view>

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/data/LZ4.h"
#include "game/Components.h"
#include "game/presentation/texts/StringFromEnum.h"
#include "tools/tables/Check.h"
#include "tools/tables/Lists.h"
#include "tools/tables/ReferenceHero.h"
#include "tools/tables/Tables.h"

namespace {

constexpr const char* usage =
    "tables_tool check               lists all tables, the number of their rows and what is wrong with them\n"
    "tables_tool check CONFIG        also lists changes that break saves made with this older packed file\n"
    "tables_tool show Dungeons       prints one table\n"
    "tables_tool pace                prints the progress and strength of a hero who keeps up with their level\n"
    "tables_tool pack CONFIG         packs all tables into the file that the game reads\n"
    "tables_tool texts JSONENUM      writes the names of all enumeration members\n";

config::TablesDocument Document() {
  return tables::ReadTables(engine::ContentFolder() / "tables");
}

tables::Lists Lists() {
  return tables::Lists(engine::ContentFolder() / "tables/lists");
}

// Joins the faults of the tables' content with those of the files check, then passes both through
// `InLists` with the lists. The lists are read again here, because the document doesn't carry them
// or their curves.
std::vector<std::string> FaultsOf(const config::TablesDocument& document) {
  const tables::Lists lists = Lists();
  auto faults = tables::Check(document, lists.curves, engine::ReadTerms(engine::ContentFolder() / "terms/English"));
  tables::Faults files;
  tables::CheckFiles(tables::PlainTables(document), engine::ContentFolder(), files);
  std::ranges::copy(files.Texts(), std::back_inserter(faults));
  return tables::InLists(faults, lists);
}

// The player's files are private, but build output must be readable for everyone.
void WriteReadableFile(const std::filesystem::path& file, std::string_view content) {
  // A bare file name has an empty parent path; `absolute` turns that into the current folder.
  engine::Files(absolute(file).parent_path()).Replace(file.filename().string(), content);
  // Set after the content is replaced, since the file may not exist before. 0644 lets the owner
  // write and everyone read.
  permissions(file, std::filesystem::perms{0644});
}

// Undoes the steps of `Pack` in reverse: decompress first, then parse the JSON.
config::TablesDocument Unpacked(const std::filesystem::path& file) {
  return engine::FromJson<config::TablesDocument>(engine::LZ4::Decompress(engine::ReadFile(file)));
}

// Prints to the standard output, faults included, and returns 1 if there is at least one. `older`
// may be null, which skips the comparison with an earlier packed file; changes that break saves
// count as faults like the others.
int Check(const char* older) {
  const config::TablesDocument document = Document();
  size_t count = 0, rows = 0;
  for (const tables::PlainTable& table : tables::PlainTables(document)) {
    fmt::print("{:<28}{:>5}\n", table.name, table.rows.size());
    ++count;
    rows += table.rows.size();
  }

  std::vector<std::string> faults = FaultsOf(document);
  if (older) std::ranges::move(tables::CheckSaveCompatibility(Unpacked(older), document), std::back_inserter(faults));
  for (const std::string& fault : faults) fmt::print("{}\n", fault);
  fmt::print("{} tables, {} rows, {} faults\n", count, rows, faults.size());
  return faults.empty() ? 0 : 1;
}

int Show(std::string_view name) {
  // Kept in one expression so that the temporary document and its plain tables live until the text
  // is printed.
  fmt::print("{}", tables::Printed(tables::PlainTables(Document())[name]));
  return 0;
}

int Pace() {
  const config::TablesDocument document = Document();
  const tables::Curves curves = Lists().curves;
  fmt::print("{:>5}{:>8}{:>7}", "Level", "Hours", "Spent");
  for (config::PlayerClass hero : tables::heroClasses) fmt::print("{:>12}{:>9}", engine::NameOf(hero), "damage");
  for (int level = 1; level <= tables::heroLevels; ++level) {
    // The fraction is calculated from level 6 on; levels 1 to 5 show 0%.
    const float spent = level > 5 ? tables::SpentFraction(level, curves, document) : 0;
    // Each row begins with its line break, which also ends the header, so one more is printed
    // after the loop. The widths repeat those of the header: "Spent" takes 7 characters, here 6
    // digits and the percent sign.
    fmt::print("\n{:>5}{:>8.2f}{:>6.0f}%", level, tables::HoursTo(level, curves, document), 100 * spent);
    for (config::PlayerClass hero : tables::heroClasses) {
      const tables::ReferenceHero reference = tables::ReferenceHero::At(level, hero, curves, document);
      fmt::print("{:>12.0f}{:>9.0f}", reference.life, reference.damage);
    }
  }
  fmt::print("\n");
  return 0;
}

int Pack(const std::filesystem::path& file) {
  const config::TablesDocument document = Document();
  const std::vector<std::string> faults = FaultsOf(document);
  for (const std::string& fault : faults) fmt::print(stderr, "{}\n", fault);
  // Returns before writing, so an existing packed file stays as it was when the tables have
  // faults.
  if (!faults.empty()) return 1;

  WriteReadableFile(file, engine::LZ4::Compress(engine::ToJson(document)));
  return 0;
}

int WriteTexts(const std::filesystem::path& file) {
  RegisterComponents();
  WriteReadableFile(file, presentation::StringFromEnum::MakeJSON());
  return 0;
}

// `count` includes the program's own name, so "show Dungeons" arrives as 3. A missing or unknown
// command, or a wrong number of arguments, matches no line and falls through to the usage text.
int Run(int count, char** arguments) {
  const std::string_view command = count > 1 ? arguments[1] : "";
  if (command == "check" && count <= 3) return Check(count == 3 ? arguments[2] : nullptr);
  if (command == "show" && count == 3) return Show(arguments[2]);
  if (command == "pace" && count == 2) return Pace();
  if (command == "pack" && count == 3) return Pack(arguments[2]);
  if (command == "texts" && count == 3) return WriteTexts(arguments[2]);
  fmt::print(stderr, "{}", usage);
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  // Reading the tables reports mistakes by throwing; caught here, they end as a plain message and
  // exit code 1.
  try {
    return Run(count, arguments);
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
