#pragma once
#include "game/ui/controls/TabsHolder.h"
#include "game/ui/windows/Window.h"

namespace ui {

// All languages, each in its own tongue. The chosen one is spoken once the player applies it.
class LanguageWindow : public Window {
 public:
  static void Describe(engine::Description<LanguageWindow>& d);
  void Apply();

 private:
  void Refresh() override;

  engine::Ref<TabsHolder> languages;
};

}  // namespace ui
