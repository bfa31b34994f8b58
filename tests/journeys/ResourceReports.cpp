/*
 * Presses random buttons in the menus and keeps accounts of the hero's possessions. The accounts
 * start with what the hero owns, and each amount that analytics reports is added to them. After
 * every round, the difference from what the hero really owns must be empty. Between presses, the
 * test opens screens, hands out gold and items, asks for crystals and restarts the game, so that
 * many kinds of gain and expense occur.
 */
#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Popup.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/online/Analytics.h"
#include "game/shop/Shop.h"
#include "game/ui/windows/Window.h"
#include "services/LocalStore.h"
#include "tests/bots/Possessions.h"
#include "tests/journeys/support/HeroJourney.h"

namespace {

// Presses whatever there is, and adds up what analytics reports as gained or spent.
struct ResourceReports : HeroJourney {
  ResourceReports() : HeroJourney(app::StartOptions{}) {}

  void SetUp() override {
    EnterLocation();
    Hero().AddExperience(200000);
    StartFromHall();
    // Must come last. What was gained before is part of the starting balance, and what comes later
    // has to be reported.
    reported = Owned();
  }

  static std::map<std::string, int> Owned() {
    auto owned = PossessionsOf(app::App::SavedGame().Account());
    owned["skill_point"] = Hero().SkillPoints();
    owned["experience"] = Hero().Experience();
    return owned;
  }

  // Sets the allowance and the connection after each restart, for the services of the game that
  // runs now. The accounts are not reset, so anything that is lost or doubled by saving and
  // loading shows up as a difference.
  void StartFromHall() {
    app::App::FSM().ChangeState(app::State::Menu);
    Play(1);
    Restart();
    WaitForState("MenuState");
    app::App::Service<services::LocalStore>().allowance = 1'000'000;
    connection = app::App::Service<online::Analytics>().onResource.Connect(
        [this](std::string_view kind, int amount, const online::Reason& reason, auto&) {
          // Expenses have negative amounts, so gains and expenses can simply be added.
          reported[std::string(kind)] += amount;
          reasons.emplace(reason.name);
        });
  }

  // Differences between what the player owns and what was reported.
  std::map<std::string, int> Unreported() {
    // If the hero owns 120 gold and 100 were reported, 20 remain. A kind that was reported but
    // isn't owned starts at 0 and becomes negative.
    std::map<std::string, int> difference = Owned();
    for (const auto& [kind, amount] : reported) difference[kind] -= amount;
    std::erase_if(difference, [](const auto& entry) { return entry.second == 0; });
    return difference;
  }

  // The choices must not be empty, because there would be no valid index. PressAnything checks
  // this for its buttons.
  auto AnyOf(const auto& choices) {
    return choices[static_cast<size_t>(random.Next(static_cast<int>(std::size(choices))))];
  }

  void OpenAnyScreen() {
    using enum app::Event;
    constexpr app::Event screens[] = {ShowEquipment, ShowInventory, ShowSkills, ShowCraft, ShowShop};
    // The events are raised from the Hall, whatever state the last presses led to.
    if (app::App::FSM().CurrentState() != app::State::Menu) app::App::FSM().ChangeState(app::State::Menu);
    Play(0.2);
    app::App::FSM().Event(AnyOf(screens));
    Play(0.3);
  }

  // Enough to afford something, but never everything.
  void GiveSomething() {
    using enum model::Resource::ResourceEnum;
    const auto rarity = AnyOf(config::Rarity::GetRarities());
    const auto material = AnyOf(std::array{Clothes, Leather, Wood, Metal, Soul});
    const auto gem = AnyOf(engine::Members<model::Gem::GemTypeEnum>()).value;
    const auto slot = Items().GetRandomGearType(random);
    Hero().ChangeGold(random.Next(3000), "gift");
    GiveGear(slot, rarity, 1 + random.Next(Hero().Level()));
    Give(Items().GetResource(material, rarity, 1 + random.Next(9)));
    // Gives 0, 1 or 2 stacks of the same gem.
    for (int i = random.Next(3); i > 0; --i) Give(Items().GetGem(gem, 1 + random.Next(2)));
  }

  // Random presses rarely get as far as the store's confirmation.
  static void AskForCrystals() {
    auto& shop = app::Session<shop::Shop>();
    shop.Buy(shop.GetCrystalPacks().front());
  }

  // Usually continues with the window that is open.
  std::vector<engine::Button*> FindButtons() {
    ui::Window* top = Gui().Top();
    // One time in three, any button of the world may be chosen, even if a window is open. This is
    // how the presses get out of a window.
    if (!top || random.Next(3) == 0) return engine::World::Current().All<engine::Button>();
    // Lets a popup finish its appearance before its buttons are used.
    if (top->Owner().Need<engine::Popup>().State() == engine::PopupState::Showing) Play(0.2);
    return top->Owner().AllInSubtree<engine::Button>();
  }

  void PressAnything() {
    const auto buttons = FindButtons();
    if (buttons.empty()) return;
    const engine::Object& button = AnyOf(buttons)->Owner();
    // The search also finds buttons that are hidden or outside the windows. They are passed over
    // and don't count as presses.
    if (!button.Active() || !button.GetInAncestors<ui::Window>()) return;
    // Without a frame, no time would pass in the game, and the button might stay blocked.
    if (!engine::Interface::Current().CanPress(button)) return Frame();  // some questions can't be answered at once
    // Noted before the tap, which may remove the button. The message of a failure needs it.
    pressed = button.Path();
    Tap(button);
    // Hits whatever is at this place now, which may belong to another window.
    if (random.Next(5) == 0) Tap(engine::Interface::Current().Pointer().position);  // a hasty second tap
    ++presses;
  }

  // The fixed seed repeats the same choices in each run, so a failure can be reproduced.
  engine::Random random{11};
  std::map<std::string, int> reported;
  std::set<std::string> reasons;
  engine::Connection connection;
  std::string pressed;
  int presses = 0;
};

}  // namespace

TEST_F(ResourceReports, EveryGainAndExpenseIsReportedInTenThousandRandomPresses) {
  const std::set<std::string> expected{"item_sold",       "recycle",        "item_craft",  "upgrade_gem",
                                       "in_game_payment", "store_purchase", "shop_refresh"};
  // Needs both ranges sorted, which sets are.
  const auto hasSeenAll = [&] { return std::ranges::includes(reasons, expected); };
  // Presses at least 10000 times. If an expected reason hasn't occurred by then, it goes on, but
  // stops at 40000 in any case.
  while (presses < 10000 || (presses < 40000 && !hasSeenAll())) {
    if (random.Next(40) == 0 || app::App::FSM().StateName() == "MenuState") OpenAnyScreen();
    if (random.Next(60) == 0) GiveSomething();
    if (random.Next(500) == 0) AskForCrystals();
    if (random.Next(30) == 0) Press(engine::Key::Escape);
    if (random.Next(2000) == 0) StartFromHall();
    PressAnything();
    // Stops at the first difference, because it would stay in the accounts and blame every later
    // press.
    ASSERT_THAT(Unreported(), testing::IsEmpty()) << "after " << pressed;
  }
  EXPECT_THAT(reasons, testing::IsSupersetOf(expected));
}
