/*
 * Checks the marks on the floor that announce heavy blows: their shape, place, filling and
 * disappearance, and also the signal for a dodged blow. Threaten gives a troll a single heavy
 * attack and starts it, then the tests let time pass and gather what would be drawn with
 * VisibleMarks.
 */
#include "game/creatures/DangerMark.h"

#include "tests/support/CombatFixture.h"

using combat::AttackPart;
using creatures::Event;

namespace {

struct DangerMarkTest : testing::Test, CombatFixture {
  // A troll at (3, 2) starts an attack. With a range, it throws something at the hero.
  Monster& Threaten(float windUp, std::shared_ptr<const combat::Area> area, float range = 0) {
    Monster& troll = Add({3, 2}, {{config::ParameterEnum::DamagePerSecond, 10}});
    // Without a range, the troll has no target, and the area lies around the troll itself.
    troll.SetCurrentTarget(range > 0 ? &hero : nullptr);
    auto blow = std::make_shared<combat::BasicAttack>();
    blow->id = "slam";
    blow->isHeavyBlow = true;
    // The first part is the wind-up during which the mark fills. The second one carries the hit.
    blow->parts = {AttackPart{.duration = windUp},
                   AttackPart{.duration = 0.5f, .payloads = {{.area = std::move(area), .range = range}}}};
    troll.Attacker().basicAttacks = {blow};
    troll.Send(Event::Attack);
    return troll;
  }

  // If a blow is announced, the first one shows its area, and the second one is the ring under the troll.
  std::vector<engine::FloorMark> VisibleMarks() {
    // The drawing order decides the index of a mark, and the tests read the announced area at
    // index 0.
    engine::DrawList list;
    engine::DrawSubtree(room.Owner(), list);
    for (creatures::BaseMonster* monster : creatures::MonstersIn(room).All())
      engine::DrawSubtree(monster->Owner(), list);
    return list.marks;
  }
};

}  // namespace

TEST_F(DangerMarkTest, MarkShowsTheAreaAndFillsUntilTheHit) {
  Threaten(1.5f, std::make_shared<combat::SectorArea>(5.5f, 100));
  // Half of the wind-up of 1.5 seconds, so the mark must be half full. One more second goes past
  // the hit.
  Seconds(0.75);
  const auto marks = VisibleMarks();
  ASSERT_EQ(marks.size(), 2u);
  EXPECT_NEAR(engine::Distance(marks[0].position, {3, 0, 2}), 0, 0.05f);
  EXPECT_FLOAT_EQ(marks[0].outerRadius, 5.5f);
  EXPECT_FLOAT_EQ(marks[0].angle, 100);
  EXPECT_NEAR(marks[0].filled, 0.5f, 0.05f);
  Seconds(1);
  EXPECT_TRUE(VisibleMarks().empty());
}

TEST_F(DangerMarkTest, MarkStaysOnTheFloorUnderALeapingHero) {
  Threaten(1.5f, std::make_shared<combat::CircularArea>(2.2f), 9);
  Seconds(0.5);
  hero.Owner().SetPosition({1, 2, 0});
  // No frame passes after the move, so the mark must take the hero's position at the moment it's
  // drawn.
  ASSERT_EQ(VisibleMarks().size(), 2u);
  EXPECT_EQ(VisibleMarks()[0].position, engine::Vector3(1, 0, 0));
}

TEST_F(DangerMarkTest, TrapeziumMarkHasTwoWidths) {
  Threaten(1, std::make_shared<combat::TrapeziumArea>(1.5f, 3.5f, 7.0f));
  Seconds(0.2);
  ASSERT_EQ(VisibleMarks().size(), 2u);
  EXPECT_EQ(VisibleMarks()[0].stripWidths, engine::Vector2(1.5f, 3.5f));
}

TEST_F(DangerMarkTest, MarkDisappearsIfTheAttackIsInterrupted) {
  Monster& troll = Threaten(1.5f, std::make_shared<combat::CircularArea>(3.0f));
  Seconds(0.5);
  EXPECT_EQ(VisibleMarks().size(), 2u);
  troll.Send(Event::Stun);
  // These 90 frames last about 1.5 seconds and go beyond the moment when the blow would have
  // landed. Each frame is checked because a single look could miss a short flash.
  for (int i = 0; i < 90; ++i) {
    Frames();
    EXPECT_TRUE(VisibleMarks().empty()) << "it must not flash either, " << i << " frames later";
  }
}

TEST_F(DangerMarkTest, CurseStaysBehindIfTheHeroLeavesTheRoom) {
  // The long wind-up keeps the blow pending, so only the change of room can remove the marks.
  Threaten(5, std::make_shared<combat::CircularArea>(1.5f), 9);
  Seconds(0.5);
  EXPECT_EQ(VisibleMarks().size(), 2u);
  hero.SetCurrentRoom(&AddRoom({"#"}));
  EXPECT_TRUE(VisibleMarks().empty());
}

TEST_F(DangerMarkTest, PlayersSeeThatTheyGotAwayFromAHeavyBlow) {
  int dodged = 0;
  const auto onDodged = game.onHeavyBlowDodged.Connect([&](const combat::ITargetable&) { ++dodged; });
  // About 2.2 units from the troll, so the first blow hits and mustn't count as dodged.
  hero.Owner().SetPosition({1, 0, 1});
  Monster& troll = Threaten(1.5f, std::make_shared<combat::CircularArea>(3.0f));
  troll.SetCurrentTarget(&hero);
  Seconds(2.5);
  EXPECT_EQ(dodged, 0);
  troll.Send(Event::Attack);
  // The hero stays on the mark for the first second and leaves it half a second before the hit.
  Seconds(1);
  hero.Owner().SetPosition({-5, 0, 0});
  Seconds(1);
  EXPECT_EQ(dodged, 1);
}
