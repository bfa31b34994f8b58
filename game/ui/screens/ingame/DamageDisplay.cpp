/*
 * Turns a creature's losses into numbers on the damage canvas. Single hits go there at once
 * through DisplayDamage, while AddDot gathers damage over time per effect until OnUpdate passes on
 * the sum.
 */
#include "game/ui/screens/ingame/DamageDisplay.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/combat/SkillEffect.h"
#include "game/creatures/BaseCreature.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/ingame/DamagePopupCanvas.h"
#include "game/ui/screens/ingame/IngameInterface.h"

namespace ui {

using config::DamageType;

namespace {

constexpr double interval = 1;

}  // namespace

void DamageDisplay::DisplayDamage(const combat::Hit& hit) const {
  GuiManager* gui = Owner().Need<creatures::BaseCreature>().Game().Gui();
  if (!gui) return;
  // Only physical crits take the Critical look; a fire crit keeps its own type and is still
  // flagged as a crit.
  const bool isSpecial = hit.IsCrit && hit.DamageType == DamageType::Physical;
  gui->Ingame().DamagePopups().ShowDamage(Owner().Position(), hit.Damage,
                                          isSpecial ? DamageType::Critical : hit.DamageType, hit.IsCrit);
}

void DamageDisplay::AddDot(float damage, const combat::DamageOverTimeEffect& effect) {
  const auto known = std::ranges::find(dots, &effect, &Dot::effect);
  if (known != dots.end())
    known->damage += damage;
  else
    dots.push_back({&effect, effect.DamageType, damage, engine::Time::Now() + interval});
}

void DamageDisplay::OnUpdate() {
  const double now = engine::Time::Now();
  // An entry goes once a whole interval brought nothing. With 2 damage at 10 s and 3 at 10.5 s, 5
  // is shown at 11 s; without more, the entry is dropped at 12 s.
  std::erase_if(dots, [&](const Dot& dot) { return dot.displayTime <= now && dot.damage == 0; });
  for (Dot& dot : dots) {
    if (dot.displayTime > now) continue;
    Owner().Need<creatures::BaseCreature>().DisplayDamage({.Damage = dot.damage, .DamageType = dot.type});
    dot.damage = 0;
    dot.displayTime = now + interval;
  }
}

}  // namespace ui
