#include "game/model/account/TypicalHero.h"

#include "engine/data/Folders.h"
#include "game/combat/PlayerModel.h"
#include "game/combat/making/CreatureFactory.h"
#include "game/model/account/Character.h"
#include "tests/support/GameTables.h"
#include "tests/support/Surroundings.h"
#include "tools/tables/EqualHero.h"
#include "tools/tables/Tables.h"

// The tables are balanced for tables::EqualHero. It counts gems in a different way, so only levels without gems are
// compared.
TEST(TypicalHero, IsAsStrongAsTheTablesExpect) {
  const config::StuffStorageData data = tables::ReadTables(engine::ContentFolder() / "tables");
  const combat::CreatureFactory factory(GameTables());
  for (const char* id : {"dwarf_male", "drow_female"}) {
    for (int level = 9; level < 14; ++level) {
      Surroundings around(GameTables());
      model::Character hero(around, id, "Tester", {});
      MakeTypicalHero(hero, level, GameTables());
      ASSERT_EQ(hero.Level(), level);

      const auto numbers = factory.GetPlayer(hero);
      numbers->UpdateGear(hero.Equipment);
      const auto equal = tables::EqualHero::At(level, hero.Class, data);
      EXPECT_NEAR(numbers->MaximumLife() / equal.life, 1, 0.001f) << id << " " << level;
      EXPECT_NEAR(numbers->GetDamagePerSecond() / equal.damage, 1, 0.001f) << id << " " << level;
    }
  }
}
