#include "game/wheel/Wheel.h"

#include <fmt/format.h>

#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/config/StuffTables.h"
#include "game/foundation/StateMachine.h"
#include "game/shop/Advertisements.h"
#include "game/ui/controls/Motion.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/Things.h"

namespace {

struct Wheel : Journey {
  Wheel() : Journey({}) { EnterHall(); }
  static std::string Purse() {
    std::string purse;
    for (const char* coins : {"Soft", "Hard"})
      purse += engine::FindShown(fmt::format("Header/{}/Text", coins))->Need<engine::Label>().Text() + ' ';
    return purse;
  }
  // The reward window opens when the wheel has stopped.
  void TurnBy(const std::string& button, const std::string& picture) {
    const auto before = ThingsOf(app::App::Data().Player());
    const std::string purse = Purse();
    constexpr const char* badge = "Footer/Inventory/Badge";
    const engine::Object* marked = engine::FindShown(badge);
    Tap("WheelInterface/Content/Ways/" + button);
    Play(1);
    EXPECT_EQ(Purse(), purse) << "the header must not reveal the prize while the wheel spins";
    EXPECT_EQ(engine::FindShown(badge), marked) << "nor must the footer";
    TakePicture("wheel_turns");
    WaitFor("RewardView/Content/Agree");
    Play(0.5);
    TakePicture(picture);
    Tap("RewardView/Content/Agree");
    Play(0.5);
    EXPECT_NE(ThingsOf(app::App::Data().Player()), before);
  }
};

}  // namespace

TEST_F(Wheel, IntroducesItselfAndTurnsForNothingForAVideoAndForCrystals) {
  Play(1);
  TakePicture("wheel_closed");
  auto& wheel = app::Session<wheel::Wheel>();
  const auto& levels = app::App::Service<config::StuffTables>().LevelingExperience;
  Hero().SetExperience(levels.At(wheel.FirstLevel()) + 1);
  WaitFor("LevelUpView/Content/Confirm");
  Tap("LevelUpView/Content/Confirm");
  WaitFor("MessageWindowView/Content/Buttons/Confirm");
  Play(0.5);
  TakePicture("newplace_wheel");
  Tap("MessageWindowView/Content/Buttons/Cancel");
  Play(0.5);
  const auto isCalling = [] { return engine::FindShown("MenuView/Wheel/Sign")->Need<ui::Motion>().IsPlaying(); };
  EXPECT_TRUE(isCalling());
  TakePicture("newplace_later");
  Tap("MenuView/Wheel/Sign");
  WaitForState("WheelState");
  Play(0.5);
  TakePicture("wheel_free");

  TurnBy("Free", "wheel_weapon");
  EXPECT_EQ(ThingsOf(app::App::Data().Player())["equipment_legendary_weapon"], 1);
  TurnBy("Video", "wheel_won");
  app::App::Data().Player().ChangeHard(wheel.Price(), "gift");
  Play(0.1);
  TakePicture("wheel_priced");
  TurnBy("Crystals", "wheel_bought");

  Tap("Footer/Hall");
  WaitForState("MenuState");
  Play(0.1);
  EXPECT_FALSE(isCalling()) << "the sign stops moving after the first visit";
  shop::Advertisement& video = app::Session<shop::Advertisements>().RouletteSpin;
  const auto isMarked = [] { return engine::FindShown("MenuView/Wheel/Sign/Badge") != nullptr; };
  while (video.IsAvailable()) {
    Play(0.5);
    EXPECT_TRUE(isMarked()) << "a spin for a video is still available";
    video.Show();
    Play(0.1);
  }
  EXPECT_FALSE(isMarked());
}
