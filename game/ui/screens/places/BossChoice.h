#pragma once
#include <functional>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/controls/CarouselView.h"
#include "game/ui/windows/Screen.h"

namespace ui {

class BossCardView;
class HorizontalLootList;

// Where the hero chooses one of several bosses. They stand in a ring, and beside it one reads about the middle one.
class BossChoice : public Screen {
 public:
  static void Describe(engine::Description<BossChoice>& d);
  void OnUpdate() override;
  int Chosen() const { return chosen; }

 protected:
  void ShowBosses(int count, int first);
  virtual void ShowCard(BossCardView& card, int boss) const = 0;
  void Refresh() override;

  // What is said about him, and what he can do.
  void TellOf(const std::string& boss, const std::vector<std::string>& skillIDs, const char* skillsTerm);
  void Tell(std::string_view text);  // that alone

  // Before he wins gear that finds no room, and is sold.
  void AskIfBagIsFull(const char* question, std::function<void()> proceed);

  engine::Ref<HorizontalLootList> loot;
  engine::Ref<engine::Button> fight;

 private:
  engine::Ref<CarouselView> bosses;
  engine::Ref<engine::Label> description, skills;
  int chosen = 0;
};

}  // namespace ui
