#pragma once

namespace app {
enum class FightEnd;
}
namespace config {
struct DungeonLocation;
}

namespace flow {

// What the end of a fight means for the hero. All of it happens in the same frame, so that a program that is killed has
// kept everything or nothing.
void BookFight(const config::DungeonLocation& location, app::FightEnd end);

}  // namespace flow
