/*
 * Checks the decisions of the hero in a running fight: whom to attack, how close to go, when to
 * use a chosen skill and how to answer heavy blows. The fixture replaces the passive hero with a
 * real one and gives them attacks and skills with short, known timings. Tests add monsters, choose
 * skills as a player would and let time pass, then compare CurrentAction, the target or the damage
 * taken. Many waits are chosen to end inside a certain part of an attack, so changing a duration
 * in a helper shifts what they observe.
 */
#include "game/creatures/hero/HeroBody.h"

#include "engine/core/Time.h"
#include "game/combat/SkillEffect.h"
#include "tests/support/CombatFixture.h"

using combat::AttackPart;
using creatures::HeroBody;

namespace {

struct HeroBodyTest : testing::Test, CombatFixture {
  // Hides the fixture's member of the same name. That one refers to a destroyed object once
  // MakePlayer has run, so it mustn't be used any more.
  HeroBody& hero = MakePlayer();

  // The fixture's hero only does what the test says, so a real one takes their place.
  HeroBody& MakePlayer() {
    CombatFixture::hero.Owner().DestroyNow();
    auto& newHero = TestWorld::Add("player").Add<HeroBody>();
    game.services.AddUnowned<creatures::HeroBody>(newHero);
    Enter(newHero, {}, {});
    return newHero;
  }

  static AttackPart Hit(float duration, float reach) {
    return {.duration = duration, .payloads = {{.area = std::make_shared<combat::CircularArea>(reach)}}};
  }

  void GiveAttack(float reach) {
    auto attack = std::make_shared<combat::BasicAttack>();
    attack->id = "swing";
    // The swing hits after 0.4 seconds and is over after 0.5.
    attack->parts = {{.duration = 0.4f}, Hit(0.1f, reach)};
    hero.Attacker().basicAttacks = {attack};
  }

  void GiveSkill(std::vector<AttackPart> parts, float cooldown = 0) {
    auto skill = std::make_shared<combat::Skill>();
    skill->id = "forge";
    skill->cooldown = cooldown;
    skill->parts = std::move(parts);
    // Replaces all skills, whereas AddSkill adds one to those that exist.
    hero.Attacker().skillStates = {{hero, skill}};
  }

  // Strikes everything within 3 units.
  creatures::ActiveSkillState& AddSkill(const char* id, bool isStun = false) {
    const auto skill = std::make_shared<combat::Skill>();
    skill->id = id;
    // Longer than these tests last, so a skill that was used is still reloading when they look at
    // it.
    skill->cooldown = 10;
    skill->isTargetRequired = true;
    // The skill hits after 0.6 seconds and is over after 0.9. Several tests count on these times.
    skill->parts = {{.duration = 0.6f}, Hit(0.3f, 3)};
    if (isStun) skill->parts[1].payloads[0].sideEffects = {std::make_shared<combat::StunEffect>()};
    // The reference points into a vector, so it may become invalid when another skill is added.
    return hero.Attacker().skillStates.emplace_back(hero, skill);
  }

  // It strikes everything within 3 units, after 1.5 seconds.
  static void AnnounceSlam(Monster& monster) {
    const auto slam = std::make_shared<combat::BasicAttack>();
    slam->isHeavyBlow = true;
    slam->parts = {{.duration = 1.5f}, Hit(0.1f, 3)};
    monster.Attacker().basicAttacks = {slam};
    monster.Send(creatures::Event::Attack);
  }

  // The hero must have an attack or a skill to choose, since the result is dereferenced.
  combat::ITargetable* NextTarget() { return hero.ChooseTarget(*hero.Attacker().GetOrChooseAttack()); }

  // Gives the id of the current attack, or the name of the state if the hero isn't attacking, so
  // one comparison covers both.
  std::string CurrentAction() const {
    const combat::Attack* attack = hero.Attacker().CurrentAttack();
    return attack ? attack->id : hero.StateName();
  }
};

}  // namespace

TEST_F(HeroBodyTest, HeroWalksToTheNearestMonsterAndAttacks) {
  GiveAttack(2);
  Monster& far = Add({8, 0});
  Monster& near = Add({0, 6});
  Frames(2);
  EXPECT_EQ(hero.CurrentTarget(), &near);
  EXPECT_EQ(CurrentAction(), "MoveState");
  Seconds(2);
  EXPECT_EQ(CurrentAction(), "swing");
  // The hero stops as soon as the swing reaches the monster, instead of walking right up to it.
  EXPECT_NEAR(engine::Distance(hero.Position(), near.Position()), 2, 0.2f);

  near.Die();
  // Long enough for the swing of 0.5 seconds to end, after which the hero chooses a new target.
  Seconds(0.6);
  EXPECT_EQ(hero.CurrentTarget(), &far);
}

// Players who leap away in time would see their hero walk back.
TEST_F(HeroBodyTest, HeroWaitsBesideTheMarkOfAHeavyBlow) {
  GiveAttack(2);
  Monster& troll = Add({5, 0});
  AnnounceSlam(troll);
  const auto distance = [&] { return engine::Distance(hero.Position2D(), troll.Position2D()); };
  // Just before the blow lands at 1.5 seconds. The hero has come closer than the initial 5 units
  // but keeps their whole body off the area of 3.
  Seconds(1.4);
  EXPECT_GT(distance(), 3 + hero.Radius());
  EXPECT_LT(distance(), 4);
  EXPECT_EQ(CurrentAction(), "IdleState");
  Seconds(1);
  EXPECT_EQ(CurrentAction(), "swing");
}

TEST_F(HeroBodyTest, HeroAimsAStunAtWhoeverIsAboutToStrikeAHeavyBlow) {
  // The stun reaches both monsters. The other one is nearer, so only the coming blow can make the
  // troll the target.
  AttackPart stun = Hit(0.1f, 5);
  stun.payloads[0].sideEffects = {std::make_shared<combat::StunEffect>()};
  GiveSkill({{.duration = 0.4f}, stun});
  Add({3, 0});
  Monster& troll = Add({0, 4});
  AnnounceSlam(troll);
  Frames(2);
  hero.ChooseSkill(hero.Attacker().skillStates[0]);
  EXPECT_EQ(NextTarget(), &troll);
}

TEST_F(HeroBodyTest, PressCountsAMomentBeforeTheSkillIsReady) {
  const struct {
    const char* what;
    // The cases lie on both sides of the limits: 0.6 seconds left still counts and 0.8 doesn't; 2
    // units beyond the reach still count and 4 don't.
    float cooldownLeft, distance;  // the skill reaches 3 units
    bool counts;
  } presses[] = {{"ready", 0, 2, true},
                 {"nearly reloaded", 0.6f, 2, true},
                 {"still reloading", 0.8f, 2, false},
                 {"a few steps from the enemy", 0, 5, true},
                 {"too far from the enemy", 0, 7, false}};
  Monster& enemy = Add({2, 0});
  for (const auto& [what, cooldownLeft, distance, counts] : presses) {
    SCOPED_TRACE(what);
    hero.Attacker().skillStates.clear();
    creatures::ActiveSkillState& skill = AddSkill("cleave");
    // Moves the start of the cooldown into the past. With a cooldown of 10 and 0.6 seconds left,
    // it began 9.4 seconds ago.
    skill.cooldownStartedTime = engine::Time::Now() - skill.skill->cooldown + cooldownLeft;
    hero.Owner().SetPosition({});
    enemy.Owner().SetPosition({distance, 0, 0});
    hero.ChooseSkill(skill);
    EXPECT_EQ(hero.HasChosen(*skill.skill), counts);
    Seconds(cooldownLeft - 0.1);
    // A press that counts is only remembered. The skill mustn't start before its cooldown is over.
    EXPECT_NE(CurrentAction(), "cleave");
    Seconds(1.1);
    // A skill that was used is reloading or blocked by now. One that wasn't has finished the rest
    // of its old cooldown and is neither.
    EXPECT_EQ(skill.TimeLeftToReload() > 0 || skill.isBlocked, counts);
    Seconds(1);
  }
}

TEST_F(HeroBodyTest, HeroUsesAllSkillsInTheOrderOfThePresses) {
  for (const char* id : {"one", "two", "three"}) AddSkill(id);
  Add({2, 0});
  // The order differs from that of the slots, so a hero who simply took the first available skill
  // would fail.
  for (const int index : {1, 2, 0}) hero.ChooseSkill(hero.Attacker().skillStates[static_cast<size_t>(index)]);
  std::vector<std::string> used;
  // About 3.3 seconds, enough for three skills of 0.9 seconds each.
  for (int i = 0; i < 200; ++i) {
    Frames();
    const combat::Attack* attack = hero.Attacker().CurrentAttack();
    // A skill lasts for many frames, so an id is only noted when it changes.
    if (attack && (used.empty() || used.back() != attack->id)) used.push_back(attack->id);
  }
  EXPECT_EQ(used, (std::vector<std::string>{"two", "three", "one"}));
}

// Players choose an answer until the mark on the floor is full, and sometimes a second one in panic.
TEST_F(HeroBodyTest, BlowWaitsForTheAnswerAndASecondAnswerIsSaved) {
  AddSkill("cleave");
  AddSkill("stun", true);
  AddSkill("quake", true);
  std::vector<creatures::ActiveSkillState>& skills = hero.Attacker().skillStates;
  int stopped = 0;
  const auto onStopped = game.onHeavyBlowStopped.Connect([&](const combat::ITargetable&) { ++stopped; });

  Monster& troll = Add({2, 0}, {{config::ParameterEnum::DamagePerSecond, 10}});
  troll.SetCurrentTarget(&hero);
  AnnounceSlam(troll);
  // The blow is due at 1.5 seconds. The first skill lasts from 1.2 to 2.1, and the stun hits at
  // about 2.7, so the hero only stays unhurt if the blow waits for both.
  Seconds(1.2);
  hero.ChooseSkill(skills[0]);
  Seconds(0.25);
  ASSERT_EQ(CurrentAction(), "cleave");
  hero.ChooseSkill(skills[1]);
  Seconds(0.9);
  ASSERT_EQ(CurrentAction(), "stun") << "after the other skill";
  // The stun is already on its way to stop this blow, so this choice has to be dropped and the
  // skill stays available.
  hero.ChooseSkill(skills[2]);
  Seconds(2);
  EXPECT_EQ(stopped, 1);
  EXPECT_EQ(hero.Stats().damageTaken, 0);
  EXPECT_TRUE(skills[2].IsAvailable());
}

// While the hero uses another skill, the player chooses the stun before or after a third one, and before or after the
// blow is announced.
TEST_F(HeroBodyTest, NoOtherSkillDelaysTheAnswerToAHeavyBlow) {
  // Positions in the list of skills that each round fills below. The first skill, at 0, is the one
  // that keeps the hero busy.
  constexpr size_t cleave = 1, stun = 2;
  for (const auto& [first, second] : {std::pair{stun, cleave}, {cleave, stun}}) {
    for (const bool isBlowAnnounced : {true, false}) {
      SCOPED_TRACE(testing::Message() << first << isBlowAnnounced);
      std::vector<creatures::ActiveSkillState>& skills = hero.Attacker().skillStates;
      skills.clear();
      // The ids are plain C strings, so one side becomes a std::string; otherwise, the comparison
      // would be between pointers.
      for (const char* id : {"whirl", "cleave", "stun"}) AddSkill(id, id == std::string("stun"));
      Monster& troll = Add({2, 0}, {{config::ParameterEnum::DamagePerSecond, 10}});
      troll.SetCurrentTarget(&hero);
      hero.ChooseSkill(skills[0]);
      Frames(3);
      ASSERT_EQ(CurrentAction(), "whirl");
      if (isBlowAnnounced) AnnounceSlam(troll);
      Frames(3);
      hero.ChooseSkill(skills[first]);
      hero.ChooseSkill(skills[second]);
      // In this case, both skills are already waiting when the blow begins, so the hero must
      // change their order afterwards.
      if (!isBlowAnnounced) AnnounceSlam(troll);
      Seconds(1);
      // The first skill ends after 0.9 seconds and the stun after 1.8. The checks at about 1.1 and
      // 2.1 seconds therefore fall into the second and the third skill.
      EXPECT_EQ(CurrentAction(), "stun");
      Seconds(1);
      EXPECT_EQ(CurrentAction(), "cleave");
      EXPECT_EQ(hero.Stats().damageTaken, 0);
      // The next round adds a troll at the same place, so this one has to go.
      troll.Die();
      Seconds(1);
    }
  }
}

TEST_F(HeroBodyTest, BlowWaitsForASkillThatReloadsInTime) {
  // The blow is half a second away when the stun is chosen, so 0.4 seconds of reloading are in
  // time and 0.6 are too many.
  for (const auto& [cooldownLeft, isInTime] : {std::pair{0.4f, true}, {0.6f, false}}) {
    SCOPED_TRACE(cooldownLeft);
    hero.Attacker().skillStates.clear();
    creatures::ActiveSkillState& stun = AddSkill("stun", true);
    Monster& troll = Add({2, 0}, {{config::ParameterEnum::DamagePerSecond, 10}});
    troll.SetCurrentTarget(&hero);
    AnnounceSlam(troll);
    Seconds(1);  // it strikes half a second later
    stun.cooldownStartedTime = engine::Time::Now() - stun.skill->cooldown + cooldownLeft;
    hero.ChooseSkill(stun);
    Seconds(1);
    // The blow must wait in the first case and hit the hero in the second, so a blow that waited
    // for every skill would fail too.
    EXPECT_EQ(hero.Stats().damageTaken == 0, isInTime);
    EXPECT_EQ(CurrentAction(), "stun") << "players get what they have pressed";
    troll.Die();
    Seconds(1);
  }
}

TEST_F(HeroBodyTest, HeroForgetsChosenSkillsWhenSomethingElseBegins) {
  AddSkill("cleave");
  // This pointer keeps the skill alive when its slot is cleared, so HasChosen can still be asked
  // about it.
  const std::shared_ptr<const combat::Skill> skill = hero.Attacker().skillStates[0].skill;
  const std::pair<const char*, std::function<void()>> events[] = {
      {"death", [this] { hero.Die(); }},
      {"another skill in its slot", [this] { hero.Attacker().skillStates.clear(); }}};
  Add({2, 0});
  for (const auto& [what, happen] : events) {
    SCOPED_TRACE(what);
    hero.Attacker().skillStates = {{hero, skill}};
    // Half a second of reloading is left, so the skill is remembered and not used before the event
    // happens.
    hero.Attacker().skillStates[0].cooldownStartedTime = engine::Time::Now() - skill->cooldown + 0.5;
    hero.ChooseSkill(hero.Attacker().skillStates[0]);
    ASSERT_TRUE(hero.HasChosen(*skill));
    happen();
    Frames(2);
    EXPECT_FALSE(hero.HasChosen(*skill));
    // Death is the first event, and the next one needs a living hero.
    if (!hero.IsAlive()) hero.Resurrect();
  }
}

TEST_F(HeroBodyTest, PlayersLearnThatTheyAnsweredABlowTooLate) {
  AttackPart stun = Hit(0.1f, 5);
  stun.payloads[0].sideEffects = {std::make_shared<combat::StunEffect>()};
  GiveSkill({{.duration = 0.4f}, stun});
  int late = 0;
  const auto onLate = game.onHeavyBlowAnsweredTooLate.Connect([&](const combat::ITargetable&) { ++late; });
  AnnounceSlam(Add({2, 0}, {{config::ParameterEnum::DamagePerSecond, 10}}));
  // The blow lands at 1.5 seconds, so the player is 0.2 seconds late. The second press comes more
  // than a second after the hit and no longer counts as an answer.
  Seconds(1.7);
  ASSERT_GT(hero.Stats().damageTaken, 0);
  hero.ChooseSkill(hero.Attacker().skillStates[0]);
  EXPECT_EQ(late, 1);
  Seconds(1);
  hero.ChooseSkill(hero.Attacker().skillStates[0]);
  EXPECT_EQ(late, 1) << "by now, the player only wants to attack";
}

TEST_F(HeroBodyTest, SkillPressedForAPackIsntUsedOnTheNextOne) {
  GiveAttack(2);
  const auto skill = std::make_shared<combat::Skill>();
  skill->id = "forge";
  // Without a target, the skill has to wait, so it can't simply be used up between the two packs.
  skill->isTargetRequired = true;
  skill->parts = {{.duration = 0.4f}, Hit(0.1f, 3)};
  hero.Attacker().skillStates = {{hero, skill}};
  Monster& last = Add({1, 0});
  Seconds(0.1);
  ASSERT_EQ(CurrentAction(), "swing");
  hero.ChooseSkill(hero.Attacker().skillStates[0]);
  // The monster dies before another frame passes, so the chosen skill has no chance to interrupt
  // the swing.
  last.Die();
  Seconds(1);
  Add({1, 0});
  Seconds(0.1);
  // If the hero still remembered the choice, the skill would be used here instead.
  EXPECT_EQ(CurrentAction(), "swing");
}

TEST_F(HeroBodyTest, HeroLeapsAtTheFarthestEnemyInReach) {
  GiveSkill({{.duration = 0.4f, .movement = 6, .movementType = AttackPart::MovementTypes::Leap}, Hit(0.1f, 2)});
  Monster& near = Add({3, 0});
  Monster& middle = Add({7, 0});
  Monster& far = Add({0, 8.5f});
  hero.ChooseSkill(hero.Attacker().skillStates[0]);
  EXPECT_EQ(NextTarget(), &middle);  // a leap of 6 plus a reach of 2 is the limit
  middle.SetAlive(false);
  // Only the monster at 8.5 is left. It's beyond the limit of 8, but a distant target is better
  // than none.
  near.SetAlive(false);
  EXPECT_EQ(NextTarget(), &far);  // the hero walks there first
}

// A dash hits everyone on the way, so the distance it covers counts, not the shorter reach of its hits.
TEST_F(HeroBodyTest, HeroDashesAtTheFarthestEnemyInRange) {
  // The same part moves and hits, unlike the leap, which hits in a part of its own.
  AttackPart dash = Hit(0.35f, 1.8f);
  dash.movement = 5;
  dash.movementType = AttackPart::MovementTypes::Dash;
  GiveSkill({dash});
  Add({2.5f, 0});
  Monster& farthest = Add({4, 0});
  Add({0, 6});  // out of range
  hero.ChooseSkill(hero.Attacker().skillStates[0]);
  EXPECT_EQ(NextTarget(), &farthest);
}

// Also from the middle of a fight, with an enemy close by.
TEST_F(HeroBodyTest, HeroDashesThroughEnemies) {
  AttackPart dash = Hit(0.35f, 1.8f);
  dash.movement = 5;
  dash.movementType = AttackPart::MovementTypes::Dash;
  GiveAttack(2);
  GiveSkill({dash});
  Add({1.6f, 0});
  Add({3.2f, 0});
  Frames(3);
  ASSERT_EQ(CurrentAction(), "swing");
  hero.ChooseSkill(hero.Attacker().skillStates[0]);
  // Slightly longer than the dash of 0.35 seconds.
  Seconds(0.4);
  // The second enemy is at 3.2, so the hero has passed both and wasn't stopped by either body.
  EXPECT_GT(hero.Position().x, 3.8f);
}

TEST_F(HeroBodyTest, HeroFacesAheadWhileDashingThroughADoor) {
  AttackPart dash = Hit(0.35f, 1.8f);
  dash.movement = 5;
  dash.movementType = AttackPart::MovementTypes::Dash;
  GiveSkill({dash});
  world::Room& next = AddRoom(std::vector<std::string>(6, "000000"));
  next.Place(next.File().rotations[1], {18, 0}, 0);  // beside the first room, level with it, and turned by 90 degrees
  hero.ChooseSkill(hero.Attacker().skillStates[0]);
  // The dash lasts 0.35 seconds, so the hero changes rooms in the middle of it, and it's still
  // going on at the last check.
  Seconds(0.2);
  // A direction in the world. If the hero kept a direction relative to the room, the turned room
  // would change it by 90 degrees.
  const engine::Vector3 facing = hero.Owner().Forward();
  hero.SetCurrentRoom(&next);
  Seconds(0.1);
  ASSERT_EQ(CurrentAction(), "forge");
  EXPECT_NEAR(engine::Distance(hero.Owner().Forward(), facing), 0, 0.01f);
}

TEST_F(HeroBodyTest, SkillInterruptsABasicAttack) {
  GiveAttack(2);
  GiveSkill({{.duration = 0.5f}, Hit(0.1f, 2)});
  Add({1.5f, 0});
  Frames(3);
  ASSERT_EQ(CurrentAction(), "swing");
  hero.ChooseSkill(hero.Attacker().skillStates[0]);
  Frames(2);
  EXPECT_EQ(CurrentAction(), "forge");
  // Pressing the skill again mustn't cancel it or send the hero back to the swing.
  hero.ChooseSkill(hero.Attacker().skillStates[0]);  // already in use
  EXPECT_EQ(CurrentAction(), "forge");
}

// The hero attacks from that distance, whatever their own reach.
TEST_F(HeroBodyTest, HeroKeepsMoreDistanceFromLargerBosses) {
  GiveAttack(2);
  Monster& enemy = Add({0.5f, 0});
  float distance = 0;
  const auto expectMoreDistance = [&] {
    Seconds(2);
    // Stores the new distance and returns the previous one, so every call is compared with the
    // size before. The first call compares with zero.
    const float last = std::exchange(distance, engine::Distance(hero.Position(), enemy.Position()));
    EXPECT_GT(distance, last);
    EXPECT_NEAR(distance, enemy.MinHeroDistance(), 0.11f);
    EXPECT_EQ(CurrentAction(), "swing");
  };
  expectMoreDistance();
  // The call above has measured an ordinary monster at normal size, which the first boss must
  // exceed.
  enemy.isBoss = true;
  for (float scale : {1.5f, 2.5f}) {
    enemy.Owner().SetScale(scale);
    expectMoreDistance();
  }
}

// A walking hero stops when they touch its body. They can't get any closer, so they must attack from there.
TEST_F(HeroBodyTest, HeroAttacksAnimalsThatAreLongerThanTheirReach) {
  struct LongMonster : Monster {
    // The hero's centre can't get closer than 2 units plus their own radius, so the swing's reach
    // of 2 never covers the distance between the centres.
    float AvoidanceRadius() const override { return 2; }
    void AttachAgent() override { BaseMonster::AttachAgent(); }
  };
  GiveAttack(2);
  Add<LongMonster>({4, 0});
  Seconds(2);
  EXPECT_EQ(CurrentAction(), "swing");
}

TEST_F(HeroBodyTest, HeroKeepsTheDistanceEvenWithTheBackToAWall) {
  GiveAttack(2);
  Monster& enemy = Add({0.5f, 0});
  Frames(3);
  ASSERT_EQ(CurrentAction(), "swing");
  hero.Owner().SetPosition({edge, 0, 0});
  // The enemy stands only about 0.8 units away, on the inner side. The hero can't step back
  // through the edge and has to gain distance by moving along it.
  enemy.Owner().SetPosition({edge - 0.2f, 0, 0.8f});
  Seconds(1);
  EXPECT_NEAR(engine::Distance(hero.Position(), enemy.Position()), enemy.MinHeroDistance(), 0.11f);
}

TEST_F(HeroBodyTest, HeroLosesNoLifeAfterTheVictory) {
  game.fight.Begin(0);
  hero.ChangeHealth(-10);
  game.fight.Win();
  // Only the loss before the victory counts: 100 - 10 = 90.
  hero.ChangeHealth(-10);  // still burning
  EXPECT_EQ(hero.Stats().CurrentLife(), 90);
}

TEST_F(HeroBodyTest, ResurrectedHeroHasFullHealthAndAllSkills) {
  GiveSkill({Hit(1, 2)}, 30);
  // The skill would now need 30 seconds to reload, far longer than the test, so only the
  // resurrection can make it available.
  hero.Attacker().skillStates[0].cooldownStartedTime = engine::Time::Now();
  ASSERT_FALSE(hero.Attacker().skillStates[0].IsAvailable());
  hero.ChangeHealth(-60);
  // Read before the slowing effect is applied. The effect lasts 60 seconds, so an equal speed
  // later proves that it was removed and didn't just run out.
  const float speed = hero.Stats().MovementSpeed();
  const auto slowness = std::make_shared<combat::MovementSpeedEffect>();
  slowness->duration = 60;
  hero.ApplyBuff(slowness);
  hero.Attacker().SetPreparedAttack(hero.Attacker().skillStates[0].skill);
  hero.Resurrect();
  EXPECT_EQ(hero.Stats().CurrentLife(), 100);
  EXPECT_EQ(hero.Stats().MovementSpeed(), speed);
  EXPECT_EQ(CurrentAction(), "MoveState") << "the hero walks on and forgets the prepared skill";
  Frames();
  EXPECT_TRUE(hero.Attacker().skillStates[0].IsAvailable());
}
