#pragma once
#include <string_view>

namespace engine {
class Object;
}

namespace tutorial {

// What a step points at is a path of objects, or one of these, whose path depends on the player's things.
constexpr const char* learntSkill = "(learnt skill)";  // that he doesn't take into battle yet
constexpr const char* freeSlot = "(free slot)";        // for a skill
constexpr const char* improvableTab = "(improvable tab)";
constexpr const char* leastGear = "(least gear)";  // in the bag
constexpr const char* legendaryWeapon = "(legendary weapon)";

// Brought into sight. None while the player is somewhere else.
engine::Object* FindControl(std::string_view control);

}  // namespace tutorial
