#include "game/ui/screens/results/HeavyBlows.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/world/rooms/Room.h"

namespace ui {

HeavyBlows::HeavyBlows(creatures::Player& hero) : hero(hero) {
  Listen(hero.OnHit, [this](const combat::Strike& strike, float lifeTaken) { HandleHit(strike, lifeTaken); });
  Listen(hero.OnSkillUsed, [this](const creatures::ActiveSkillState& skill) { HandleSkill(skill); });
  Listen(hero.OnAvailabilityChanged, [this] {
    const bool hasGotUp = this->hero.IsAlive();
    if (hasGotUp) lifeLost = 0;
  });
}

void HeavyBlows::HandleHit(const combat::Strike& strike, float lifeTaken) {
  const bool isHeavyBlow = strike.execution && strike.execution->Attack->IsHeavyBlow;
  if (isHeavyBlow && !hero.IsInOrdinaryRoom()) lifeLost = std::max(lifeLost, lifeTaken);
}

void HeavyBlows::HandleSkill(const creatures::ActiveSkillState& skill) {
  // Players who use each skill as soon as it is ready also answer some blows, but only by chance. So that says nothing
  // about what they keep it for.
  const bool wasKeptReady = skill.TimeLeftToReload() < -1;  // for more than a second
  if (!IsAnnounced())
    savedSkills.erase(skill.Skill->Id);
  else if (wasKeptReady)
    savedSkills.insert(skill.Skill->Id);
}

bool HeavyBlows::IsAnnounced() const {
  if (!hero.CurrentRoom()) return false;  // between runs, when only developers can use skills
  return std::ranges::any_of(creatures::MonstersIn(*hero.CurrentRoom()).All(), [](creatures::BaseMonster* monster) {
    const auto* mark = monster->Owner().Get<creatures::DangerMark>();
    return mark && mark->AnnouncesHeavyBlow();
  });
}

}  // namespace ui
