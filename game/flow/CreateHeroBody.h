#pragma once

namespace flow {

// Creates the body of the selected hero, and that of their companion if they have one. They stay inactive until a run
// spawns them.
void CreateHeroBody();

}  // namespace flow
