#pragma once
#include <string>

#include "game/online/Messages.h"

namespace server {

// What an invented hero is called: "Hilda Kettle". Numbers that follow each other give other names, 240 for each class;
// then they begin anew.
std::string InventedName(online::CharacterType hero, int number, std::string_view language);

}  // namespace server
