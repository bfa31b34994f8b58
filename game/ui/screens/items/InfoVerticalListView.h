#pragma once
#include <string>
#include <vector>

#include "engine/ui/Label.h"
#include "game/ui/controls/InfoView.h"

namespace ui {

// A group of stats with a title.
class InfoVerticalListView : public engine::Component {
 public:
  struct Block {
    std::string title;
    std::vector<InfoView::Info> infos;
  };

  static void Describe(engine::Description<InfoVerticalListView>& d);
  void Show(const Block& block);

 private:
  engine::Ref<engine::Label> title;
  engine::Ref<InfoView> info;  // template for all stats
};

}  // namespace ui
