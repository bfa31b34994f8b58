#pragma once
#include "engine/ui/LabelTerm.h"
#include "game/ui/windows/View.h"

namespace ui {

// Says how much play money the player has. Belongs wherever something is sold for it.
class PurseLabel : public View {
 public:
  static void Describe(engine::Description<PurseLabel>& d);

 private:
  void Refresh() override;

  engine::Term term = "uilabel_shopview_purse";  // contains the amount
};

}  // namespace ui
