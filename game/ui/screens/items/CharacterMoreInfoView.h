#pragma once
#include "engine/ui/ScrollRect.h"
#include "game/ui/screens/items/InfoVerticalListView.h"
#include "game/ui/windows/Window.h"

namespace ui {

// Every figure of the hero, and what it does for him.
class CharacterMoreInfoView : public Window {
 public:
  static void Describe(engine::Description<CharacterMoreInfoView>& d);
  void OnEnable() override;

 private:
  void Refresh() override;

  engine::Connection changes;  // each run has a hero of its own
  engine::Ref<engine::ScrollRect> infoScrollView;
  engine::Ref<InfoView> total, share;       // of his power; the second is the pattern of all
  engine::Ref<InfoVerticalListView> block;  // as this one
};

}  // namespace ui
