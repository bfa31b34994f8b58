#include <cstdio>
#include <string_view>

#include "engine/data/Folders.h"
#include "tools/tables/Check.h"
#include "tools/tables/Tables.h"

namespace {

constexpr const char* usage =
    "tables check             all tables, their rows and what is wrong with them\n"
    "tables show Dungeons     one table\n";

int Check() {
  const config::StuffStorageData document = tables::ReadTables(engine::ContentFolder() / "tables");
  const tables::Faults faults = tables::Check(document, engine::ReadTerms(engine::ContentFolder() / "terms/English"));

  size_t count = 0, rows = 0;
  for (const tables::PlainTable& table : tables::PlainTables(document)) {
    fmt::print("{:<28}{:>5}\n", table.name, table.rows.size());
    ++count;
    rows += table.rows.size();
  }
  for (const std::string& fault : faults.Texts()) fmt::print("{}\n", fault);
  fmt::print("{} tables, {} rows, {} faults\n", count, rows, faults.Texts().size());
  return faults.Texts().empty() ? 0 : 1;
}

int Show(std::string_view name) {
  const config::StuffStorageData document = tables::ReadTables(engine::ContentFolder() / "tables");
  fmt::print("{}", tables::Printed(tables::PlainTables(document)[name]));
  return 0;
}

int Run(int count, char** arguments) {
  const std::string_view command = count > 1 ? arguments[1] : "";
  if (command == "check" && count == 2) return Check();
  if (command == "show" && count == 3) return Show(arguments[2]);
  fmt::print(stderr, "{}", usage);
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    return Run(count, arguments);
  } catch (const std::exception& error) {
    fmt::print(stderr, "tables: {}\n", error.what());
    return 1;
  }
}
