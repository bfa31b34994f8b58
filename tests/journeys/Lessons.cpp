#include <fmt/format.h>

#include "engine/ui/Interface.h"
#include "game/tutorial/Tutorial.h"
#include "game/tutorial/TutorialCanvas.h"
#include "tests/journeys/support/Journey.h"

namespace {

// A player who does nothing but what he is shown.
struct Lessons : Journey {
  Lessons() : Journey({}) { TakeLessons(); }

  static const tutorial::Step& Now() { return app::App::Service<tutorial::Tutorial>().Now(); }

  void CreateHero() {
    WaitForState("CharacterSelectionState");
    Play(1);
    TakePicture("lesson_greeting");
    Press(engine::Key::Enter);
    Play(1);
    Type("Helga");
    Tap("InputFieldWindow/Content/Buttons/Continue");
  }

  // Until that step. The end of each lesson leaves a picture.
  void LearnUntil(int step, double seconds) {
    int last = 0;
    PlayUntil(fmt::format("step {}", step), seconds, [&] {
      Play(0.5);
      const bool isNew = std::exchange(last, Now().id) != Now().id;
      if (isNew && Now().kind == tutorial::Kind::Summary) SavePicture(fmt::format("lesson_{}", Now().id));
      Follow();
      return Now().id == step;
    });
  }

  static const engine::Object* Target() {
    const auto canvases = engine::World::Current().All<tutorial::TutorialCanvas>();
    return canvases.empty() ? nullptr : canvases.front()->Target();
  }

  void Follow() {
    if (const engine::Object* target = Target())
      Tap(*target);
    else if (Now().id == 270)
      Tap("Slots/2");
    else if (TopWindow() && Now().kind != tutorial::Kind::Summary)
      Press(engine::Key::Enter);
  }
};

}  // namespace

TEST_F(Lessons, LeadWhoeverFollowsThemToHisFirstGear) {
  CreateHero();
  LearnUntil(500, 600);
  EXPECT_TRUE(Hero().Equipment.At(config::GearTypeEnum::Armguard).Held());
  EXPECT_TRUE(Hero().Inventory.Gears().empty());  // the other pair is sold
}
