#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "game/model/loot/LootPiece.h"
#include "game/ui/controls/CarouselView.h"
#include "game/ui/windows/Screen.h"

namespace ui {

class BossCardView;

// Base of the screens on which the player chooses a boss: a carousel of bosses, with details of the selected one next
// to it.
class BossChoice : public Screen {
 public:
  static void Describe(engine::Description<BossChoice>& d);
  void OnUpdate() override;
  int Chosen() const { return chosen; }

 protected:
  void ShowBosses(int count, int first);
  virtual void ShowCard(BossCardView& card, int boss) const = 0;
  void Refresh() override;

  // Shows a boss's description and skills.
  void ShowDetails(const std::string& boss, const std::vector<std::string>& skillIDs, const char* skillsTerm);
  void ShowText(std::string_view text);  // shows only this text
  void ShowLoot(model::ShownLoot won);

  engine::Ref<engine::ScrollRect> loot;
  engine::Ref<engine::Button> fight;

 private:
  engine::Ref<CarouselView> bosses;
  engine::Ref<engine::Label> description, skills;
  int chosen = 0;
};

}  // namespace ui
