#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/data/Terms.h"

namespace presentation {

// Corrected texts published after the game was released.
struct TermUpdate {
  std::string version;                             // usually a number; empty if it is too long for one
  std::map<std::string, engine::Terms> languages;  // by the language's name

  // Versions are compared as numbers. If one of them isn't a number, this update counts as newer, unless it has no
  // version at all.
  bool IsNewerThan(const TermUpdate& other) const;
};

// Parses a file of corrected texts. Throws if it is damaged or has another format. After the header
//   version=12,script_version=5,
// there is a block for each table. Rows end with [ln], cells with [*]:
//   [vqcategory]Default[/vqcategory]Key[*]Type[*]Desc[*]English[ln]yes[*]Text[*][*]Aye[/vqcsv]
TermUpdate ReadTermUpdate(std::string_view text);

}  // namespace presentation
