#pragma once
#include <functional>

#include "engine/ui/Label.h"
#include "game/arena/Arena.h"
#include "game/ui/controls/DoubleTap.h"
#include "game/ui/windows/Window.h"

namespace ui {

class PriceLabel;
class TimerView;
class VideoButton;

// Says that no fight is left in the arena, or nobody else to fight, when that changes by itself, and how to get more at
// once: for a video or crystals.
class ArenaTokensView : public Window {
 public:
  static void Describe(engine::Description<ArenaTokensView>& d);
  void OnUpdate() override;

  void Show(arena::Token wanted, std::function<void()> onBought);
  void WatchVideo();
  void Buy();

 private:
  void Refresh() override;
  void Take(arena::Way way);

  DoubleTap taps;
  arena::Token kind{};
  std::function<void()> then;  // what he wanted them for
  engine::Ref<engine::Label> sentence, amount;
  engine::Ref<TimerView> more;
  engine::Ref<VideoButton> video;
  engine::Ref<PriceLabel> price;
};

}  // namespace ui
