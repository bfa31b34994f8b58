#pragma once
#include "game/ui/screens/places/BossChoice.h"

namespace model {
struct InvasionPortalsBossInfo;
}

namespace ui {

class TimerView;
class VideoButton;

// The day's bosses behind the portals, and what the slain ones have left.
class InvasionPortalsInterface : public BossChoice {
 public:
  static void Describe(engine::Description<InvasionPortalsInterface>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "InvasionPortals"; }

  void Open() override;  // new bosses with the one who can be fought
  void Fight();
  void FightEscaped();  // once more, for a video
  void TakeReward();

 private:
  void Refresh() override;
  void ShowDay();
  void TellOfStatus(const model::InvasionPortalsBossInfo& boss);
  void ShowCard(BossCardView& card, int boss) const override;
  void Begin(int boss);

  engine::Ref<TimerView> newBosses;
  engine::Ref<engine::Label> tries, takeText;
  engine::Ref<engine::Object> unknown, slain;
  engine::Ref<VideoButton> pursuit;
  engine::Ref<engine::Button> take;
  bool wasOpened = false;
};

}  // namespace ui
