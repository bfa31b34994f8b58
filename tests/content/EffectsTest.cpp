#include <set>

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "game/Components.h"
#include "game/presentation/effects/ParticlesControl.h"
#include "tests/support/TestWorld.h"
#include "tools/tables/Tables.h"

namespace {

using config::SkillClassEnum;
using presentation::ParticlesControl;

// Skills that move and strike at the same time keep their first effect for their whole duration.
std::set<std::string> HeldFromTheStart(const config::TablesDocument& tables) {
  std::set<std::string> resources;
  for (const auto& skill : *tables.PlayerSkillGroups) {
    const auto kind = skill.SkillClass;
    if (kind == SkillClassEnum::DashDuring || kind == SkillClassEnum::LeapDuring ||
        kind == SkillClassEnum::MeleeFreeMovement)
      resources.insert(skill.ResourceID);
  }
  return resources;
}

}  // namespace

// An effect of the wrong kind would be rejected in the middle of a fight, or would cut the hit short.
TEST(EffectsTest, EffectsMatchTheirUseInTheTables) {
  TestWorld world;
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});
  const auto tables = tables::ReadTables(engine::ContentFolder() / "tables");
  const auto heldFromTheStart = HeldFromTheStart(tables);

  const auto expectInstant = [&](const std::string& name, bool isInstant) {
    if (name.empty()) return;
    const engine::Object* effect = assets.Template("Prefabs/Common/" + name);
    ASSERT_TRUE(effect) << name;
    const auto controls = effect->All<ParticlesControl>();
    ASSERT_EQ(controls.size(), 1u) << name;
    EXPECT_EQ(controls[0]->IsInstant(), isInstant) << name;
  };
  for (const auto& row : *tables.PlayerAttackResources) {
    const bool isPotion = row.ResourceID == "effect_common_useheal";  // its effect lasts as long as it heals
    const bool isStatus = row.ResourceID.starts_with("res_eff_");     // such as a burn, which lasts as well
    expectInstant(row.Cast, !isPotion && !heldFromTheStart.contains(row.ResourceID));
    expectInstant(row.Hit, true);
    expectInstant(row.Hold, !isStatus);
    expectInstant(row.Target_Hit, true);
    expectInstant(row.Target_Hold, false);
    if (row.Projectile.empty()) continue;
    EXPECT_TRUE(assets.Template("Prefabs/Common/" + row.Projectile)->All<ParticlesControl>().at(0)->IsProjectile());
  }
}
