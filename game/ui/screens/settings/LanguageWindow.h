#pragma once
#include "game/ui/controls/Tabs.h"
#include "game/ui/windows/Window.h"

namespace ui {

// All languages, each named in that language. The selection only takes effect when the player applies it.
class LanguageWindow : public Window {
 public:
  static void Describe(engine::Description<LanguageWindow>& d);
  void Open() override;
  void Apply();

 private:
  void Refresh() override {}

  engine::Ref<Tabs> languages;
};

}  // namespace ui
