#pragma once
#include <string>

#include "game/online/Messages.h"

namespace server {

// The name of an invented hero: "Hilda Kettle". Consecutive numbers give different names; after 240 per class they
// repeat.
std::string InventedName(online::CharacterType hero, int number, std::string_view language);

}  // namespace server
