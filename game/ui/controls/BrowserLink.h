#pragma once
#include <filesystem>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

class GuiManager;

enum class Paper { Terms, Privacy, Questions };

// In the browser. Where there is none, a message says where the page lies.
void ShowPage(GuiManager& gui, const std::string& address);

// Shows one of the papers of the latest version to who clicks it: a page of the web, or one that ships with the game.
// The questions and their answers end in a way to ask more, where services.xml names one.
class BrowserLink : public engine::Component, public engine::ClickHandler {
 public:
  static void Describe(engine::Description<BrowserLink>& d);
  void OnPointerClick(const engine::PointerEvent&) override;
  static std::filesystem::path Questions();  // as they are shown

 private:
  Paper paper = Paper::Terms;
};

}  // namespace ui
