#include "game/creatures/monsters/ArenaOpponent.h"

#include <algorithm>

#include "engine/render/components/ModelView.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/combat/PlayerModel.h"
#include "game/combat/factories/AttackFactory.h"
#include "game/combat/factories/CreatureFactory.h"
#include "game/config/StuffTables.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/Spacing.h"
#include "game/creatures/hero/Wardrobe.h"
#include "game/foundation/Log.h"
#include "game/model/items/CraftStuff.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/model/items/OpponentGear.h"
#include "game/online/ArenaRecords.h"
#include "game/presentation/camera/CameraControl.h"

namespace creatures {

namespace {

const config::StuffTables& Stuff() {
  return app::App::Service<config::StuffTables>();
}

// Skips unknown skills and clamps levels to those in the tables.
std::vector<std::shared_ptr<const combat::Skill>> SkillsOf(const std::vector<online::SkillDto>& dtos) {
  const config::PlayerAttacksStuff& tables = Stuff().PlayerAttacks;
  std::vector<std::shared_ptr<const combat::Skill>> skills;
  for (const auto& [id, level] : dtos) {
    if (tables.SkillGroups.Contains(id))
      skills.push_back(
          combat::AttackFactory(Stuff()).GetGameSkill(id, std::clamp(level, 1, tables.GetSkillMaxLevel(id))));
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
  equipment = std::make_unique<model::EquipmentInfo>(Stuff());
  model::EquipOpponent(*equipment, opponent.Slots, Stuff());
  const auto stats = app::Session<combat::CreatureFactory>().CreateHero(online::ToId(opponent.Type),
                                                                        Stuff().Levels.Clamp(opponent.Level));
  stats->Skills = SkillsOf(opponent.Skills);
  stats->UpdateGear(*equipment);
  SetParameters(stats);
  voice = engine::NameOf(stats->Class);
  DressHero(*Owner().GetInSubtree<engine::ModelView>(), stats->Class, Wardrobe::WornOf(*equipment));
}

void ArenaOpponent::SetUpSounds() {
  Sound().UpdateSfx(*equipment, model::CraftStuff(Stuff()));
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
  const bool canHeal = IsAlive() && !Parameters().Invulnerable;  // after its victory, its life no longer changes
  const bool needsPotion = canHeal && Parameters().CurrentLife() < lowLife * Parameters().MaximumLife();
  if (needsPotion && potion.IsReady()) potion.Drink();
}

// Its leaps end close to the hero, who can't always step back: not during a skill, while stunned or in a corner.
void ArenaOpponent::ApplyDeltaMove() {
  // Whether a leap or a push moves it. While the game is paused, or if it leaps on the spot, only its height tells.
  const bool isCarried = Movement().DeltaMove != engine::Vector3{} || Movement().HeightAboveFloor > 0;
  BaseMonster::ApplyDeltaMove();
  if (Hero && !isCarried) KeepDistance(*this, *Hero, MinHeroDistance());
}

}  // namespace creatures
