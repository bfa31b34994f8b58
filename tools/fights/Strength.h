#pragma once

namespace combat {
class PlayerModel;
}

namespace fights {

// How strong a hero is, to compare him with himself in other gear: the damage that he does in a second of a fight,
// times the damage that it takes to kill him. With skills, critical hits and all that his numbers keep away from him,
// but without luck.
double Strength(const combat::PlayerModel& hero);

}  // namespace fights
