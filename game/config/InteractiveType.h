#pragma once

namespace config {

// Objects in a room that the hero can interact with.
enum class InteractiveType { Chest, Obelisk, BonusEntrance, Bowl };

}  // namespace config
