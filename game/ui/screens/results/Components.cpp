#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/results/DeathInterface.h"
#include "game/ui/screens/results/DefeatedInterface.h"
#include "game/ui/screens/results/LevelUpView.h"
#include "game/ui/screens/results/OfflineProgressView.h"
#include "game/ui/screens/results/RewardView.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/results/VictoryInterface.h"

void ui::RegisterResults() {
  engine::Register<DeathInterface, DefeatedInterface, LevelUpView, OfflineProgressView, RewardView, RunScreens,
                   VictoryInterface>();
}
