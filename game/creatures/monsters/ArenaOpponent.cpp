#include "game/creatures/monsters/ArenaOpponent.h"

#include <algorithm>

#include "engine/render/components/ModelView.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/combat/factories/AttackFactory.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/Tables.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/Spacing.h"
#include "game/creatures/hero/Wardrobe.h"
#include "game/foundation/Log.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/OpponentGear.h"
#include "game/online/ArenaRecords.h"
#include "game/presentation/camera/CameraControl.h"

namespace creatures {

namespace {

const config::Tables& Tables() {
  return app::App::Service<config::Tables>();
}

// Skips unknown skills and clamps levels to those in the tables.
std::vector<std::shared_ptr<const combat::Skill>> SkillsOf(const std::vector<online::SkillDto>& dtos) {
  const config::PlayerAttackTables& tables = Tables().playerAttacks;
  std::vector<std::shared_ptr<const combat::Skill>> skills;
  for (const auto& [id, level] : dtos) {
    if (tables.skillGroups.Contains(id))
      skills.push_back(
          combat::AttackFactory(Tables()).GetGameSkill(id, std::clamp(level, 1, tables.GetSkillMaxLevel(id))));
    else
      LOG_ERROR("Skipped the unknown skill {} of an arena opponent", id);
  }
  return skills;
}

}  // namespace

void ArenaOpponent::Describe(engine::Description<ArenaOpponent>& d) {
  d.Inherit<BaseMonster>();
}
ArenaOpponent::ArenaOpponent() = default;
ArenaOpponent::~ArenaOpponent() = default;

void ArenaOpponent::Init(const online::ArenaBotDto& opponent) {
  name = opponent.Name;
  equipment = std::make_unique<model::Equipment>(Tables());
  model::EquipOpponent(*equipment, opponent.Slots, Tables());
  const auto stats = app::Session<combat::StatsFactory>().CreateHero(online::ToId(opponent.Type),
                                                                     Tables().levels.Clamp(opponent.Level));
  stats->skills = SkillsOf(opponent.Skills);
  stats->UpdateGear(*equipment);
  SetStats(stats);
  voice = engine::NameOf(stats->playerClass);
  DressHero(*Owner().GetInSubtree<engine::ModelView>(), stats->playerClass, Wardrobe::WornOf(*equipment));
}

void ArenaOpponent::SetUpSounds() {
  Sound().UpdateSfx(*equipment, Tables());
  Sound().SetDefaultEvents({voice});
}

// Two archers would otherwise fight from so far away that the opponent is hidden behind their own life bar.
bool ArenaOpponent::CanStrike(const combat::Attack& attack) {
  constexpr float headroom = 0.5f;  // metres, for the damage numbers
  const auto* camera = app::FindInSession<presentation::CameraControl>();
  const bool isVisible = !camera || camera->Shows(LocalToWorld(LocalPosition()), Height() + headroom);
  return isVisible && BaseMonster::CanStrike(attack);
}

void ArenaOpponent::OnUpdate() {
  constexpr float lowLife = 0.63f;  // fraction of the maximum
  BaseMonster::OnUpdate();
  const bool canHeal = IsAlive() && !Stats().invulnerable;  // after its victory, its life no longer changes
  const bool needsPotion = canHeal && Stats().CurrentLife() < lowLife * Stats().MaximumLife();
  if (needsPotion && potion.IsReady()) potion.Drink();
}

// Its leaps end close to the hero, who can't always step back: not during a skill, while stunned or in a corner.
void ArenaOpponent::ApplyDeltaMove() {
  // Whether a leap or a push moves it. While the game is paused, or if it leaps on the spot, only its height tells.
  const bool isCarried = Movement().deltaMove != engine::Vector3{} || Movement().heightAboveFloor > 0;
  BaseMonster::ApplyDeltaMove();
  if (hero && !isCarried) KeepDistance(*this, *hero, MinHeroDistance());
}

}  // namespace creatures
