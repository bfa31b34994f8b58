#include "game/model/account/TypicalHero.h"

#include "engine/data/Folders.h"
#include "game/combat/HeroStats.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/model/account/Hero.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"
#include "tools/tables/Lists.h"
#include "tools/tables/ReferenceHero.h"
#include "tools/tables/Tables.h"

// The tables are balanced for tables::ReferenceHero, who wears rare gear in every slot. Typical heroes only do so from
// level 9 to 13. At lower levels they still wear some of their first gear, and at higher levels also unique gear.
TEST(TypicalHeroTest, TypicalHeroIsAsStrongAsTheTablesExpect) {
  const config::TablesDocument document = tables::ReadTables(engine::ContentFolder() / "tables");
  const tables::Lists lists(engine::ContentFolder() / "tables/lists");
  const combat::StatsFactory factory(GameTables());
  for (const char* id : {"dwarf_male", "drow_female"}) {
    for (int level = 9; level < 14; ++level) {
      TestContext context(GameTables());
      model::Hero hero(context, id, "Tester", {});
      MakeTypicalHero(hero, level, GameTables());
      ASSERT_EQ(hero.Level(), level);

      const auto stats = factory.GetHero(hero);
      stats->UpdateGear(hero.equipment);
      const auto reference = tables::ReferenceHero::At(level, hero.playerClass, lists.curves, document);
      EXPECT_NEAR(stats->MaximumLife() / reference.life, 1, 0.001f) << id << " " << level;
      EXPECT_NEAR(stats->GetDamagePerSecond() / reference.damage, 1, 0.001f) << id << " " << level;
    }
  }
}
