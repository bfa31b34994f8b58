#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

enum class Paper { Terms, Privacy };

// Shows one of the papers of the latest version to who clicks it: a page of the web, or one that ships with the game.
class BrowserLink : public engine::Component, public engine::ClickHandler {
 public:
  static void Describe(engine::Description<BrowserLink>& d);
  void OnPointerClick(const engine::PointerEvent&) override;

 private:
  Paper paper = Paper::Terms;
};

}  // namespace ui
