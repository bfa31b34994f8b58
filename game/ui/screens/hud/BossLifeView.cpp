/*
 * Shows the boss's name and level when a fight begins and follows its life in each late update.
 */
#include "game/ui/screens/hud/BossLifeView.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/config/Locations.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/run/Run.h"
#include "game/ui/common/Names.h"

namespace ui {

void BossLifeView::Describe(engine::Description<BossLifeView>& d) {
  FIELDS(bossName, bossLevel, bossProgress);
}

void BossLifeView::Refresh(bool isActive) {
  Owner().SetActive(isActive);
  // Stops here when hidden, so the location is needed only for an active view, where it must not
  // be null.
  if (!isActive) return;
  const config::Location& location = *app::App::Game().Location();
  bossName->SetText(location.EnemyName());
  bossLevel->SetText(LevelText(location.level));
}

void BossLifeView::OnLateUpdate() {
  const auto* run = app::FindInSession<run::Run>();  // null while the next one loads
  // Without a run or a boss there are no stats, and the bar is empty.
  const creatures::BaseMonster* boss = run ? run->Boss() : nullptr;
  const combat::CreatureStats* stats = boss ? &boss->Stats() : nullptr;
  bossProgress->SetAmount(stats ? stats->CurrentLife() / stats->MaximumLife() : 0);
}

}  // namespace ui
