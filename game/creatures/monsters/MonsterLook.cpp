/*
 * Tints the models of ordinary monsters by their index in the room, and times what happens to a
 * body after death. The routine waits for the fall, plays an effect, and keeps larger bodies
 * around a while longer. It reports the end to the monster last, as it uses the monster until
 * then.
 */
#include "game/creatures/monsters/MonsterLook.h"

#include <iterator>
#include <string>

#include "engine/core/Time.h"
#include "engine/render/components/ModelView.h"
#include "engine/scene/Object.h"
#include "game/app/Session.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/presentation/effects/ParticlesManager.h"

namespace creatures {

void VaryLook(BaseMonster& monster, size_t indexInRoom) {
  constexpr engine::Colour light = engine::colours::white, dark = engine::colours::black;
  constexpr engine::Colour shades[] = {light.WithAlpha(0), dark.WithAlpha(0.24f), light.WithAlpha(0.16f),
                                       dark.WithAlpha(0.12f)};
  if (monster.isBoss) return;
  for (engine::ModelView* model : monster.Owner().AllInSubtree<engine::ModelView>()) {
    // Shades repeat after four monsters: index 5 gives 5 % 4 = 1, black at 0.24.
    model->tint = shades[indexInRoom % std::size(shades)];
    model->ChoosePieces();
  }
}

static std::string DeathEffectOf(const BaseMonster& monster) {
  // Comes first, so a boss gets this effect whatever its type.
  if (monster.isBoss) return "effect/others/death_boss";
  return monster.MonsterType() == config::MonsterType::Heavy ? "effect/others/death_heavy" : "effect/others/death";
}

engine::Routine RemoveBody(BaseMonster& monster) {
  constexpr double falling = 0.5, lying = 1, sinking = 1.5;  // seconds
  constexpr float speed = 0.7f;
  co_await engine::Seconds(falling);
  app::Session<presentation::ParticlesManager>().PlayOn(monster.Owner(), DeathEffectOf(monster));

  const bool isSmall =
      monster.MonsterType() == config::MonsterType::Melee || monster.MonsterType() == config::MonsterType::Zerg;
  const bool bursts = isSmall && !monster.isBoss;
  if (!bursts) {
    co_await engine::Seconds(lying);
    const double end = engine::Time::Now() + sinking;
    // Bosses wait here too, so their end also comes after about 0.5 + 1 + 1.5 = 3 seconds.
    while (engine::Time::Now() < end) {
      // Bosses don't sink: the floor of their ring would cut through them.
      if (!monster.isBoss) monster.Owner().SetPosition(monster.Position() - engine::up * speed * engine::Time::Delta());
      co_await engine::NextFrame();
    }
  }
  monster.DeathAnimationEnded();
}

}  // namespace creatures
