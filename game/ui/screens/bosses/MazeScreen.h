#pragma once
#include "game/ui/screens/bosses/BossChoice.h"

namespace ui {

class TimerView;
class VideoButton;

// The player chooses one of the bosses of the maze. They unlock one after the other: beating one opens the way to the
// next. Each victory costs a token.
class MazeScreen : public BossChoice {
 public:
  static void Describe(engine::Description<MazeScreen>& d);
  void OnUpdate() override;
  std::string_view WindowName() const override { return "Maze"; }

  void Open() override;
  void Fight();

 private:
  void Refresh() override;
  void ShowCard(BossCardView& card, int boss) const override;

  engine::Ref<engine::Label> tokens;
  engine::Ref<TimerView> moreTokens;
  engine::Ref<VideoButton> blitz;  // collects the loot of a boss without a fight, if the hero has beaten it before
  int lastUnlocked = -1;           // the boss that was last when the screen opened; -1 before that
};

}  // namespace ui
