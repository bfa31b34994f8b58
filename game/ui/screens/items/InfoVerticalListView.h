#pragma once
#include <string>
#include <vector>

#include "engine/ui/Label.h"

namespace ui {

// A figure by its name, and below it what it means.
class InfoView : public engine::Component {
 public:
  struct Info {
    std::string label, text, description;
    float fontSize = 16;
  };

  static void Describe(engine::Description<InfoView>& d);
  void Show(const Info& info);

 private:
  engine::Ref<engine::Label> label, text, description;
};

// Figures that belong together, under their title.
class InfoVerticalListView : public engine::Component {
 public:
  struct Block {
    std::string title;  // may be empty
    std::vector<InfoView::Info> infos;
  };

  static void Describe(engine::Description<InfoVerticalListView>& d);
  void Show(const Block& block);

 private:
  engine::Ref<engine::Label> title;
  engine::Ref<InfoView> info;  // the pattern of all
};

}  // namespace ui
