#pragma once

namespace creatures {

class BaseMonster;

// What follows from a kill. A boss who falls after the hero has earned him nothing.
void RewardKill(BaseMonster& monster);

}  // namespace creatures
