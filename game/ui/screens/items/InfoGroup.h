#pragma once
#include <string>
#include <vector>

#include "engine/ui/Label.h"
#include "game/ui/controls/InfoRow.h"

namespace ui {

// A group of stats with a title.
class InfoGroup : public engine::Component {
 public:
  struct Block {
    std::string title;
    std::vector<InfoRow::Info> infos;
  };

  static void Describe(engine::Description<InfoGroup>& d);
  void Show(const Block& block);

 private:
  engine::Ref<engine::Label> title;
  engine::Ref<InfoRow> info;  // template for all stats
};

}  // namespace ui
