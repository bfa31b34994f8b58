#include <set>

#include "tests/journeys/support/Learning.h"

using Pupils = Learning;

// Players keep everything that the tutorial gives them, and don't get it again.
TEST_F(Pupils, ArriveThoughTheGameIsKilledInEachStep) {
  engine::Connection purse;
  std::set<std::string> gifts;
  const auto take = [&gifts](std::string_view kind, int amount, const online::Reason& reason, auto&) {
    const std::string_view lesson = reason.Name;
    // The shop lesson may pay for new goods again, because the next ones cost more.
    const bool isGift = amount > 0 && lesson.starts_with("tutorial") && !lesson.starts_with("tutorial_shop");
    if (!isGift) return;
    EXPECT_TRUE(gifts.insert(fmt::format("{} {}", lesson, kind)).second) << lesson << " gave a gift twice";
  };
  OnFrame = [&] {
    const bool isThere = app::App::HasGame() && app::App::Data().Player().IsCharacterSelected();
    if (isThere) purse = Hero().Context().analytics.OnMoved.Connect(take);
  };
  std::set<std::string> steps;
  player.OnTurn = [&] {
    constexpr int greeting = 100;  // nothing is saved before this step ends
    if (NewPlayer::Now().id == greeting || !steps.insert(NewPlayer::Now().name).second) return;
    Kill();
    player.ComeBack();
  };
  player.ChooseHero(config::PlayerClass::Dwarf);
  player.LearnUntil("TutorialEnded");
  EXPECT_EQ(gifts.size(), 6u);
}

TEST_F(Pupils, ArriveThoughTheyDoWhateverTheyLike) {
  engine::Random taste(1);
  player.OnTurn = [&] { player.Stray(taste); };
  player.Patience = 1200;
  player.ChooseHero(config::PlayerClass::Drow);
  player.LearnUntil("TutorialEnded");
}
