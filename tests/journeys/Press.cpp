/*
 * Lets an automatic player press its way through the game and expects it to report no faults. Each
 * case first brings the account to its level and enters the hall, then sets the language and the
 * window size, so that all the presses happen under them.
 */
#include "engine/render/device/Screen.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/ThoroughPlayer.h"

namespace {

constexpr engine::Vector2 narrow{1024, 768}, wide{1720, 720};

struct Account {
  int level;
  const char* language;
  engine::Vector2 window;
};

struct Press : Journey, testing::WithParamInterface<Account> {
  Press() : Journey({}) {}
};

}  // namespace

TEST_P(Press, IsAnsweredByWhateverLooksAlive) {
  Reach(GetParam().level);
  EnterHall();
  app::App::Service<presentation::LocalizationModel>().ChangeLanguage(GetParam().language);
  engine::Screen::Resize(GetParam().window);
  ThoroughPlayer player(*this);
  player.PressAll();
  EXPECT_TRUE(player.Faults.empty()) << player.Report();
}

// Each level is tested with both languages and both windows, but in two runs instead of four. The
// pairs alternate: at levels 8 and 30 English goes with the narrow window, at 12 and 50 with the
// wide one.
INSTANTIATE_TEST_SUITE_P(, Press,
                         testing::Values(Account{8, "English", narrow}, Account{8, "Russian", wide},
                                         Account{12, "Russian", narrow}, Account{12, "English", wide},
                                         Account{30, "English", narrow}, Account{30, "Russian", wide},
                                         Account{50, "Russian", narrow}, Account{50, "English", wide}),
                         [](const auto& account) {
                           return account.param.language + std::to_string(account.param.level);
                         });
