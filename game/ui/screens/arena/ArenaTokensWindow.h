#pragma once
#include <functional>

#include "engine/ui/Label.h"
#include "game/arena/Arena.h"
#include "game/ui/windows/Window.h"

namespace ui {

class PriceLabel;
class TimerView;
class VideoButton;

// Shown when the player has no arena fights or no new opponents left: when there will be more, and how to get them
// immediately, for a video or crystals.
class ArenaTokensWindow : public Window {
 public:
  static void Describe(engine::Description<ArenaTokensWindow>& d);
  std::string_view WindowName() const override { return "ArenaTokensView"; }
  void OnUpdate() override;

  void Show(arena::Token newKind, std::function<void()> then);  // calls `then` once the player has got tokens here
  void Buy();

 private:
  void Refresh() override;
  void FinishPurchase(arena::PaymentMethod method);

  arena::Token kind{};
  std::function<void()> afterPurchase;  // what the player wanted the token for
  engine::Ref<engine::Label> sentence, amount;
  engine::Ref<TimerView> more;
  engine::Ref<VideoButton> video;
  engine::Ref<PriceLabel> price;
};

}  // namespace ui
