#pragma once
#include "game/ui/screens/bosses/BossChoice.h"

namespace model {
struct InvasionPortalsBossInfo;
}

namespace ui {

class TimerView;
class VideoButton;

// Today's bosses behind the portals, and the rewards for those already slain.
class InvasionPortalsScreen : public BossChoice {
 public:
  static void Describe(engine::Description<InvasionPortalsScreen>& d);
  void OnUpdate() override;
  std::string_view WindowName() const override { return "InvasionPortals"; }

  void Open() override;  // selects a boss that can be fought or has an unclaimed reward, if there is one
  void Fight();
  void TakeReward();

 private:
  void Refresh() override;
  void ShowBossesOfToday();
  void ShowStatus(const model::InvasionPortalsBossInfo& boss);
  void ShowCard(BossCardView& card, int boss) const override;
  void FightEscaped(int boss);  // another try at a boss that got away, after a video
  void Begin(int boss);

  engine::Ref<TimerView> newBosses;
  engine::Ref<engine::Label> tries, takeText;
  engine::Ref<engine::Object> unknown, slain;
  engine::Ref<VideoButton> pursuit;
  engine::Ref<engine::Button> take;
  bool hasShownBosses = false;
};

}  // namespace ui
