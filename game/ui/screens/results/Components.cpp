/*
 * Makes the result windows and `RunScreens` known to the engine as component classes, in one call.
 * A window that is to be registered here needs its header included above, too.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/results/DeathWindow.h"
#include "game/ui/screens/results/DefeatWindow.h"
#include "game/ui/screens/results/LevelUpWindow.h"
#include "game/ui/screens/results/OfflineProgressWindow.h"
#include "game/ui/screens/results/RewardWindow.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/results/VictoryWindow.h"

void ui::RegisterResults() {
  engine::Register<DeathWindow, DefeatWindow, LevelUpWindow, OfflineProgressWindow, RewardWindow, RunScreens,
                   VictoryWindow>();
}
