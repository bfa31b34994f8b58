#include "game/creatures/monsters/Pack.h"

#include "tests/support/CombatFixture.h"

namespace {
struct PackTest : testing::Test, CombatFixture {};
}  // namespace

// Otherwise a reused monster would be alerted together with its old pack, and would keep the last monster of that pack
// from dropping a scroll.
TEST_F(PackTest, ReusedMonstersLeaveTheirOldPack) {
  const auto pack = std::make_shared<creatures::Pack>();
  Monster &first = Add({3, 0}), &last = Add({-3, 0}), &reborn = Add({0, 3});
  for (Monster* monster : {&first, &last, &reborn}) {
    monster->pack = pack;
    pack->members.push_back(monster);
  }
  reborn.OnGetFromPool();

  pack->Alarm();
  EXPECT_EQ(last.CurrentTarget(), &hero);
  EXPECT_EQ(reborn.CurrentTarget(), nullptr);
  EXPECT_FALSE(pack->IsLast(last));
  first.Die();
  EXPECT_TRUE(pack->IsLast(last));
}
