/*
 * Plays through the wheel screen in a running game: a first spin for free, one for a video and one
 * for crystals, then the situations around them. The fixture starts in the hall, and its spin
 * helper taps a button, watches the screen while the wheel turns and compares the possessions
 * before and after. The test is one long story. Each part builds on the account, the screen and
 * the videos that the part before has left, so the steps can't be reordered.
 */
#include "game/wheel/Wheel.h"

#include <fmt/format.h>

#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/Session.h"
#include "game/config/Tables.h"
#include "game/shop/Advertisements.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/screens/wheel/WheelFace.h"
#include "services/Videos.h"
#include "tests/bots/Possessions.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct Wheel : Journey {
  Wheel() : Journey({}) { EnterHall(); }
  static std::string ShownMoney() {
    std::string money;
    // The space after each amount keeps them apart: without it, 1 and 23 would read the same as 12
    // and 3.
    for (const char* currency : {"Soft", "Hard"})
      money += engine::FindShown(fmt::format("Header/{}/Text", currency))->Need<engine::Label>().Text() + ' ';
    return money;
  }
  // Plays and returns how far the wheel turned between two frames, in degrees.
  float LargestTurn(double seconds) {
    const engine::Object& face = *engine::FindShown("WheelScreen/Content/Wheel");
    float largest = 0;
    // `before` is the handler's own copy, hence `mutable`. Each call stores the new direction and
    // measures the angle from the previous one, so the result is the largest single step, not the
    // whole turn.
    onFrame = [&, before = face.Up()]() mutable {
      const engine::Vector3 now = face.Up();
      largest = std::max(largest, engine::Angle(std::exchange(before, now), now));
    };
    Play(seconds);
    // The handler refers to locals of this method, so it has to be replaced before they go out of
    // scope.
    onFrame = [] {};
    return largest;
  }
  // The reward window opens when the wheel has stopped.
  void Spin(const std::string& button, const std::string& screenshot) {
    const auto before = PossessionsOf(app::App::SavedGame().Account());
    const std::string money = ShownMoney();
    constexpr const char* badge = "Footer/Inventory/Badge";
    // Null if no badge is shown. Comparing the pointers later therefore notices a badge that
    // appears as well as one that vanishes.
    const engine::Object* marked = engine::FindShown(badge);
    Tap("WheelScreen/Content/Buttons/" + button);
    // If a step were 45 degrees, a turn by 30 between two frames would look like one by 15 the
    // other way. Measuring also plays 1.5 seconds, so the checks below happen during the spin.
    EXPECT_LT(LargestTurn(1.5), ui::WheelFace::step / 2) << "the sectors would seem to turn backwards";
    EXPECT_EQ(ShownMoney(), money) << "the header must not reveal the prize while the wheel spins";
    EXPECT_EQ(engine::FindShown(badge), marked) << "nor must the footer";
    TakeScreenshots("wheel_spinning");
    WaitFor("RewardWindow/Content/Agree");
    Play(0.5);
    TakeScreenshots(screenshot);
    Tap("RewardWindow/Content/Agree");
    Play(0.5);
    // Any difference will do; which prize it was isn't checked here.
    EXPECT_NE(PossessionsOf(app::App::SavedGame().Account()), before);
  }
};

}  // namespace

TEST_F(Wheel, WheelSpinsForFreeForAVideoAndForCrystals) {
  Play(1);
  TakeScreenshots("wheel_closed");
  auto& wheel = app::Session<wheel::Wheel>();
  const auto& levels = app::App::Service<config::Tables>().levelingExperience;
  // Exactly the experience listed for the wheel's first level. It brings up the level-up window
  // and, once that is confirmed, the message with the two buttons.
  Hero().SetExperience(levels.At(wheel.FirstLevel()));
  WaitFor("LevelUpWindow/Content/Confirm");
  Tap("LevelUpWindow/Content/Confirm");
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  Play(0.5);
  TakeScreenshots("newplace_wheel");
  Tap("MessageWindow/Content/Buttons/Cancel");
  Play(0.5);
  // Looks the sign up again on each call, so it also works after a return to the hall, but only
  // while the sign is shown.
  const auto isAnimated = [] { return engine::FindShown("HallScreen/Wheel/Sign")->Need<ui::Motion>().IsPlaying(); };
  EXPECT_TRUE(isAnimated());
  TakeScreenshots("newplace_later");
  Tap("HallScreen/Wheel/Sign");
  WaitForState("WheelState");
  Play(0.5);
  TakeScreenshots("wheel_free");

  const std::string buttons = "WheelScreen/Content/Buttons/";
  // Remembered before the spin, while the free button is still shown. Corners 0 and 2 are
  // opposite, so half their sum is the middle.
  const auto corners = engine::FindShown(buttons + "Free")->Need<engine::Element>().Corners();
  const engine::Vector3 clicked = (corners[0] + corners[2]) / 2;
  Spin("Free", "wheel_weapon");
  EXPECT_FALSE(engine::FindShown(buttons + "Crystals")->Need<engine::Element>().Contains({clicked.x, clicked.y}))
      << "another click there would cost crystals";
  EXPECT_EQ(PossessionsOf(app::App::SavedGame().Account())["equipment_legendary_weapon"], 1)
      << "the first spin always wins the weapon";
  Spin("Video", "wheel_won");
  app::App::SavedGame().Account().ChangeCrystals(wheel.Price(), "gift");
  Play(0.1);
  TakeScreenshots("wheel_priced");
  Spin("Crystals", "wheel_bought");

  const auto before = PossessionsOf(app::App::SavedGame().Account());
  // With this result the video stays open, which gives Escape something to interrupt.
  app::App::Service<services::LocalVideos>().result = services::SimulatedResult::Never;
  Tap("WheelScreen/Content/Buttons/Video");
  Press(engine::Key::Escape);
  Play(0.5);
  EXPECT_EQ(State(), "WheelState") << "the player can't leave before the video has ended";
  // Lets the pending video end. The 50 taps, 0.1 seconds apart, then cover at least five seconds,
  // in which the wheel spins and the reward window opens.
  app::App::Service<services::LocalVideos>().result = services::SimulatedResult::Yes;
  constexpr engine::Vector2 besideWindow{100, 100};
  for (int i = 0; i < 50; ++i) {
    Tap(besideWindow);
    Play(0.1);
  }
  EXPECT_TRUE(engine::FindShown("RewardWindow/Content/Agree")) << "impatient clicks don't close it";
  Play(0.5);
  Tap("RewardWindow/Content/Agree");
  Play(0.5);
  EXPECT_NE(PossessionsOf(app::App::SavedGame().Account()), before);
  Tap("Footer/Hall");
  WaitForState("MenuState");
  Play(0.1);
  EXPECT_TRUE(engine::FindShown("ScreenFrame/Settings")->Need<engine::Button>().CanBePressed());
  EXPECT_FALSE(isAnimated()) << "the sign stops moving after the first visit";
  shop::Advertisement& video = app::Session<shop::Advertisements>().rouletteSpin;
  const auto isMarked = [] { return engine::FindShown("HallScreen/Wheel/Sign/Badge") != nullptr; };
  // Showing a video has to use up the offer at some point, or this loop wouldn't end. The badge is
  // checked before each video, while the offer still stands.
  while (video.IsAvailable()) {
    Play(0.5);
    EXPECT_TRUE(isMarked()) << "a spin for a video is still available";
    video.Show();
    Play(0.1);
  }
  EXPECT_FALSE(isMarked());

  // The next spin becomes free while the player is deciding whether to buy crystals for it.
  app::App::SavedGame().Account().ChangeCrystals(-app::App::SavedGame().Account().Crystals(), "gift");
  Tap("HallScreen/Wheel/Sign");
  WaitForState("WheelState");
  Play(0.5);
  Tap("WheelScreen/Content/Buttons/Crystals");
  WaitFor("ShortageWindow/Content/Buttons/Buy");
  // Moves the clock to the next midnight: at 21:00 it would add three hours. Nothing is tapped
  // afterwards, so the window has to close by itself.
  SetDate(Hero().Context().clock.Time() + Hero().Context().TimeUntilMidnight());
  Play(0.5);
  EXPECT_FALSE(engine::FindShown("ShortageWindow/Content/Buttons/Buy"));
}
