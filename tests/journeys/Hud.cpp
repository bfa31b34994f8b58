/*
 * Checks the display over a running dungeon: notices, buffs, experience, urgent buttons, damage
 * numbers and toasts. The fixture waits for the run and then sets up situations directly, by
 * placing items beside the hero, raising the game's events or setting the life, so few tests need
 * a real fight. Results are read from the objects below the HUD's root, usually after a frame or a
 * short time of play, because the HUD follows the game on its updates.
 */
#include <set>

#include "engine/core/Time.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/combat/CreatureStats.h"
#include "game/combat/HeroStats.h"
#include "game/config/LocationRecords.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/loot/RunLoot.h"
#include "game/presentation/texts/Localisation.h"
#include "game/run/Run.h"
#include "game/ui/screens/hud/DamageLabel.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/Toast.h"
#include "game/world/rooms/Room.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/journeys/support/BesideHero.h"
#include "tests/journeys/support/ButtonRecorder.h"
#include "tests/journeys/support/Journey.h"

using config::InteractiveType;
using world::InteractiveRoomItem;

namespace {

struct Hud : Journey {
  // Changes the dungeon's data in the constructor, since SetUp already waits for the run to begin.
  explicit Hud(const app::StartOptions& start = {.dungeon = 1}) : Journey(start) {
    CustomDungeon().monsterSignatures.clear();
  }
  void SetUp() override {
    WaitForState("GameState", 10);
    Play(1.5);
  }

  static app::Game& Game() { return app::App::Game(); }
  static ui::RunHud& Display() { return app::Session<ui::RunScreens>().Hud(); }
  // A path that leads nowhere counts as hidden, because some parts only exist while they are
  // needed. Text, in contrast, requires that its object exists.
  bool IsShown(const std::string& path) const {
    const engine::Object* object = Display().Owner().Find(path);
    return object && object->Active();
  }
  static std::string Text(const std::string& path) {
    return Display().Owner().Find(path)->GetInSubtree<engine::Label>()->Text();
  }

  // Raises the event that otherwise comes when the hero gets near, so the notice appears without
  // walking there.
  InteractiveRoomItem& PutNear(InteractiveType kind, engine::Vector3 offset) {
    InteractiveRoomItem& item = PutBesideHero(kind, offset);
    app::Session<world::RoomItemEvents>().onNear.Raise(item, true);
    return item;
  }

  // Life is stored as the damage taken. A share of 0.3 with a maximum of 200 sets the damage to
  // 140 and leaves 60.
  static void SetLife(float share) {
    combat::CreatureStats& stats = Fighter().Stats();
    stats.damageTaken = (1 - share) * stats.MaximumLife();
  }
  // The order of the list decides the button: the last of these skills is the one that heals, so
  // it appears as Skill3.
  static void LearnHeal() {
    model::ReplaceSkills(Hero(), {"dwarf_fire_1", "dwarf_air_1", "dwarf_water_1"}, 1, Hero().Context().tables);
  }
  // The button that pulses, because the player should press it now; empty if there is none.
  std::string UrgentButton() const {
    // Returns the first match in this order. If several buttons pulsed at once, only the foremost
    // would be reported.
    for (const std::string button : {"Potion", "Skill1", "Skill2", "Skill3"})
      if (IsShown("ActiveSkills/" + button + "/Urgent")) return button;
    return "";
  }

  // Takes the number of kills from the last entry of the table and raises the event that often, so
  // no monsters have to die for it.
  static void KillEnoughForPraise() {
    const int kills = app::App::Service<config::Tables>().killingSpree.back().Kills;
    for (int i = 0; i < kills; ++i) Game().onKillRewarded.Raise();
  }
};

struct HudAtBoss : Hud {
  // Raises both the hero and the dungeon to level 12, so that they match in the boss fight.
  HudAtBoss() : Hud({.dungeon = 1, .level = 12}) { CustomDungeon().level = 12; }
};

// Labels that aren't running are left out. Equal numbers appear once, as this is a set; use it to
// look for a text, not to count hits.
std::set<std::string> DamageNumbers() {
  std::set<std::string> texts;
  for (ui::DamageLabel* label : engine::World::Current().All<ui::DamageLabel>()) {
    if (label->Running()) texts.insert(label->Owner().GetInSubtree<engine::Label>()->Text());
  }
  return texts;
}

}  // namespace

TEST_F(Hud, HudShowsNearbyItemsAndBuffs) {
  EXPECT_TRUE(Text("Place").starts_with("<b>Level 1 monsters</b>\n")) << Text("Place");
  InteractiveRoomItem& first = PutNear(InteractiveType::Chest, {3, 0, 0});
  InteractiveRoomItem& second = PutNear(InteractiveType::Chest, {3, 0, 2});
  app::Session<world::RoomItemEvents>().onNear.Raise(first, true);
  Frame();
  EXPECT_EQ(Text("Notifications/Notices/Chest"), "2") << "each chest is only counted once";
  EXPECT_FALSE(IsShown("Notifications/Notices/Obelisk"));
  // One tap on the shared notice opens one chest. The other has to be clicked itself before the
  // notice disappears.
  Tap("Notices/Chest");
  EXPECT_FALSE(first.IsAvailable());
  EXPECT_TRUE(second.IsAvailable());
  second.OnClick();
  Frame();
  EXPECT_FALSE(IsShown("Notifications/Notices/Chest"));

  // The bowl gives 20 seconds of haste, and the display rounds up. After 0.1 seconds, 19.9 are
  // left and shown as 0:20; after another second, 18.9 as 0:19; after 5 more behind a hidden HUD,
  // 13.9 as 0:14. The last 15 seconds outlast the rest.
  PutNear(InteractiveType::Bowl, {-3, 0, 0}).OnClick();
  Play(0.1);
  EXPECT_EQ(Text("Notifications/Buffs/haste"), "0:20");
  Play(1);
  EXPECT_EQ(Text("Notifications/Buffs/haste"), "0:19");
  Display().Hide();
  Play(5);
  Display().Show();
  Frame();
  EXPECT_EQ(Text("Notifications/Buffs/haste"), "0:14") << "the time runs while another screen is open";
  Play(15);
  EXPECT_FALSE(IsShown("Notifications/Buffs/haste"));
}

TEST_F(Hud, ClickOnAChestThatIsGoneCallsNoMonsters) {
  const InteractiveRoomItem& chest = PutNear(InteractiveType::Chest, {3, 0, 0});
  const InteractiveRoomItem& obelisk = PutNear(InteractiveType::Obelisk, {-3, 0, 0});
  WaitFor("Notices/Chest");
  Tap("Notices/Chest");
  EXPECT_FALSE(chest.IsAvailable());
  // Taps the same spot 0.1 and 0.6 seconds after the chest has gone. If the obelisk's notice moved
  // up into the gap, one of these taps would use it.
  for (const double pause : {0.1, 0.5}) {
    Play(pause);
    Tap(engine::Input::Pointer());
    EXPECT_TRUE(obelisk.IsAvailable()) << "its notice stays where it is";
  }
  Tap("Notices/Obelisk");
  EXPECT_FALSE(obelisk.IsAvailable());
}

// While the hall is locked, this is the only way to the settings and out of the game.
TEST_F(Hud, SettingsPauseTheRun) {
  app::App::Service<app::Gates>().Set(app::Feature::Hall, false);
  WaitFor("Corner/Settings");
  TakeScreenshots("hud-new");
  Tap("Corner/Settings");
  // Game time, which must stand still during the next second of play. Once the panel is closed,
  // another second has to move it on again by about the same amount.
  const double opened = engine::Time::Now();
  WaitFor("Panel/Language/Button");
  Play(1);
  EXPECT_NEAR(engine::Time::Now(), opened, 0.01);
  TakeScreenshots("settings-run");
  Press(engine::Key::Escape);
  Play(1);
  EXPECT_GT(engine::Time::Now(), opened + 0.9);
  // The first Escape closed the settings. This one finds no window open and brings up the question
  // about leaving.
  Press(engine::Key::Escape);
  WaitFor("MessageWindow/Content/Buttons/Cancel");
}

TEST_F(Hud, HudShowsTheExperienceForTheNextLevel) {
  const auto& levels = app::App::Service<config::Tables>().levelingExperience;
  const int begin = static_cast<int>(levels.At(2)), next = static_cast<int>(levels.At(3));
  // The footer counts from the beginning of the current level, not from zero. With 7 points more
  // than level 2 needs, it shows 7 of the distance to level 3.
  Hero().SetExperience(begin + 7);
  Frame();
  EXPECT_EQ(Text("Footer/ExperienceText"), fmt::format("7 / {}", next - begin));

  // Thousands are shortened: 15,500 points into the level become "15.5K", or "15,5K" with the
  // Russian decimal comma.
  Hero().SetExperience(static_cast<int>(levels.At(30)) + 15'500);
  Frame();
  EXPECT_TRUE(Text("Footer/ExperienceText").starts_with("15.5K / ")) << Text("Footer/ExperienceText");
  app::App::Service<presentation::Localisation>().ChangeLanguage("Russian");
  Frame();
  EXPECT_TRUE(Text("Footer/ExperienceText").starts_with("15,5K / ")) << Text("Footer/ExperienceText");
}

TEST_F(Hud, HudPromisesNoExperienceAtTheHighestLevel) {
  const auto& tables = app::App::Service<config::Tables>();
  Hero().SetExperience(static_cast<int>(tables.levelingExperience.At(tables.levels.highest)));
  // Opening the HUD again renews the text of the place, which was written for the earlier
  // experience.
  Display().Show();
  EXPECT_EQ(Text("Place"), "<b>Level 1 monsters</b>") << "usually, the experience per hour follows";
}

// At level 30, the first dungeon would take days.
TEST_F(Hud, HudOnlySaysWhenTheNextLevelComesIfOneAbsenceIsEnough) {
  const auto& levels = app::App::Service<config::Tables>().levelingExperience;
  // Each pair has a level and the lines expected there. At level 1, the time until the next level
  // is the third line; at level 30 it is missing, and two remain. Lines are counted as line breaks
  // plus one.
  for (const auto& [level, lines] : {std::pair{1, 3}, {30, 2}}) {
    Hero().OverrideExperience(static_cast<int>(levels.At(level)));
    Display().Show();
    EXPECT_EQ(1 + std::ranges::count(Text("Place"), '\n'), lines) << Text("Place");
  }
}

TEST_F(Hud, EachHitHasANumberThatCanBeRead) {
  const auto areas = [] {
    std::vector<engine::Rect> found;
    for (const ui::DamageLabel* number : engine::World::Current().All<ui::DamageLabel>()) {
      if (!number->Running()) continue;
      const auto& text = *number->Owner().GetInSubtree<engine::Label>();
      // The middle of two opposite corners is the centre of the label, wherever its text is
      // aligned.
      const engine::Vector3 middle = (text.Corners()[0] + text.Corners()[2]) / 2;
      // Digits fill only part of the line's height. With the full font size, numbers would count
      // as overlapping while there is still a visible gap between them.
      constexpr float capHeight = 0.7f;
      found.push_back({0, 0, text.ContentSize().x, text.FontSize() * capHeight});
      found.back().SetCentre({middle.x, middle.y});
    }
    return found;
  };
  const creatures::BaseCreature& victim = Fighter();
  // Three equal hits and a critical one strike the same victim without a frame in between. That is
  // the hardest case, since their numbers all start at one place at the same time.
  for (const auto type : {config::DamageType::Physical, config::DamageType::Physical, config::DamageType::Water})
    Game().onHit.Raise(victim, combat::Hit{.damage = 88, .damageType = type});
  Game().onHit.Raise(victim, combat::Hit{.damage = 1310, .isCrit = true});
  // The numbers move, so they are compared at five moments and not only where they start. The
  // count of four makes sure that none has been dropped or has ended early.
  for (int i = 0; i < 5; ++i) {
    Play(0.1);
    const std::vector<engine::Rect> numbers = areas();
    ASSERT_EQ(numbers.size(), 4);
    for (const engine::Rect& number : numbers)
      EXPECT_EQ(std::ranges::count_if(numbers, [&](const auto& each) { return each.Overlaps(number); }), 1)
          << "each number only overlaps itself";
  }
}

TEST_F(Hud, PraiseForKillsFadesOut) {
  KillEnoughForPraise();
  const auto& praise = Display().Owner().Find("KillingSpree")->Need<engine::Group>();
  // Follows the praise over time: fully visible after 1 second, clearly fading after 2.9 with its
  // text still there, and empty after 3.1.
  Play(1);
  EXPECT_EQ(praise.Alpha(), 1);
  Play(1.9);
  EXPECT_NE(Text("KillingSpree/FirstLine"), "");
  EXPECT_LT(praise.Alpha(), 0.8f);
  Play(0.2);
  EXPECT_EQ(Text("KillingSpree/FirstLine"), "");
}

// The warning starts at a lower life than the one at which it ends. Coming from above, 0.55 gives
// none; after 0.3 has started it, the same 0.55 keeps it.
TEST_F(Hud, LowLifeCallsForWhateverHeals) {
  LearnHeal();
  SetLife(0.55f);
  Play(0.1);
  EXPECT_EQ(UrgentButton(), "");
  EXPECT_FALSE(IsShown("Footer/HealthBar/Urgent"));

  SetLife(0.3f);
  Play(0.1);
  EXPECT_EQ(UrgentButton(), "Potion");
  EXPECT_TRUE(IsShown("Footer/HealthBar/Urgent"));
  TakeScreenshots("hud-low-life");
  SetLife(0.55f);
  Play(0.1);
  EXPECT_EQ(UrgentButton(), "Potion") << "a bit of healing doesn't make the warning flicker";

  // Drinking puts the potion on cooldown, so the call passes on to the healing skill. Once that is
  // used as well, nothing is left to press.
  Press(engine::Key::Q);
  EXPECT_EQ(UrgentButton(), "Skill3") << "this skill heals, too";
  Press(engine::Key::Digit3);
  Play(3);
  // Potion and skill have healed the hero meanwhile, so the life is lowered again. Otherwise the
  // warning would be missing for the wrong reason.
  SetLife(0.3f);
  Play(0.1);
  EXPECT_EQ(UrgentButton(), "") << "everything is cooling down";
  EXPECT_FALSE(IsShown("Footer/HealthBar/Urgent"));
}

// After the potion, the hero would still have to take the blow.
TEST_F(HudAtBoss, LowLifeCallsForAnAnswerToAHeavyBlowFirst) {
  // The second skill is the one that can stop a blow, so Skill2 is the button expected below.
  model::ReplaceSkills(Hero(), {"dwarf_fire_1", "dwarf_earth_1"}, 12, Hero().Context().tables);
  Fighter().BossPortal().Open();
  // Gives the hero time to pass the portal; the boss is read from the run only after that.
  Play(4);
  creatures::BaseMonster& boss = *app::Session<run::Run>().Boss();
  const auto isBlowComing = [&boss] {
    // Sets the life anew at each check. The hero thus neither dies while waiting for the blow nor
    // recovers so far that the potion is no longer called for.
    SetLife(0.3f);
    const combat::Attack* attack = boss.Attacker().CurrentAttack();
    return attack && attack->isHeavyBlow;
  };
  PlayUntil("a heavy blow", 20, isBlowComing);
  Play(0.2);
  EXPECT_EQ(UrgentButton(), "Skill2");
  TakeScreenshots("hud-heavy-blow");
  Press(engine::Key::Digit2);
  // With the blow answered, the low life is the most urgent matter again.
  EXPECT_EQ(UrgentButton(), "Potion");
  PlayUntil("praise", 1.2, [] { return DamageNumbers().contains("Stopped!"); });
  TakeScreenshot("hud-stopped");
}

TEST_F(Hud, NothingCallsForAnEmptyPotionOrADeadHero) {
  LearnHeal();
  // Empties the potion first, so that the healing skill is the only call left. It has to end when
  // the hero dies, although the skill is still ready.
  Press(engine::Key::Q);
  SetLife(0.3f);
  Play(0.1);
  EXPECT_EQ(UrgentButton(), "Skill3");
  Fighter().Die();
  Play(0.1);
  EXPECT_EQ(UrgentButton(), "");
}

TEST_F(Hud, HudHasRoomForEverythingAtOnce) {
  engine::Vector3 place{-4.5f, 0, 3};
  // Goes through the members of the enumeration, so a new kind of item joins this test by itself.
  // They stand in a row, 3 units apart.
  for (const auto& [name, kind] : engine::Members<InteractiveType>()) {
    PutNear(kind, place);
    place.x += 3;
  }
  PutNear(InteractiveType::Bowl, {-3, 0, -2}).OnClick();
  auto loot = app::Session<model::RunLoot>().lootRules.GetChestLoot(app::Session<combat::HeroStats>().LootRecipient());
  Grant(loot, app::App::SavedGame().Account(), "test");
  // Set after the loot has been granted; a bag of this size might not have taken it.
  Hero().inventory.capacity = 1;  // so the bag is full
  Hero().ChangeGold(12480, "test");
  KillEnoughForPraise();
  Hero().SetScrolls(100);
  Fighter().Potion().Drink();
  Play(1);
  TakeScreenshots("hud-full");  // fails if a text is cut off
}

// A toast appears whenever a skill is pressed too early.
TEST_F(Hud, ToastsDontCoverTheHud) {
  Gui().Notify("uilabel_textnotification_nobodynear", "info");
  Play(0.3);
  TakeScreenshots("toast-run");
  const auto& toast = Gui().Owner().GetInSubtree<ui::Toast>()->Owner().Find("Content")->Need<engine::Element>();
  // These parts needn't be visible now: Find also returns hidden ones, and a toast must stay clear
  // of them for when they appear.
  for (const char* part : {"Boss", "Tower", "Countdown", "PortalProgress", "KillingSpree", "ActiveSkills", "Footer"}) {
    const auto& element = Display().Owner().Find(part)->Need<engine::Element>();
    EXPECT_FALSE(toast.LocalIn(element).Overlaps(element.Local())) << part;
  }
}

TEST_F(Hud, UnchangedHudAllocatesNothing) {
  Play(5);  // until the name of the location has disappeared
  // Stops the game's time, so that no countdown or animation changes the HUD between the updates.
  engine::Time::SetScale(0);
  // Collected before counting begins, because filling this list allocates memory itself.
  std::vector<engine::Component*> running;
  for (auto* component : Display().Owner().AllInSubtree<engine::Component>()) {
    if (component->Running()) running.push_back(component);
  }
  // Calls the steps of a frame directly, and for the HUD's components only, so allocations
  // elsewhere in the game don't count.
  const auto update = [&] {
    for (auto* component : running) component->OnUpdate();
    for (auto* component : running) component->OnLateUpdate();
    engine::Interface::Current().UpdateLayouts();
  };
  // The first round may still allocate, for example to catch up with the stopped time. Only the
  // hundred after it must not.
  update();
  const long before = Allocations();
  for (int i = 0; i < 100; ++i) update();
  EXPECT_EQ(Allocations(), before);
}

TEST_F(Hud, EachPressRequestsTheHallOnce) {
  const std::string hall = "ShowHall ";
  std::string events;
  constexpr app::State recording{100};  // not one of the game's states
  // Writes the requests down instead of following them, so the HUD stays and several presses can
  // be tried in a row. A press that asked twice would add "ShowHall " twice and fail the exact
  // comparison.
  app::App::FSM().Add(recording, std::make_unique<ButtonRecorder>(events));
  app::App::FSM().ChangeState(recording);
  Display().Show();
  Frame();
  Tap("Corner/Leave");
  EXPECT_EQ(events, hall);
  Press(engine::Key::Escape);
  EXPECT_EQ(events, hall + hall);

  Fighter().BossPortal().Open();
  Play(0.1);
  Press(engine::Key::Escape);
  EXPECT_EQ(events, hall + hall) << "the key is ignored while the hero goes through a portal";
}
