#include "game/creatures/DangerMark.h"

#include "tests/support/FightingRoom.h"

using combat::AttackPart;
namespace events = creatures::events;

namespace {

struct DangerMarks : testing::Test, FightingRoom {
  // A troll at (3, 2) starts an attack.
  Monster& Threaten(float windUp, std::shared_ptr<const combat::Area> area) {
    Monster& troll = Add({3, 2});
    auto blow = std::make_shared<combat::PlayerAttack>();
    blow->Id = "slam";
    blow->Parts = {AttackPart{.Duration = windUp},
                   AttackPart{.Duration = 0.5f, .Payloads = {{.Area = std::move(area)}}}};
    troll.Attacker().AutoAttacks = {blow};
    troll.Send(events::Attack);
    return troll;
  }

  std::vector<engine::FloorMark> Seen() {
    engine::DrawList list;
    engine::DrawBelow(room.Owner(), list);
    for (creatures::BaseMonster* monster : room.Monsters()) engine::DrawBelow(monster->Owner(), list);
    return list.marks;
  }
};

}  // namespace

TEST_F(DangerMarks, FillUntilTheBlowFallsAndShowItsGround) {
  Threaten(1.5f, std::make_shared<combat::SectorArea>(5.5f, 100));
  Seconds(0.75);
  const auto marks = Seen();
  ASSERT_EQ(marks.size(), 1u);
  EXPECT_NEAR(engine::Distance(marks[0].position, {3, 0, 2}), 0, 0.05f);
  EXPECT_FLOAT_EQ(marks[0].outer, 5.5f);
  EXPECT_FLOAT_EQ(marks[0].angle, 100);
  EXPECT_NEAR(marks[0].filled, 0.5f, 0.05f);
  Seconds(1);
  EXPECT_TRUE(Seen().empty());
}

TEST_F(DangerMarks, StripsHaveTheirWidths) {
  Threaten(1, std::make_shared<combat::TrapeziumArea>(1.5f, 3.5f, 7.0f));
  Seconds(0.2);
  ASSERT_EQ(Seen().size(), 1u);
  EXPECT_EQ(Seen()[0].widths, engine::Vector2(1.5f, 3.5f));
}

TEST_F(DangerMarks, GoWithTheBlowThatIsCut) {
  Monster& troll = Threaten(1.5f, std::make_shared<combat::CircularArea>(3.0f));
  Seconds(0.5);
  EXPECT_EQ(Seen().size(), 1u);
  troll.Send(events::Stun);
  Frames();
  EXPECT_TRUE(Seen().empty());
}

TEST_F(DangerMarks, AQuickBlowHasNone) {
  Threaten(0.6f, std::make_shared<combat::CircularArea>(2.0f));
  Seconds(0.3);
  EXPECT_TRUE(Seen().empty());
}
