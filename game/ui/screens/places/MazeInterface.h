#pragma once
#include "game/ui/screens/places/BossChoice.h"

namespace ui {

class PriceLabel;
class TimerView;
class VideoButton;

// The bosses of the maze, each of whom costs a token once he is beaten.
class MazeInterface : public BossChoice {
 public:
  static void Describe(engine::Description<MazeInterface>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "Maze"; }

  void Open() override;  // with whom the hero has not beaten yet, as soon as that is another one
  void Fight();
  void Blitz();  // takes what a beaten boss brings, for a video

 private:
  void Refresh() override;
  void ShowCard(BossCardView& card, int boss) const override;

  engine::Ref<engine::Label> tokens;
  engine::Ref<TimerView> moreTokens;
  engine::Ref<PriceLabel> price;
  engine::Ref<VideoButton> blitz;
  int furthest = -1;
};

}  // namespace ui
