#include "game/model/modes/InvasionPortals.h"

#include "game/model/account/Player.h"
#include "game/model/save/Save.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

using enum model::InvasionPortalsBossInfo::BossStatus;

TEST(InvasionPortalsTest, UnclaimedRewardsSurviveMidnight) {
  TestContext context(GameTables());
  model::LootManager loot(GameTables(), context.random);
  loot.SetLevel(30);
  model::Player account(context);
  account.AddCharacter("dwarf_male", "Tester", {});
  account.SelectCharacter("dwarf_male");
  model::InvasionPortals portals(account, loot);

  portals.OnBossDefeated(*portals.PrepareFight(0), {{config::PlayerClass::Dwarf, config::PlayerSex::Male}, 30});
  context.now = context.now + std::chrono::days(1);
  portals.CheckForNewDay();
  EXPECT_EQ(portals.LeftTime(), engine::TimeSpan()) << "new bosses come as soon as the reward is taken";
  EXPECT_FALSE(portals.TakeReward(0).empty());
  portals.CheckForNewDay();
  EXPECT_EQ(portals.Bosses()[0].Status, Available) << "taking the reward starts the new day";

  portals.OnBossDefeated(*portals.PrepareFight(0), {{config::PlayerClass::Dwarf, config::PlayerSex::Male}, 30});
  const int crystals = account.Hard;
  context.now = context.now + std::chrono::days(1);
  const model::InvasionPortals tomorrow(account, loot);
  EXPECT_EQ(account.Hard, crystals + 5) << "a new session pays out the waiting reward";

  model::InvasionPortals last(account, loot);
  last.OnBossDefeated(*last.PrepareFight(0), {{config::PlayerClass::Dwarf, config::PlayerSex::Male}, 30});
  account.GetSelectedCharacter().Record().Progress.InvasionPortals->Bosses[1].ID = "of_earlier_tables";
  const model::InvasionPortals others(account, loot);
  EXPECT_EQ(account.Hard, crystals + 10) << "changed tables pay out the waiting reward, too";
}
