#pragma once
#include "game/ui/controls/DoubleTap.h"
#include "game/ui/screens/places/BossChoice.h"

namespace ui {

class PriceLabel;
class TimerView;
class VideoButton;

// The bosses of the maze. Beating one costs a token.
class MazeInterface : public BossChoice {
 public:
  static void Describe(engine::Description<MazeInterface>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "Maze"; }

  void Open() override;  // selects the first boss that hasn't been beaten yet, if that has changed
  void Fight();
  void Blitz();  // for a video: collects the loot without a fight, if the boss was beaten before

 private:
  void Refresh() override;
  void ShowCard(BossCardView& card, int boss) const override;

  engine::Ref<engine::Label> tokens;
  engine::Ref<TimerView> moreTokens;
  engine::Ref<PriceLabel> price;
  engine::Ref<VideoButton> blitz;
  int furthest = -1;
  DoubleTap taps;
};

}  // namespace ui
