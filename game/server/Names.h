#pragma once
#include <string>

#include "game/online/Messages.h"

namespace server {

// The name of an invented hero: "Hilda Kettle". Any 240 consecutive numbers give different names.
std::string InventedName(online::CharacterType hero, int number, std::string_view language);

}  // namespace server
