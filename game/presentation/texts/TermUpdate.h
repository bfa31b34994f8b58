#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/data/Terms.h"

namespace presentation {

// Corrected texts that came after the game was shipped.
struct TermUpdate {
  std::string version;
  std::map<std::string, engine::Terms> languages;  // by their names

  bool IsNewerThan(const TermUpdate& other) const;
};

// The text of such a file; one that is damaged, or made for another game, is an error. After a header
//   version=12,script_version=5,
// it has blocks of a table each. Rows end with [ln], cells with [*]:
//   [vqcategory]Default[/vqcategory]Key[*]Type[*]Desc[*]English[ln]yes[*]Text[*][*]Aye[/vqcsv]
TermUpdate ReadTermUpdate(std::string_view text);

}  // namespace presentation
