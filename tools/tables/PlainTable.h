#pragma once
#include <set>
#include <string>
#include <vector>

#include "game/config/StuffStorageData.h"

namespace tables {

// A table as text, for printing it and for checks that only compare values.
struct PlainTable {
  std::string name;
  std::vector<std::string> columns;
  std::vector<std::vector<std::string>> rows;
  bool isAbsent = false;

  size_t Column(std::string_view column) const;  // throws if there is none
  std::set<std::string> Values(std::string_view column) const;
};

class PlainTables {
 public:
  explicit PlainTables(const config::StuffStorageData& tables);  // copies everything it needs

  const PlainTable& operator[](std::string_view name) const;  // throws if there is no such table
  auto begin() const { return tables.begin(); }
  auto end() const { return tables.end(); }

 private:
  std::vector<PlainTable> tables;
};

std::string Printed(const PlainTable& table);

}  // namespace tables
