#include "game/creatures/monsters/ArenaOpponent.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/seen/ModelView.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/combat/PlayerModel.h"
#include "game/combat/making/AttackFactory.h"
#include "game/combat/making/CreatureFactory.h"
#include "game/config/StuffTables.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/Potion.h"
#include "game/creatures/hero/Wardrobe.h"
#include "game/foundation/Log.h"
#include "game/model/items/CraftStuff.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/model/items/OpponentGear.h"
#include "game/online/ArenaRecords.h"

namespace creatures {

namespace {

const config::StuffTables& Stuff() {
  return app::App::Service<config::StuffTables>();
}

// Skips unknown skills and clamps levels to those in the tables.
std::vector<std::shared_ptr<const combat::PlayerSkill>> SkillsOf(const std::vector<online::SkillDto>& told) {
  const config::PlayerAttacksStuff& tables = Stuff().PlayerAttacks;
  std::vector<std::shared_ptr<const combat::PlayerSkill>> skills;
  for (const auto& [id, level] : told) {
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

void ArenaOpponent::Init(const online::ArenaBotDto& told) {
  name = told.Name;
  equipment = std::make_unique<model::EquipmentInfo>(Stuff());
  model::Wear(*equipment, told.Slots, Stuff());
  const auto numbers = app::Session<combat::CreatureFactory>().CreateArenaOpponent(online::ToId(told.Type),
                                                                                   Stuff().Levels.Clamp(told.Level));
  numbers->Skills = SkillsOf(told.Skills);
  numbers->UpdateGear(*equipment);
  SetParameters(numbers);
  voice = engine::NameOf(numbers->Class);
  PutOn(*Owner().GetBelow<engine::ModelView>(), numbers->Class, Wardrobe::WornOf(*equipment));
}

void ArenaOpponent::FindVoice() {
  Sound().UpdateSfx(*equipment, model::CraftStuff(Stuff()));
  Sound().SpeakAs({voice});
}

void ArenaOpponent::OnUpdate() {
  constexpr float thirsty = 0.63f;
  constexpr double pause = 10;
  BaseMonster::OnUpdate();
  if (!IsAlive() || engine::Time::Now() <= lastTimeHealUsed + pause) return;
  if (Parameters().CurrentLife() >= thirsty * Parameters().MaximumLife()) return;
  DrinkPotion(*this);
  lastTimeHealUsed = engine::Time::Now();
}

}  // namespace creatures
