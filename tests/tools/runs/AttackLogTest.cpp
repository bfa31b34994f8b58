#include "tools/runs/AttackLog.h"

#include <gmock/gmock.h>

#include "tests/support/CombatFixture.h"

struct AttackLogTest : testing::Test, CombatFixture {};

// The first of two attacks is interrupted before it strikes. The other one kills one of its two targets.
TEST_F(AttackLogTest, CountsWhatEachAttackDid) {
  const auto swing = std::make_shared<combat::Attack>();
  swing->id = "swing";
  swing->parts = {{.duration = 0.5f},
                  {.duration = 0.5f, .payloads = {{.area = std::make_shared<combat::CircularArea>(3.0f)}}}};
  Add({1, 0});
  Add({0, 1}, {{config::ParameterEnum::Life, 5}});

  runs::AttackLog log;
  for (const int frames : {20, 50}) {
    hero.Attacker().SetPreparedAttack(swing);
    hero.Attacker().Begin();
    for (int i = 0; i < frames; ++i) {
      log.Update();
      hero.Attacker().Update();
      Frames();
    }
    hero.Attacker().End();
    log.Update();
  }
  EXPECT_THAT(log.Table(), testing::ContainsRegex("hero +swing +2 +1 +2 +15"));
}
