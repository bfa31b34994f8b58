#pragma once
#include <string>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/config/CellViews.h"
#include "game/config/PlayerClass.h"

namespace model {
class SlotInfo;
struct SoldItem;
}  // namespace model

namespace ui {

// The square that shows one thing wherever things are listed: what it is, how rare, its level, how many there are. It
// follows the number, and whether the player has looked at a new piece. What a press does, its owner decides; in
// Prefabs/UI/ShownCell it tells the name.
class CellView : public engine::Component {
 public:
  static void Describe(engine::Description<CellView>& d);

  void Show(const config::ICellItemView* thing, bool isBetter = false);  // none: the cell is empty
  void ShowEmptySlot(std::string_view picture);
  void ShowSlot(const model::SlotInfo& slot, config::PlayerClass wearer);  // what is worn there, and how sharp it is
  void SetChosen(bool value) { chosen->SetActive(value); }
  void SetBetter(bool value) { better->SetActive(value); }
  void SetSharpness(int steps);
  void Tell();

 private:
  void Clear();
  void ShowSold(const model::SoldItem& sold);
  void ShowNumbers(const config::ICellItemView& thing);

  std::string name;
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> number;  // bottom right: the level of a piece, or how many lie there
  engine::Ref<engine::Label> grade;   // top left: the level of what lies there in numbers
  engine::Ref<engine::Label> sharpness;
  engine::Ref<engine::Object> chosen, better, unseen;
  bool marksNew = false;
};

}  // namespace ui
