#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/data/Terms.h"

namespace presentation {

// Corrected texts published after the game was released.
struct TermUpdate {
  std::string version;
  std::map<std::string, engine::Terms> languages;  // by the language's name

  bool IsNewerThan(const TermUpdate& other) const;  // false without a version; true if either isn't a number
};

// Parses a file of corrected texts. Throws if it is damaged or has another format. After the header
//   version=12,script_version=5,
// there is a block for each table. Rows end with [ln], cells with [*]:
//   [vqcategory]Default[/vqcategory]Key[*]Type[*]Desc[*]English[ln]yes[*]Text[*][*]Aye[/vqcsv]
TermUpdate ReadTermUpdate(std::string_view text);

}  // namespace presentation
