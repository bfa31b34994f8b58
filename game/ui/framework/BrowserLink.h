#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

// Shows a page of the web to who clicks it.
class BrowserLink : public engine::Component, public engine::ClickHandler {
 public:
  static void Describe(engine::Description<BrowserLink>& d);
  void SetUrl(std::string value) { url = std::move(value); }
  void OnPointerClick(const engine::PointerEvent&) override;

 private:
  std::string url;
};

}  // namespace ui
