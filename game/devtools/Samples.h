#pragma once
#include "engine/core/Ref.h"
#include "game/model/items/Bag.h"
#include "game/ui/controls/CarouselView.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/controls/Tabs.h"
#include "game/ui/windows/View.h"

// Sample content for the pages of controls.
namespace devtools {

// One item of each kind, in the cell named after it.
class SampleCells : public engine::Component {
 public:
  void OnStart() override;
};

// A full bag of gear.
class SampleBag : public ui::View {
 public:
  static void Describe(engine::Description<SampleBag>& d);
  void OnCreate() override;

 private:
  void Refresh() override;

  using Thing = std::shared_ptr<model::Item>;
  engine::Ref<ui::Tabs> tabs;
  engine::Ref<ui::ScrolledGrid> things;
  model::Bag bag{model::Item::TypeEnum::Equipment, 900};
  std::vector<Thing> shown;
  Thing chosen;
};

// Some cards in a carousel.
class SampleCarousel : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace devtools
