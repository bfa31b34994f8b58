#pragma once
#include <filesystem>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

class GuiManager;

enum class Document { Terms, Privacy, Questions };

// Opens the page in the browser. If there is none, a message shows the address.
void ShowPage(GuiManager& gui, const std::string& address);

// Opens one of the legal documents (latest version) or the FAQ when clicked: a web page, or a file that ships with the
// game. The FAQ ends with a support link if services.xml names one.
class BrowserLink : public engine::Component, public engine::ClickHandler {
 public:
  static void Describe(engine::Description<BrowserLink>& d);
  void OnPointerClick(const engine::PointerEvent&) override;
  static std::filesystem::path Questions();  // the FAQ file to open, support link included

 private:
  Document document = Document::Terms;
};

}  // namespace ui
