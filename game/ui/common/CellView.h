#pragma once
#include <string>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/config/CellContent.h"
#include "game/config/PlayerClass.h"

namespace model {
class GearSlot;
}

namespace ui {

// The square cell that shows an item in every list: icon, rarity, level and quantity. Its owner decides what happens
// when it is pressed; Prefabs/UI/ShownCell shows the name in a toast.
class CellView : public engine::Component {
 public:
  static void Describe(engine::Description<CellView>& d);

  void Show(const config::ICellContent* item, bool isBetter = false);  // null: the cell is empty
  void ShowEmptySlot(std::string_view iconName);
  void ShowSlot(const model::GearSlot& slot, config::PlayerClass wearer);  // gear in the slot, and the slot's sharpness
  void SetChosen(bool value) { chosen->SetActive(value); }
  void SetBetter(bool value) { better->SetActive(value); }  // marks it as better than what the hero wears
  void SetSharpness(int steps);
  void ShowName();

 private:
  void Clear();
  void ShowNumbers(const config::ICellContent& item);
  void MarkDiscarded(int gold);

  std::string name;
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> number;  // bottom right: the level of a single item, or the size of a stack
  engine::Ref<engine::Label> grade;   // top left: the level of a stack
  engine::Ref<engine::Label> sharpness;
  engine::Ref<engine::Object> chosen, better, unseen;
  bool marksNew = false;
  bool isExact = false;  // otherwise large quantities are shortened, such as ×12.3K
};

}  // namespace ui
