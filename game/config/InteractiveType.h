#pragma once

namespace config {

// Things in a room that the hero can use.
enum class InteractiveType { Chest, Obelisk, BonusEntrance, Bowl };

}  // namespace config
