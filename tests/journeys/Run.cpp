/*
 * Plays whole dungeon runs the way a player would. A bot fights from the first pack to the victory
 * window, while two shorter tests look at idle archers and at the rewards for a killed pack. The
 * free functions read the live world and serve as conditions: PlayUntil lets the bot act, asks the
 * condition, and goes on until it is true or the time is up. They look everything up again at each
 * call, because heroes, monsters and labels come and go during a run.
 */
#include "game/run/Run.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/hero/Portal.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/StateMachine.h"
#include "game/model/loot/RunLoot.h"
#include "game/ui/screens/hud/BossPortalView.h"
#include "game/ui/screens/hud/DamageLabel.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/windows/GuiManager.h"
#include "game/world/rooms/Room.h"
#include "tests/bots/FightingBot.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct Run : Journey {
  // Lets the bot play until the condition is true.
  void PlayUntil(const std::string& what, double seconds, const std::function<bool()>& condition) {
    // The qualified name is needed: a plain PlayUntil would find this method again and recurse
    // without end. The bot moves inside the condition, so it acts once before each check.
    GameDriver::PlayUntil(what, seconds, [&] {
      bot.Update();
      return condition();
    });
  }

  FightingBot bot;
};

creatures::HeroBody& Fighter() {
  return app::Session<creatures::HeroBody>();
}

// At least three monsters in the hero's room have to be closer than 3 units. One at 2.9 counts,
// one at exactly 3 doesn't.
bool IsSurrounded() {
  const auto monsters = creatures::MonstersIn(*Fighter().CurrentRoom()).All();
  return std::ranges::count_if(monsters, [](creatures::BaseMonster* monster) {
           return engine::Distance(monster->Position2D(), Fighter().Position2D()) < 3;
         }) >= 3;
}

bool IsCriticalHitShown() {
  for (ui::DamageLabel* label : engine::World::Current().All<ui::DamageLabel>()) {
    const auto* text = label->Owner().GetInSubtree<engine::Label>();
    // Critical hits are recognised by their text: "57!" counts, "57" doesn't. Inactive labels may
    // still hold the text of an earlier hit, so they are skipped.
    if (label->Owner().Active() && text && text->Text().ends_with("!")) return true;
  }
  return false;
}

bool CanOpenPortal() {
  return app::Session<ui::RunScreens>().Hud().View<ui::BossPortalView>().CanPress();
}

bool IsPortalOpen() {
  const auto portals = engine::World::Current().All<creatures::Portal>();
  // A portal only counts once its scale is exactly 1, so one that is still growing isn't open yet.
  return !portals.empty() && portals.front()->Owner().LocalScale().x == 1;
}

bool IsBossHurt() {
  const creatures::BaseMonster* boss = app::Session<run::Run>().Boss();
  // Before the boss exists, the pointer is null and the answer is no. With a maximum life of 1000,
  // the boss counts as hurt at 650, but not at 750.
  return boss && boss->Stats().CurrentLife() < 0.7f * boss->Stats().MaximumLife();
}

}  // namespace

TEST_F(Run, BotBeatsTheFirstDungeon) {
  WaitForState("GameState", 10);
  PlayUntil("pack", 60, IsSurrounded);
  TakeScreenshots("run_pack");
  PlayUntil("critical hit", 120, IsCriticalHitShown);
  Play(0.1);
  TakeScreenshots("run_critical");
  PlayUntil("scrolls", 600, CanOpenPortal);
  Frame();
  TakeScreenshots("run_scrolls");
  PlayUntil("portal", 10, IsPortalOpen);
  TakeScreenshots("run_portal");
  PlayUntil("fight with the boss", 60, IsBossHurt);
  TakeScreenshots("run_boss");
  PlayUntil("victory", 180, [] { return app::App::FSM().StateName() == "BossVictoryState"; });
  PlayUntil("result", 20, [this] {
    // A new level can put its window in front of the result, so each check confirms it before
    // looking for the button.
    if (engine::FindShown("LevelUpWindow/Content/Confirm")) Press(engine::Key::Enter);
    return engine::FindShown("VictoryWindow/Content/Buttons/Next") != nullptr;
  });
  Play(2);
  TakeScreenshots("run_victory");
}

TEST_F(Run, ArchersDontWatchTheHeroBeforeTheyNoticeThem) {
  WaitForState("GameState", 10);
  const creatures::BaseMonster* archer = nullptr;
  PlayUntil("archer", 60, [&] {
    for (const creatures::BaseMonster* monster : engine::World::Current().All<creatures::BaseMonster>()) {
      const bool isArcher = monster->MonsterType() == config::MonsterType::Range;
      if (isArcher && monster->IsIdling() && monster->TimeSinceNotice() == 0) archer = monster;
    }
    return archer;
  });
  const engine::Vector3 facing = archer->Owner().Forward();
  // Plain Play doesn't update the bot, so the bot can't lead the hero towards the archer during
  // this time.
  Play(0.5);
  // If the archer had noticed the hero meanwhile, turning would be right and the next comparison
  // would mean nothing.
  ASSERT_EQ(archer->TimeSinceNotice(), 0);
  EXPECT_EQ(archer->Owner().Forward(), facing);
}

TEST_F(Run, KilledPackBringsExperienceLootAndAScroll) {
  WaitForState("GameState", 10);
  // A reference, so that the last check reads the credit after the fight, while worth keeps a copy
  // from before it.
  const model::LootRules& loot = app::Session<model::RunLoot>().lootRules;
  const float worth = loot.credit.forGear;
  // Goes past the bot: the condition itself strikes everyone in the room at each check, including
  // monsters that appear later.
  GameDriver::PlayUntil("scroll", 60, [] {
    for (creatures::BaseMonster* monster : creatures::MonstersIn(*Fighter().CurrentRoom()).All())
      monster->ChangeHealth(-100000);
    return Hero().Scrolls() > 0;
  });
  EXPECT_GT(Hero().Experience(), 0);
  EXPECT_GT(loot.credit.forGear, worth) << "gear drops once enough has accumulated";
}
