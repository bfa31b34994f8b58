/*
 * Lets a bot press all controls it finds and fails with its report if one of them doesn't react.
 * Each hero level is played in both languages and in both window shapes, but not in all four
 * combinations, which halves the running time.
 */
#include "engine/render/device/Screen.h"
#include "game/presentation/texts/Localisation.h"
#include "tests/bots/ClickEverythingBot.h"
#include "tests/journeys/support/Journey.h"

namespace {

constexpr engine::Vector2 narrow{1024, 768}, wide{1720, 720};

struct Variant {
  int level;
  const char* language;
  engine::Vector2 window;
};

struct DeadControls : Journey, testing::WithParamInterface<Variant> {
  DeadControls() : Journey({}) {  // the normal start, not right in a dungeon
    // Runs in every frame, so that the hero doesn't die while the bot is busy with buttons.
    onFrame = ProtectFighter;
  }
};

}  // namespace

TEST_P(DeadControls, EveryControlReacts) {
  LevelUpTo(GetParam().level);
  EnterHall();
  app::App::Service<presentation::Localisation>().ChangeLanguage(GetParam().language);
  engine::Screen::Resize(GetParam().window);
  ClickEverythingBot bot(*this);
  bot.PressAll();
  EXPECT_TRUE(bot.faults.empty()) << bot.Report();
}

// Hero levels: with the shop, with the wheel and the arena, with all places, and the highest.
INSTANTIATE_TEST_SUITE_P(, DeadControls,
                         testing::Values(Variant{8, "English", narrow}, Variant{8, "Russian", wide},
                                         Variant{12, "Russian", narrow}, Variant{12, "English", wide},
                                         Variant{30, "English", narrow}, Variant{30, "Russian", wide},
                                         Variant{50, "Russian", narrow}, Variant{50, "English", wide}),
                         [](const auto& variant) {
                           // Gives names such as "English8". Test names must be unique, so each
                           // pair of language and level may appear only once above.
                           return variant.param.language + std::to_string(variant.param.level);
                         });
